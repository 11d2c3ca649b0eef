/*
 * Hands a script's view class to the view manager, and keeps each distinct text once in a static
 * set, whose elements never move.
 */
#include "framework/for_scripts/ScriptViews.h"

#include <set>

namespace LumoSDK::Mvc {

void ScriptViews::Declare(
    const ClassInfo& view, std::string bundle, std::string layout, ViewAttribute attribute) {
  static std::set<std::string> texts;  // declarations only refer to theirs
  attribute.Bundle = *texts.insert(std::move(bundle)).first;
  attribute.LayoutName = *texts.insert(std::move(layout)).first;
  declareView(view.name, attribute);
}

}  // namespace LumoSDK::Mvc
