#pragma once
#include "demo/server/feature.h"

namespace demo {

/// What the tower's shop takes. A negative amount pays, or refuses.
void earnTowerMedals(Call& call, int64_t amount);

/// The highest that somebody has ever cleared; 0 is none.
int64_t bestFloor(const Account& account);

}  // namespace demo
