#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace LumoSDK::UI {

/// Catches touches and draws nothing.
class UIRaycasterNoDraw : public Graphic {
 protected:
  void fill(FlatMesh&, Color) override {}
};

}  // namespace LumoSDK::UI
