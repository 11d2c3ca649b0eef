// The large pictures: the home island, its sky, its sea and those who live there, all from one hand. Wide and
// tall screens show the middle of the same square, so its corners hold only sky and grass. Of its width the
// tallest phones show 550.
#pragma once
#include "model.h"
#include "picture.h"

namespace art {

/// All parts of a model as one surface, moved and sized.
Surface whole(const Model& model, vec3 by = vec3(0), float scale = 1);

struct Air {
  uint32_t high, low;
  float top = 1200;  // of the low air: above it all is high
};
constexpr Air day{0x5aaee6, 0xe9f7f2}, evening{0x6f8fdc, 0xffdcae};
/// For pictures behind a screen: its title stands in the sky.
constexpr Air noon{0x2f72c4, 0xc4e8f8, 900};

/// Painted from what is far to what is near. Places are in pixels from the lower left corner.
class Scenery {
 public:
  static constexpr float side = 1200, middle = side / 2;

  void sky(Air air, vec2 sun, float horizon);
  void sea(float horizon, float shore = 300);
  /// The home island under its castle, as wide as most of the picture.
  void island(float shore);
  void hill(vec2 top, float radius, uint32_t color);
  /// Where somebody stands, close to the eye, with flowers.
  void lawn(float top);
  /// A trodden way from there to the eye.
  void path(vec2 from, float width);
  void clay(const Surface& surface, vec2 foot, vec2 size, float turn);
  void cloud(vec2 at, float size);
  /// On a shadow as wide as what of him is near the ground.
  void stand(const Surface& who, vec2 foot, float size, float turn);

  std::string png() const { return picture_.png(); }

 private:
  void flower(vec2 at, float size, uint32_t petals);

  Picture picture_{int(side), int(side)};
};

}  // namespace art
