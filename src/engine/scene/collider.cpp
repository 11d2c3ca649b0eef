/*
 * Tests rays against boxes that turn and scale with their nodes. castRay filters the components of
 * all scenes by class, running state and layer, and hit then decides in the space of the box's
 * node, where its sides lie along the axes.
 */
#include "engine/scene/collider.h"
#include "engine/core/class_tables.h"

namespace engine {

Opt<float> BoxCollider::hit(const Ray& ray) const {
  Mat4 inward = glm::inverse(node().matrix());
  Vec3 origin = Vec3(inward * Vec4(ray.origin, 1)) - center;
  // Not normalized again, so results stay world distances: at node scale 2, a unit box 10 away
  // gives (5 - 0.5) / 0.5 = 9.
  Vec3 direction = Vec3(inward * Vec4(normalized(ray.direction), 0));
  // Starting at 0 makes a ray from inside hit at distance 0 and rules out boxes behind it.
  float enter = 0, leave = INFINITY;
  for (int axis = 0; axis < 3; ++axis) {
    float half = std::abs(size[axis]) / 2;
    if (direction[axis] == 0) {
      if (std::abs(origin[axis]) > half) return {};
      continue;
    }
    float near = (-half - origin[axis]) / direction[axis], far = (half - origin[axis]) / direction[axis];
    enter = std::max(enter, std::min(near, far));
    leave = std::min(leave, std::max(near, far));
  }
  return enter <= leave ? Opt<float>(enter) : Opt<float>();
}

List<RayHit> castRay(const Ray& ray, float distance, LayerMask layers) {
  List<RayHit> hits;
  for (Component* component : allComponents()) {
    auto* collider = dynamic_cast<BoxCollider*>(component);
    if (!collider || !collider->running() || !(layers & layerMask(collider->node().layer))) continue;
    auto at = collider->hit(ray);
    if (at && *at <= distance) hits.add({collider, *at, ray.origin + normalized(ray.direction) * *at});
  }
  hits.sortBy([](const RayHit& hit) { return hit.distance; });
  return hits;
}

}  // namespace engine

ENGINE_CLASS(engine::BoxCollider, (engine::Component), (center, size))
