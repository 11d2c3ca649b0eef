// Pictures for widgets: flat shapes, and clay seen from one side.
#pragma once
#include <string>

#include "clay.h"

namespace art {

/// Drawn three times as large as it is kept, so that all edges are smooth. Places count from the lower left,
/// in pixels of the finished picture.
class Picture {
 public:
  Picture(int width, int height);

  /// A box with round corners whose colour runs from its top to its bottom; `border` is drawn inside.
  void box(vec2 low, vec2 high, float round, vec4 top, vec4 bottom, float border = 0,
           vec4 borderColor = vec4(0));
  void disc(vec2 center, float radius, vec4 top, vec4 bottom, float border = 0, vec4 borderColor = vec4(0));
  void line(vec2 from, vec2 to, float width, vec4 color);
  void polygon(const std::vector<vec2>& corners, vec4 color);
  /// An oval that fades towards its rim.
  void shadow(vec2 center, vec2 reach, vec4 color);
  /// Lays the surface into an area, as large as fits, with a dark line around it. What lies behind `cover` is
  /// left out, and so is the cover itself.
  void clay(const Surface& surface, quat turn, vec2 low, vec2 high, float outline = 1.6f,
            const Surface& cover = {});

  /// Leaves only what lies in a box with round corners.
  void crop(vec2 low, vec2 high, float round);

  std::string png() const;
  int width() const { return width_; }
  int height() const { return height_; }

 private:
  template <class Distance>
  void fill(Distance&& distance, vec2 low, vec2 high, vec4 top, vec4 bottom, float border, vec4 borderColor);
  vec4& at(int x, int y) { return pixels_[size_t(y) * size_t(width_ * fine) + size_t(x)]; }
  void lay(int x, int y, vec4 color, float share);

  static constexpr int fine = 3;
  int width_, height_;
  std::vector<vec4> pixels_;  // colours multiplied by their alpha
};

vec4 solid(uint32_t color, float alpha = 1);

/// Where the points of a surface lie that is laid into an area, as large as fits; in parts of a pixel.
std::vector<vec3> laidOut(
    const Surface& surface, quat turn, vec2 low, vec2 high, float outline, int parts = 1);

/// A thing that faces z, seen from its front after it was turned and then tilted towards the viewer.
quat seen(float turn, float tilt);

}  // namespace art
