#pragma once
#include "engine/input.h"
#include "engine/scene.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Tells when a press ends. It takes drags, too, so that the press lasts until the finger leaves.
class HeroListClick : public Component, public Handles<Pointer::Down, Pointer::Up, Pointer::Drag> {
 public:
  bool isPressed = false;
  Action<> OnComplete;
  void onPointer(const PointerEvent& event) override;
  void OnPointerDown(const PointerEvent&) { isPressed = true; }
  void OnPointerUp(const PointerEvent& event);
  void OnDrag(const PointerEvent&) {}  // for scripts to replace
};

}  // namespace Kiv::UI
