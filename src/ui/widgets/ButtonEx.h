#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace LumoSDK::UI {

/// How a widget answers a finger: it shrinks while it is pressed, and a tap can be heard.
struct PressFeedback {
  bool pressScaleEnable = true;
  float pressScaleTime = 0.15f;
  float pressScaleConfig = 0.9f;
  Vec3 normalScale{1};
  std::string clickSound = "click";  ///< empty: silent

  void OnPointerDown(const PointerEvent& data);
  void OnPointerUp(const PointerEvent& data);
  void OnPointerClick(const PointerEvent& eventData);

 protected:
  ~PressFeedback() = default;
  virtual Node& pressedNode() = 0;

 private:
  bool isPressed_ = false;
};

/// A button with feedback.
class ButtonEx : public Button, public PressFeedback {
 public:
  bool PressScaleEnable() const { return pressScaleEnable; }
  void PressScaleEnable(bool enable) { pressScaleEnable = enable; }
  void onPointer(const PointerEvent& event) override;

 protected:
  void onDisable() override;
  Node& pressedNode() override { return node(); }
};

/// The same feedback for widgets that are no buttons; it stands beside them.
class ToggleScaleEffect : public Component, public PressFeedback {
 protected:
  void onStart() override;
  void onDisable() override { OnPointerUp({}); }
  Node& pressedNode() override { return node(); }
};

class UIButton : public Button {};

}  // namespace LumoSDK::UI
