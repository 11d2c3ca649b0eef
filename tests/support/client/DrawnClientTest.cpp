#include "tests/support/client/DrawnClientTest.h"

#include <fstream>

using namespace engine;

constexpr const char* gameFont = "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf";
constexpr const char* fallbackFont = "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf";
constexpr const char* chineseFont = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc";
constexpr const char* emojiFont = "/usr/share/fonts/truetype/ancient-scripts/Symbola_hint.ttf";

DrawnClientTest::~DrawnClientTest() {
  quit();
  screen_.reset();
  setStandardFonts({fallbackFont});
}

void DrawnClientTest::prepareScreen() {
  screen_.emplace(isTall ? 720 : 1280, isTall ? 1280 : 720);
  stage(Stage::Draw).clear();
  setStandardFonts({gameFont, fallbackFont, chineseFont, emojiFont});
}

void DrawnClientTest::picture(const std::string& name, double after) {
  wait(after);
  savePicture(name + (isTall ? " tall" : ""), screenshot());
}

void DrawnClientTest::savePicture(const std::string& name, const Bitmap& picture) {
  std::filesystem::create_directories("build/pictures");
  std::ofstream("build/pictures/" + name + ".png", std::ios::binary) << writePng(picture);
}
