#include "features/heroes/shared/HeroListClick.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::HeroListClick, (engine::Component), (isPressed))

namespace Kiv::UI {

void HeroListClick::onPointer(const PointerEvent& event) {
  isPressed = event.kind == Pointer::Down;
  if (!isPressed) OnComplete();
}

}  // namespace Kiv::UI
