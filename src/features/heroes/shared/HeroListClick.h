#pragma once
#include "engine/input.h"
#include "engine/scene.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Tells when the finger leaves a list, also after a drag that began on a button there, and when the wheel
/// turns over it.
class HeroListClick
    : public Component,
      public Handles<Pointer::Down, Pointer::Up, Pointer::Drag, Pointer::EndDrag, Pointer::Scroll> {
 public:
  bool isPressed = false;
  Action<> OnComplete;
  Action<float> OnWheel;  ///< below 0 towards the end of the list
  void onPointer(const PointerEvent& event) override;
  void OnPointerDown(const PointerEvent&) { isPressed = true; }
  void OnPointerUp(const PointerEvent& event);
  void OnDrag(const PointerEvent&) {}  // for scripts to replace
};

}  // namespace Kiv::UI
