#pragma once
#include "core/Rewards.h"
#include "engine/data.h"
#include "net/records/Items.h"

namespace Kiv::Models {

/// Outfits and the weapons of companions leave nothing behind, so they are not taken apart.
bool CanBeSalvaged(DAOEquipment& piece);

/// What the server gave for pieces that were taken apart: one entry for each thing, however often it came.
List<Ref<AwardItem>> SalvageAwards(const JsonValue& reply);

}  // namespace Kiv::Models
