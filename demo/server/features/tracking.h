#pragma once
#include "demo/server/protocol.h"

namespace demo {

/// Clients post their tracking events here. A GET shows how many of each kind have come.
constexpr const char* trackingPath = "tracking";

Reply takeTrackingEvent(World& world, const Request& request);

}  // namespace demo
