/*
 * Scales a widget while it is pressed and sends a sound message on a tap. PressFeedback holds the
 * behaviour; ButtonEx feeds it from its own pointer events, ToggleScaleEffect from hooks on the
 * Clicks of its node. Both also release it when they are disabled, so that a widget hidden during
 * a press goes back to its normal scale.
 */
#include "ui/widgets/ButtonEx.h"

#include "engine/anim.h"
#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/messages/SoundNotifyArg.h"

ENGINE_CLASS(LumoSDK::UI::ButtonEx, (engine::Button),
             (pressScaleEnable, pressScaleTime, pressScaleConfig, normalScale, clickSound))
ENGINE_CLASS(LumoSDK::UI::ToggleScaleEffect, (engine::Component),
             (pressScaleEnable, pressScaleTime, pressScaleConfig, normalScale, clickSound))
ENGINE_CLASS(LumoSDK::UI::UIButton, (engine::Button), ())

namespace LumoSDK::UI {

void PressFeedback::OnPointerDown(const PointerEvent&) {
  isPressed_ = true;
  // With the defaults x and y go to 0.9, while z stays 1.
  Vec3 pressed = normalScale * Vec3(pressScaleConfig, pressScaleConfig, 1);
  if (pressScaleEnable) scaleTo(&pressedNode(), pressed, pressScaleTime);
}

void PressFeedback::OnPointerUp(const PointerEvent&) {
  // The first release clears the flag, so a second one, or onDisable without a press, starts no
  // tween.
  bool wasPressed = std::exchange(isPressed_, false);  // not while the widget was switched off
  if (wasPressed && pressScaleEnable) scaleTo(&pressedNode(), normalScale, pressScaleTime);
}

void PressFeedback::OnPointerClick(const PointerEvent&) {
  using namespace Kiv::Notify;
  if (!clickSound.empty()) NotifyHelper::Send(GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>(clickSound));
}

void ButtonEx::onPointer(const PointerEvent& event) {
  bool answers = interactable();  // the tap itself may switch the button off
  Button::onPointer(event);
  if (event.kind == Pointer::Up) OnPointerUp(event);  // also when it was switched off meanwhile
  if (!answers) return;
  if (event.kind == Pointer::Down) OnPointerDown(event);
  if (event.kind == Pointer::Click) OnPointerClick(event);
}

/// Whoever is hidden hears no more of the finger.
void ButtonEx::onDisable() {
  Button::onDisable();
  // An empty event will do, since OnPointerUp does not read it.
  OnPointerUp({});
}

void ToggleScaleEffect::onStart() {
  Clicks& widget = clicks(node());
  widget.down.hook({this, [this](const PointerEvent& event) { OnPointerDown(event); }});
  widget.up.hook({this, [this](const PointerEvent& event) { OnPointerUp(event); }});
  widget.clicked.hook({this, [this](const PointerEvent& event) { OnPointerClick(event); }});
}

}  // namespace LumoSDK::UI
