#pragma once
#include "engine/input.h"
#include "engine/scene.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Tells when a press ends.
class HeroListClick : public Component, public Handles<Pointer::Down, Pointer::Up> {
 public:
  bool isPressed = false;
  Action<> OnComplete;
  void onPointer(const PointerEvent& event) override;
  void OnPointerDown(const PointerEvent&) { isPressed = true; }
  void OnPointerUp(const PointerEvent& event);
};

}  // namespace Kiv::UI
