#pragma once
#include "demo/server/feature.h"

namespace demo {

/// The account's member for a currency of the tables, or null for what it does not count.
const char* currencyMember(Currency currency);

/// Results of battles name an award by the category of the thing itself.
int64_t categoryOf(RewardCategory reward, int64_t id);

/// Gives the player something. The answer lists it as replies do: {"type", "rewardId", "rewardAmount"} each.
json::array give(Call& call, RewardCategory category, int64_t id, int64_t amount);
/// A list of such rewards in a table: {"rewardType", "rewardId", "rewardAmount"} each.
json::array giveAll(Call& call, const json::object& row, std::string_view member = "rewards");

}  // namespace demo
