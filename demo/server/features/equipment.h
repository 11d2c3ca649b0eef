#pragma once
#include "demo/server/feature.h"

namespace demo {

/// Takes a piece from the account. Those that a hero wears or that are locked stay.
void giveAway(Call& call, json::object& piece);

}  // namespace demo
