#pragma once
#include "demo/server/feature.h"

namespace demo {

/// A hero or an NPC hero of the account by its id; refuses unknown ones.
json::object& heroOf(Call& call, std::string_view id);

/// Adds to what a hero has learned and raises his level, at most to what the castle allows.
void earnHeroExp(Call& call, json::object& hero, int64_t amount);

}  // namespace demo
