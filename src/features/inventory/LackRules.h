#pragma once
#include "config/Crafting.h"
#include "core/Rewards.h"

// What a player lacks, and what it would cost him.

namespace Kiv::UI {

enum class LackKind { Unknown, Item, Level, Currency };

LackKind KindOf(const CombineNeedItemData& lack);
/// In the player's language.
std::string LevelName(LevelLimit limit);
/// The purchase of at least this many, and at least one; none when the thing is not for sale.
Ref<ObtainInfo> OfferFor(const CombineNeedItemData& lack, int count);

}  // namespace Kiv::UI
