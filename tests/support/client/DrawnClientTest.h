#pragma once
#include <fstream>
#include <optional>

#include "engine/render.h"
#include "engine/ui.h"
#include "tests/support/client/ClientTest.h"
#include "tests/support/engine/screen.h"

/// The whole client with a renderer, for tests that look at it. Frames between the pictures are not drawn.
class DrawnClientTest : public ClientTest {
 protected:
  ~DrawnClientTest() override {
    quit();
    screen_.reset();
    engine::setStandardFonts({fallbackFont});
  }
  void prepareScreen() override {
    screen_.emplace(1280, 720);
    engine::stage(engine::Stage::Draw).clear();
    engine::setStandardFonts({"/usr/share/fonts/truetype/quicksand/Quicksand-Medium.ttf", fallbackFont});
  }
  static void savePicture(const std::string& name, const engine::Bitmap& picture) {
    std::filesystem::create_directories("build/pictures");
    std::ofstream("build/pictures/" + name + ".png", std::ios::binary) << engine::writePng(picture);
  }

 private:
  static constexpr const char* fallbackFont = "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf";
  std::optional<engine::test::Screen> screen_;
};
