#pragma once
#include "demo/server/feature.h"

namespace demo {

/// Points that come back by themselves.
struct Regained {
  const char *points, *since;  // members of the account
  int64_t full, pointAfter;    // milliseconds
};

/// Gives what has come back since the last time. True when there was something.
bool regain(Account& account, World& world, const Regained& what);
bool regainEnergy(Account& account, World& world);
/// Refuses who has too little. Whoever was full gets his next point a whole period from now.
void payEnergy(Call& call, int64_t amount);

/// By level, and more for VIPs.
int64_t energyCapOf(Account& account, const World& world);

}  // namespace demo
