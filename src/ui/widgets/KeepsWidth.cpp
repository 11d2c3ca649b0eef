/*
 * Widens the camera's field of view on narrow screens and, if lift is set, raises the camera's
 * children there.
 */
#include "ui/widgets/KeepsWidth.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::KeepsWidth, (engine::Component), (aspect, fieldOfView, lift))

namespace Kiv::UI {

float KeepsWidth::Widened(float fieldOfView, float wide, float narrow) {
  // Half the angle's tangent grows with the ratio: 90 degrees from 1.7 to 0.85 doubles it from 1
  // to 2, about 126.9 degrees.
  return glm::degrees(2 * std::atan(std::tan(glm::radians(fieldOfView) / 2) * ratio(wide, narrow)));
}

void KeepsWidth::onLateFrame() {
  auto camera = node().component<Camera>();
  bool isNarrow = camera->aspect() < aspect;
  // The first wide frame after a narrow one still passes, to restore the usual view; later wide
  // frames change nothing.
  if (!std::exchange(isWidened_, isNarrow) && !isNarrow) return;
  camera->fieldOfView = isNarrow ? Widened(fieldOfView, aspect, camera->aspect()) : fieldOfView;
  if (lift > 0) raiseStage(isNarrow ? lift : 0);
}

void KeepsWidth::raiseStage(float share) {
  float heightAtOne = 2 * std::tan(glm::radians(node().component<Camera>()->fieldOfView) / 2);
  for (const Ref<Node>& child : node().children()) {
    Vec3 place = child->localPosition();
    // The picture's height grows with depth: at 90 degrees it is 2 * z, so a share of 0.1 at z = 5
    // gives y = 1.
    child->setLocalPosition({place.x, share * heightAtOne * place.z, place.z});
  }
}

}  // namespace Kiv::UI
