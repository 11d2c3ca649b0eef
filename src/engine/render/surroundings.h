#pragma once
#include "engine/render/drawing.h"

namespace engine {

/// What all cameras see around the things of a scene.
struct Surroundings {
  enum class Fog { None, Linear, Exponential, ExponentialSquared };

  // Light without a source: from above, from the sides, from below. One colour in all three is plain ambient
  // light.
  Color sky{0.63f, 0.66f, 0.72f, 1};
  Color equator{0.57f, 0.56f, 0.57f, 1};
  Color ground{0.47f, 0.42f, 0.39f, 1};

  Fog fog = Fog::None;
  Color fogColor{0.7f, 0.8f, 0.9f, 1};
  float fogStart = 0;
  float fogEnd = 300;
  float fogDensity = 0.01f;
  float haloStrength = 0;   // how much of their range the point lights fill with a soft glow
  float floor = -INFINITY;  // a height: glows that reach below lie on the floor, instead of being cut by it

  List<Ref<Texture>> lightmaps;  // renderers name them by index; half bright leaves a colour as it is
  /// Where the light of a lightmap comes from, packed as x, y, z from 0 to 1; alpha is the share that a
  /// surface got of it. Those that have none shine on all sides alike.
  List<Ref<Texture>> lightDirections;

  void setAmbient(Color color) { sky = equator = ground = color; }
};

Surroundings& surroundings();

/// A point of a glow where the floor cannot hide it; in the picture it keeps its place.
Vec3 aboveFloor(const Viewpoint& view, Vec3 point);
/// A point so much nearer, though never too near to be seen; in the picture it keeps its place, too.
Vec3 towardsEye(const Viewpoint& view, Vec3 point, float distance);

/// Shines on lit materials: everywhere along the node's forward, or around it up to the range.
class Light : public Drawn, public Enlisted<Light> {
 public:
  using Enlisted<Light>::all;
  enum class Kind { Directional, Point };

  Kind kind = Kind::Directional;
  Color color{1};
  float intensity = 0.5f;
  float range = 10;

  /// Its halo.
  void draw(Drawing& drawing) override;

 private:
  Ref<Material> glow_;
};

/// While it is on, its colours stand in place of the surroundings' ambient light, whoever sets that, and the
/// air is clear.
class Ambient : public Component, public Enlisted<Ambient> {
 public:
  using Enlisted<Ambient>::all;
  Color sky{1}, equator{1}, ground{1};
};

namespace gpu {
/// Fills in light and fog as they are seen from a point; the nearest lights count.
void lightUp(View& view, Vec3 eye);
}  // namespace gpu

}  // namespace engine
