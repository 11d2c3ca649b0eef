/*
 * Finds or adds the component that reports touches on a node, and passes the node's pointer moves
 * on to whoever listens for drags.
 */
#include "ui/widgets/UISelectable.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(LumoSDK::UI::Extentions::UISelectable, (), ())
ENGINE_CLASS(LumoSDK::UI::Extentions::UIDragSelectable, (engine::Component), ())

namespace LumoSDK::UI::Extentions {

UISelectable& UISelectable::Of(Node& node) {
  if (auto known = node.component<UISelectable>()) return *known;
  clicks(node).setEnabled(true);  // an earlier one may have left it closed
  return *node.add<UISelectable>();
}

void UIDragSelectable::onCreate() {
  // Reads OnTouchMove at each move, so a handler set after creation is called too.
  clicks(node()).moved.content({this, [this](const PointerEvent& event) { OnTouchMove(event); }});
}

}  // namespace LumoSDK::UI::Extentions
