#pragma once
#include <fstream>

#include "tests/support/engine/screen.h"
#include "tests/support/ui/UiTest.h"

namespace Kiv {

struct RealRenderer {  // in place before anything is loaded
  engine::test::Screen screen;
};

/// The game's UI with a renderer, its fonts and its theme. Frames between the pictures are not drawn.
class DrawnUiTest : private RealRenderer, public UiTest {
 protected:
  explicit DrawnUiTest(Vec2 size = {1280, 720}) : UiTest(Renderer::Chosen) {
    setStandardFonts(
        {"/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf", plainFont,
         "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc"});
    auto camera = Node::create("Camera")->add<Camera>();
    camera->orthographic = true;
    camera->target = make<RenderTexture>(int(size.x), int(size.y));
    camera->setEnabled(false);
    canvas->camera = camera;
    settle();
  }
  ~DrawnUiTest() override { setStandardFonts({plainFont}); }

  Bitmap draw() {
    canvas->camera->setEnabled(true);
    clock.frames(2);
    canvas->camera->setEnabled(false);
    return canvas->camera->target->read();
  }
  /// Lets the screen come to rest and saves it in build/pictures, for people to look at.
  void picture(const std::string& name) {
    settle();
    savePicture(name, draw());
  }
  static void savePicture(const std::string& name, const Bitmap& picture) {
    std::filesystem::create_directories("build/pictures");
    std::ofstream("build/pictures/" + name + ".png", std::ios::binary) << writePng(picture);
  }

 private:
  static constexpr const char* plainFont = "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf";
};

}  // namespace Kiv
