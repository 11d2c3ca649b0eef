#pragma once
#include "demo/server/feature.h"

namespace demo {

/// Takes from a new account what the opening is to give it: heroes, their equipment, and its lessons.
void beginAsNewcomer(Account& account);

/// Spares the player a lesson whose end he has reached by himself.
void noteWhatHeroesWear(Call& call);

}  // namespace demo
