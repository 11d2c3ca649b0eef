#pragma once
#include "demo/server/feature.h"

namespace demo {

/// The set-up of a battle between an attack team and guards, as the battle script reads it. The id is its
/// luck: no two battles go the same way.
json::array setUpOf(Account& attacker, Account& defender, int64_t battleId);

/// What a weapon adds to the attack of whoever wears it, as far as it is enhanced.
int64_t attackOf(const json::object& weapon);

}  // namespace demo
