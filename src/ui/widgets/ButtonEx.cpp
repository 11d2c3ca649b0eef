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

void PressFeedback::show(Node& node, const PointerEvent& event) const {
  if (event.kind == Pointer::Click && !clickSound.empty())
    Kiv::Notify::NotifyHelper::Send(Kiv::Notify::GameNotifyIds::SCENE_PLAYSFX, clickSound);
  if (!pressScaleEnable) return;
  Vec3 pressed = normalScale * Vec3(pressScaleConfig, pressScaleConfig, 1);
  if (event.kind == Pointer::Down) scaleTo(&node, pressed, pressScaleTime);
  if (event.kind == Pointer::Up) scaleTo(&node, normalScale, pressScaleTime);
}

void ButtonEx::onPointer(const PointerEvent& event) {
  Button::onPointer(event);
  if (interactable()) show(node(), event);
}

void ToggleScaleEffect::onStart() {
  Clicks& widget = clicks(node());
  for (auto* signal : {&widget.down, &widget.up, &widget.clicked})
    signal->hook({this, [this](const PointerEvent& event) { show(node(), event); }});
}

}  // namespace LumoSDK::UI
