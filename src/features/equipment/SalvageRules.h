#pragma once
#include "core/Rewards.h"
#include "engine/data.h"

namespace Kiv::Models {

/// What the server gave for pieces that were taken apart: one entry for each thing, however often it came.
List<Ref<AwardItem>> SalvageAwards(const JsonValue& reply);

}  // namespace Kiv::Models
