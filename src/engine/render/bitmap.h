// Pixels in memory, and the picture files that they come from and go to.
#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Red, green, blue and alpha of each pixel, row after row; row 0 is the lowest, as with all screen
/// positions.
struct Bitmap {
  int width = 0;
  int height = 0;
  std::vector<uint8_t> pixels;

  Bitmap() = default;
  Bitmap(int width, int height) : width(width), height(height), pixels(size_t(width) * size_t(height) * 4) {}

  uint8_t* at(int x, int y) { return &pixels[(size_t(y) * size_t(width) + size_t(x)) * 4]; }
  const uint8_t* at(int x, int y) const { return const_cast<Bitmap*>(this)->at(x, y); }
};

constexpr int maxPictureSide = 8192;

/// Reads a PNG or JPEG file; throws a Failure when it is neither, damaged or too large.
Bitmap readPicture(std::string_view file);

std::string writePng(const Bitmap& bitmap);

}  // namespace engine
