#include "ui/widgets/ButtonEx.h"

#include "engine/anim.h"
#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"

ENGINE_CLASS(LumoSDK::UI::ButtonEx, (engine::Button),
             (pressScaleEnable, pressScaleTime, pressScaleConfig, normalScale, clickSound))
ENGINE_CLASS(LumoSDK::UI::ToggleScaleEffect, (engine::Component),
             (pressScaleEnable, pressScaleTime, pressScaleConfig, normalScale, clickSound))
ENGINE_CLASS(LumoSDK::UI::UIButton, (engine::Button), ())

namespace LumoSDK::UI {

void PressFeedback::OnPointerDown(const PointerEvent&) {
  Vec3 pressed = normalScale * Vec3(pressScaleConfig, pressScaleConfig, 1);
  if (pressScaleEnable) scaleTo(&pressedNode(), pressed, pressScaleTime);
}

void PressFeedback::OnPointerUp(const PointerEvent&) {
  if (pressScaleEnable) scaleTo(&pressedNode(), normalScale, pressScaleTime);
}

void PressFeedback::OnPointerClick(const PointerEvent&) {
  if (!clickSound.empty())
    Kiv::Notify::NotifyHelper::Send(Kiv::Notify::GameNotifyIds::SCENE_PLAYSFX, clickSound);
}

void ButtonEx::onPointer(const PointerEvent& event) {
  Button::onPointer(event);
  if (!interactable()) return;
  if (event.kind == Pointer::Down) OnPointerDown(event);
  if (event.kind == Pointer::Up) OnPointerUp(event);
  if (event.kind == Pointer::Click) OnPointerClick(event);
}

void ToggleScaleEffect::onStart() {
  Clicks& widget = clicks(node());
  widget.down.hook({this, [this](const PointerEvent& event) { OnPointerDown(event); }});
  widget.up.hook({this, [this](const PointerEvent& event) { OnPointerUp(event); }});
  widget.clicked.hook({this, [this](const PointerEvent& event) { OnPointerClick(event); }});
}

}  // namespace LumoSDK::UI
