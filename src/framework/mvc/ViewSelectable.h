#pragma once
#include "engine/ui/clicks.h"
#include "framework/Prelude.h"

namespace LumoSDK::Mvc {

/// Tells what a finger does to a whole view. A node may have several.
class ViewSelectable : public Component {
 public:
  Action<const PointerEvent&> OnClick, OnUp, OnDown, OnEnter;

 protected:
  void onCreate() override;
};

}  // namespace LumoSDK::Mvc
