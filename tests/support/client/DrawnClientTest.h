#pragma once
#include "engine/render.h"
#include "tests/support/client/ClientTest.h"
#include "tests/support/engine/screen.h"

/// The whole client with a renderer, for tests that look at it. Frames between the pictures are not drawn.
class DrawnClientTest : public ClientTest {
 protected:
  ~DrawnClientTest() override;
  void prepareScreen() override;

  /// Lets the screen come to rest and saves it in build/pictures, for people to look at.
  void picture(const std::string& name, double after = 0.7);
  static void savePicture(const std::string& name, const engine::Bitmap& picture);

  bool isTall = false;  ///< for the next launch

 private:
  std::optional<engine::test::Screen> screen_;
};

/// For a TEST_P that is played on a wide and on a tall screen. `ON_BOTH_SCREENS(Fixture);` follows the
/// fixture.
class BothScreensTest : public DrawnClientTest, public testing::WithParamInterface<bool> {
 protected:
  BothScreensTest() { isTall = GetParam(); }
};

#define ON_BOTH_SCREENS(Fixture)                                              \
  INSTANTIATE_TEST_SUITE_P(, Fixture, testing::Bool(), [](const auto& tall) { \
    return std::string(tall.param ? "tall" : "wide");                         \
  })
