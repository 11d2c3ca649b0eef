#pragma once
#include "demo/server/feature.h"

namespace demo {

struct Recruit {
  std::string name;
  int64_t category = 0, job = 0, gender = 1;
  int64_t face = 1, skin = 1, hair = 1, hairColor = 1, eye = 1, eyeColor = 1;
};

/// Adds a hero of this level in his first clothes. Nobody is told.
json::object& enlist(Account& account, World& world, const Recruit& one, int64_t level);

/// An NPC hero joins, whether he was earned or not. Refuses one who has joined.
void giveNpc(Call& call, int64_t npc);

/// A hero or an NPC hero of the account by its id; refuses unknown ones.
json::object& heroOf(Call& call, std::string_view id);

/// Adds to what a hero has learned and raises his level, at most to what the castle allows.
void earnHeroExp(Call& call, json::object& hero, int64_t amount);

/// Adds to a hero's practice with his weapon, and answers what was added: a master learns nothing more. What
/// his new rank teaches him, he does not carry yet. Nobody is told.
int64_t practise(json::object& hero, int64_t points);
/// The same, up to this rank at once. The client is told.
void practiseUpTo(Call& call, json::object& hero, int64_t level);

}  // namespace demo
