#pragma once
#include "framework/mvc/ViewSelectable.h"

namespace LumoSDK::UI::Extentions {

/// Tells what a finger does to a widget. The helpers in Extentions.h add it where it is missing.
class UISelectable : public Mvc::ViewSelectable {
 public:
  static UISelectable& Of(Node& node);
};

/// Tells of a finger that drags over a widget.
class UIDragSelectable : public Component {
 public:
  Action<const PointerEvent&> OnTouchMove;

 protected:
  void onCreate() override;
};

}  // namespace LumoSDK::UI::Extentions
