#pragma once
#include "demo/server/feature.h"

namespace demo {

/// What the tables call a reward.
enum RewardCategory { RewardEquipment = 1, RewardItem = 2, RewardCurrency = 3, RewardBundle = 4 };

/// The account's member for a currency of the tables, or null for what it does not count.
const char* currencyMember(int64_t currency);

/// Gives the player something. The answer lists it as replies do: {"type", "rewardId", "rewardAmount"} each.
json::array give(Call& call, int64_t category, int64_t id, int64_t amount);
/// A list of such rewards in a table: {"rewardType", "rewardId", "rewardAmount"} each.
json::array giveAll(Call& call, const json::object& row, std::string_view member = "rewards");

}  // namespace demo
