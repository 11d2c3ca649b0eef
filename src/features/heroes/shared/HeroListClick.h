#pragma once
#include "engine/input.h"
#include "engine/scene.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Tells when the finger leaves a list, also after a drag that began on a button there.
class HeroListClick
    : public Component,
      public Handles<Pointer::Down, Pointer::Up, Pointer::Drag, Pointer::EndDrag> {
 public:
  bool isPressed = false;
  Action<> OnComplete;
  void onPointer(const PointerEvent& event) override;
  void OnPointerDown(const PointerEvent&) { isPressed = true; }
  void OnPointerUp(const PointerEvent& event);
  void OnDrag(const PointerEvent&) {}  // for scripts to replace
};

}  // namespace Kiv::UI
