#include "framework/mvc/ViewSelectable.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(LumoSDK::Mvc::ViewSelectable, (), ())

namespace LumoSDK::Mvc {

/// The members may be set later, so each is named where it runs: a method would get a copy from a script that
/// replaces it. What a button's owner sets does not replace them.
void ViewSelectable::onCreate() {
  Clicks& fingers = clicks(node());
  fingers.clicked.content({this, [this](const PointerEvent& event) { OnClick(event); }});
  fingers.up.content({this, [this](const PointerEvent& event) { OnUp(event); }});
  fingers.down.content({this, [this](const PointerEvent& event) { OnDown(event); }});
  fingers.enter.content({this, [this](const PointerEvent& event) { OnEnter(event); }});
}

}  // namespace LumoSDK::Mvc
