#pragma once
#include "framework/MVCContext.h"

namespace LumoSDK::Mvc {

/// Opens, finds and closes views.
class IMVCViewManager : public IMVCService {};

}  // namespace LumoSDK::Mvc
