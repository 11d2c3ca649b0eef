#pragma once
#include "engine/scene/node.h"
#include "engine/scene/world.h"

namespace engine {

struct Ray {
  Vec3 origin;
  Vec3 direction{0, 0, 1};
};

/// A box that rays and pointers hit.
class BoxCollider : public Component {
 public:
  Vec3 center;
  Vec3 size{1, 1, 1};

  /// The distance along the ray at which it enters the box.
  Opt<float> hit(const Ray& ray) const;
};

struct RayHit {
  Ref<BoxCollider> collider;
  float distance = 0;
  Vec3 point;
};

/// All running colliders on the way, nearest first.
List<RayHit> castRay(const Ray& ray, float distance = 1e6f, LayerMask layers = allLayers);

}  // namespace engine
