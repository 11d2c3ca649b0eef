#include "features/heroes/shared/HeroListClick.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::HeroListClick, (engine::Component), (isPressed))

namespace Kiv::UI {

void HeroListClick::onPointer(const PointerEvent& event) {
  if (event.kind == Pointer::Down) OnPointerDown(event);
  if (event.kind == Pointer::Drag) OnDrag(event);
  if (event.kind == Pointer::Scroll) OnWheel(event.delta.x + event.delta.y);
  bool isOver = event.kind == Pointer::EndDrag || (event.kind == Pointer::Up && !event.dragging);
  if (isOver) OnPointerUp(event);
}

void HeroListClick::OnPointerUp(const PointerEvent&) {
  isPressed = false;
  OnComplete();
}

}  // namespace Kiv::UI
