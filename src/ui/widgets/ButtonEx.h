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

  void show(Node& node, const PointerEvent& event) const;
};

/// A button with feedback.
class ButtonEx : public Button, public PressFeedback {
 public:
  bool PressScaleEnable() const { return pressScaleEnable; }
  void PressScaleEnable(bool enable) { pressScaleEnable = enable; }
  void onPointer(const PointerEvent& event) override;
};

/// The same feedback for widgets that are no buttons; it stands beside them.
class ToggleScaleEffect : public Component, public PressFeedback {
 protected:
  void onStart() override;
};

class UIButton : public Button {};

}  // namespace LumoSDK::UI
