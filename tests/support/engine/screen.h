// A real picture without a display, for tests that look at pixels.
#pragma once
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>

#include "engine/render.h"
#include "engine/render/window.h"

namespace engine::test {

/// Draws with the real backend while it lives; screens of one size share their window.
class Screen {
 public:
  explicit Screen(int width = 640, int height = 360) {
    // Never closed: the driver would be unloaded before the sanitizer asks where its memory went.
    static auto& windows = *new std::map<std::pair<int, int>, std::shared_ptr<Window>>;
    auto& window = windows[{width, height}];
    if (!window)
      window = std::make_shared<Window>(
          WindowSettings{.title = "test", .width = width, .height = height, .visible = false});
    gpu::use(gpu::glBackend(window));
  }
  ~Screen() { gpu::use(gpu::nullBackend()); }

  /// What was drawn, also saved in build/pictures for people to look at.
  Bitmap picture(const std::string& name) {
    Bitmap seen = readScreen();
    std::filesystem::create_directories("build/pictures");
    std::ofstream("build/pictures/" + name + ".png", std::ios::binary) << writePng(seen);
    return seen;
  }
};

struct Rgb {
  int r = 0, g = 0, b = 0;
  bool near(Rgb other, int by = 12) const {
    return std::abs(r - other.r) <= by && std::abs(g - other.g) <= by && std::abs(b - other.b) <= by;
  }
  friend std::ostream& operator<<(std::ostream& out, Rgb c) { return out << c.r << ' ' << c.g << ' ' << c.b; }
};

inline Rgb colorAt(const Bitmap& bitmap, int x, int y) {
  const uint8_t* at = bitmap.at(x, y);
  return {at[0], at[1], at[2]};
}

inline ::testing::AssertionResult near(Rgb seen, Rgb wanted, int by = 12) {
  if (seen.near(wanted, by)) return ::testing::AssertionSuccess();
  return ::testing::AssertionFailure() << seen << " is not near " << wanted;
}

}  // namespace engine::test
