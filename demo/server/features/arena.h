// The standing of players in the arena, for the matches and for whatever else pays or takes medals.
#pragma once
#include "demo/server/feature.h"

namespace demo {

int64_t medals(Account& account);
/// A negative amount takes them, or refuses. The client is told.
void earnMedals(Call& call, int64_t amount);

}  // namespace demo
