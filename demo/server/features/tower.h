#pragma once
#include "demo/server/feature.h"

namespace demo {

/// What the tower's shop takes. A negative amount pays, or refuses.
void earnTowerMedals(Call& call, int64_t amount);

}  // namespace demo
