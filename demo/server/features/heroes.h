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

// For those who change heroes

/// What the castle allows at its level.
const json::object& castleRow(Account& account);

/// A new piece that this hero wears; answers its id. Nobody is told.
json::value newWear(Account& account, World& world, int64_t configId, const std::string& hero);

void tellOfHero(Call& call, const json::object& hero, ChunkOp op = ChunkOp::CHUNK_OPERATION_MODIFY);

}  // namespace demo
