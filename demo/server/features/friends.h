#pragma once
#include "demo/server/feature.h"

namespace demo {

std::string accountIdOf(const Account& account);
/// The caller's account; refuses a request that speaks in another player's name.
Account& ownAccount(Call& call, std::string_view field = "accountId");
/// Refuses when there is no such player.
Account& playerWith(World& world, std::string_view member, std::string_view value);
/// What lists of friends show of a player.
json::object faceOf(const Account& account);

}  // namespace demo
