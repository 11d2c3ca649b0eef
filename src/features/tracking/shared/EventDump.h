#pragma once
#include "features/tracking/shared/TrackEvent.h"

namespace NSThirdSDK {

/// Shows a developer what a service gets of an event, a line for each member. Players' runs log nothing.
void DumpEvent(std::string_view service, const TrackEvent& evt);

}  // namespace NSThirdSDK
