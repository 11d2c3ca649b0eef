// Made-up players, so that rankings, clans and friend lists are not empty on a server that one person uses.
#pragma once
#include <vector>

#include "demo/server/feature.h"

namespace demo {

/// Thirty accounts like any other in `World::accounts`, from the weakest to the strongest, each with heroes,
/// equipment, teams and an arena score. They are made by the first call, which takes some milliseconds: call
/// it where a request needs them, and never from a `NewAccount`.
std::vector<Account*> townsfolk(World& world);
bool isTownsfolk(const Account& account);

/// The townsfolk and all real players.
std::vector<Account*> everybody(World& world);

/// The one of `everybody` who has this text as "uuid", "accountId", "idCode" or "name", or none.
Account* findPlayer(World& world, std::string_view member, std::string_view value);

/// What stands for a player's id in a reply. An id lets a guest log in, so all but the reader himself go by
/// their public "idCode".
std::string idFor(const Account& reader, const Account& player);

/// What the arena remembers of a player, as his client gets it; "arenaPanelScore" is his score.
json::object& arenaRecord(Account& account);

/// What a profile card shows: "accountId", "idCode", "name", "level", "point", "icon", "border", and the
/// guard team in "pvpGuardPos", "heroList", "npcList" and "equipmentList". Its "uuid" only repeats "idCode".
json::object profileOf(Account& account);

}  // namespace demo
