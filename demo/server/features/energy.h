#pragma once
#include "demo/server/feature.h"

namespace demo {

/// Gives what has come back since the last time. True when there was something.
bool regainEnergy(Account& account, World& world);

}  // namespace demo
