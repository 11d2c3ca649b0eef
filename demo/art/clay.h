// Soft shapes that melt into each other, and the surface around them.
#pragma once
#include <algorithm>
#include <vector>

#include <glm/gtc/quaternion.hpp>

namespace art {

using glm::quat;
using glm::vec2;
using glm::vec3;
using glm::vec4;

/// 0xRRGGBB
vec3 hex(uint32_t color);
quat turned(float x, float y, float z);  // degrees

/// One shape of a piece of clay. The setters follow the shape that they change: `clay.ball(...).on(Head)`.
struct Lump {
  enum class Kind { Limb, Ball, Block, Disc, Ring };
  Kind kind = Kind::Limb;
  vec3 from{0};  // or the centre
  vec3 to{0};    // Limb
  vec3 size{
      0};  // Limb: radii; Ball: radii; Block: half sides; Disc: radius, half height; Ring: radius, thickness
  float round = 0;
  quat turn{1, 0, 0, 0};
  vec3 paint{0.8f};
  int bone = 0;
  float melt = 0.02f;  // how softly it joins what is there already
  bool cuts = false;
  bool stains = false;  // only tints what is there, softly

  float distance(vec3 at) const;
  Lump& painted(vec3 color) {
    paint = color;
    return *this;
  }
  Lump& on(int which) {
    bone = which;
    return *this;
  }
  Lump& melting(float by) {
    melt = by;
    return *this;
  }
  Lump& turnedBy(quat by) {
    turn = by;
    return *this;
  }
  Lump& cutting() {
    cuts = true;
    return *this;
  }
  Lump& staining() {
    stains = true;
    return *this;
  }
  bool solid() const { return !cuts && !stains; }
};

/// Lumps that form one surface. Pieces of different clay only touch: their edge stays sharp.
class Clay {
 public:
  explicit Clay(float cell = 0.03f) : cell(cell) {}

  Lump& limb(vec3 from, vec3 to, float fromSize, float toSize);
  Lump& ball(vec3 center, vec3 radii);
  Lump& ball(vec3 center, float radius) { return ball(center, vec3(radius)); }
  Lump& block(vec3 center, vec3 halfSides, float round);
  Lump& disc(vec3 center, float radius, float halfHeight, float round);
  Lump& ring(vec3 center, float radius, float thickness);

  float distance(vec3 at) const;
  int boneAt(vec3 at) const;  // of the nearest lump

  float cell;                // edge length of the surface's mesh
  float bendWidth = 0.05f;   // how far a joint reaches
  float shadeReach = 0.22f;  // how far away things still darken it
  std::vector<Lump> lumps;
};

/// Things put together from many single lumps.
class Pile {
 public:
  explicit Pile(float cell, float shadeReach = 0.22f) : cell_(cell), shadeReach_(shadeReach) {}

  Lump& block(vec3 center, vec3 half, vec3 paint, float round = 0.05f) {
    return piece().block(center, half, round).painted(paint);
  }
  Lump& ball(vec3 center, vec3 radii, vec3 paint) { return piece().ball(center, radii).painted(paint); }
  Lump& limb(vec3 from, vec3 to, float fromSize, float toSize, vec3 paint) {
    return piece().limb(from, to, fromSize, toSize).painted(paint);
  }
  Lump& disc(vec3 center, float radius, float half, vec3 paint) {
    return piece().disc(center, radius, half, std::min(half, 0.08f)).painted(paint);
  }
  Lump& ring(vec3 center, float radius, float thick, vec3 paint) {
    return piece().ring(center, radius, thick).painted(paint);
  }

  /// A new piece of clay, for shapes that melt together.
  Clay& piece();
  const std::vector<Clay>& pieces() const { return pieces_; }

 private:
  float cell_, shadeReach_;
  std::vector<Clay> pieces_;
};

struct SurfacePoint {
  vec3 position, normal;
  vec3 paint;     // as the lumps are painted
  vec3 shade{1};  // stains and folds darken it
  int bones[4] = {};
  float weights[4] = {1, 0, 0, 0};
};

struct Surface {
  std::vector<SurfacePoint> points;
  std::vector<uint32_t> triangles;  // clockwise seen from outside

  void add(const Surface& other);
  /// Leaves out what lies inside of other pieces and moves with them.
  void removeBuried(const std::vector<Clay>& pieces, const Clay& own);
  /// Leaves out what nobody sees from above.
  void removeBelow(float height);
  /// Takes larger triangles where it is flat and of one colour.
  void simplify();
  /// Leaves out all other triangles, and the points that only they use.
  void keep(const std::function<bool(const uint32_t* corners)>& isKept);
};

/// The surface around the clay; what stands near it, `around`, darkens it a little.
Surface surfaceOf(const Clay& clay, const std::vector<Clay>& around = {});

}  // namespace art
