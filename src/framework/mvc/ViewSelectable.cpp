#include "framework/mvc/ViewSelectable.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(LumoSDK::Mvc::ViewSelectable, (), ())

namespace LumoSDK::Mvc {

void ViewSelectable::onCreate() {
  Clicks& fingers = clicks(node());
  relay(fingers.clicked, OnClick);
  relay(fingers.up, OnUp);
  relay(fingers.down, OnDown);
  relay(fingers.enter, OnEnter);
}

/// `to` is one of the members, which may be set later. What a button's owner sets does not replace it.
void ViewSelectable::relay(Signal<const PointerEvent&>& from, const Action<const PointerEvent&>& to) {
  from.content({this, [&to](const PointerEvent& event) { to(event); }});
}

}  // namespace LumoSDK::Mvc
