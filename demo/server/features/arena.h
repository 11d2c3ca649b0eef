// The standing of players in the arena, for the matches and for whatever else pays or takes medals.
#pragma once
#include "demo/server/feature.h"

namespace demo {

int64_t medals(Account& account);
/// A negative amount takes them, or refuses. The client is told.
void earnMedals(Call& call, int64_t amount);

/// A row of the game's constants.
int64_t constantOf(int row);
int64_t scoreOf(Account& account);
/// The row of the tier that a score belongs to.
const json::object& tierOf(int64_t score);
/// Never below 0. The answer is the change that was made.
int64_t changeScore(Account& account, int64_t points);
/// The record as a client gets it, with the rank as it is now.
json::object& rankedRecord(World& world, Account& account);
/// Adds the energy that has come back since it was last looked at.
void regainArenaEnergy(Account& account, World& world);

/// A player may have left his match before its end, as when his line broke. Then both sides play on by
/// themselves, and a letter tells him the outcome.
void endLeftMatch(Call& call);

/// Books an attack on the defender's side, and writes it into his log.
void bookDefence(World& world, Account& attacker, Account& defender, bool held, int64_t time);
/// After a defeat, guards are left alone for a while.
bool guardsRest(Account& account, int64_t time);

}  // namespace demo
