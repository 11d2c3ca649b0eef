#pragma once
#include "framework/mvc/ViewAttribute.h"
#include "framework/Prelude.h"

namespace LumoSDK::Mvc {

/// For screens whose logic lives in scripts: the client has only their bindings.
struct ScriptViews {
  /// From now on the view manager can show this class, with the layout at "bundle/layout".
  static void Declare(
      const ClassInfo& view, std::string bundle, std::string layout, ViewAttribute attribute = {});
};

}  // namespace LumoSDK::Mvc
