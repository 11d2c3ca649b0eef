#include "ui/widgets/KeepsWidth.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::KeepsWidth, (engine::Component), (aspect, fieldOfView))

namespace Kiv::UI {

float KeepsWidth::Widened(float fieldOfView, float wide, float narrow) {
  return glm::degrees(2 * std::atan(std::tan(glm::radians(fieldOfView) / 2) * ratio(wide, narrow)));
}

void KeepsWidth::onLateFrame() {
  auto camera = node().component<Camera>();
  bool isNarrow = camera->aspect() < aspect;
  if (std::exchange(isWidened_, isNarrow) || isNarrow)
    camera->fieldOfView = isNarrow ? Widened(fieldOfView, aspect, camera->aspect()) : fieldOfView;
}

}  // namespace Kiv::UI
