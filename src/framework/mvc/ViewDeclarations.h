#pragma once
#include <string_view>
#include <vector>

namespace LumoSDK::Mvc {

/// The full names of all classes in the game's own table of views.
std::vector<std::string_view> declaredViewClasses();

}  // namespace LumoSDK::Mvc
