#pragma once
#include "demo/server/feature.h"

namespace demo {

json::object skill(int64_t id, int64_t position);

/// A new hero gets the first rank with his weapon, and the skills of his job.
void beginTraining(Account& account, json::object& hero);

/// What completes the level that comes next; none at the last one.
int64_t expToNext(const json::object& hero);

/// Adds to what a hero has learned and raises his level, at most to what the castle allows. Answers what he
/// has taken in: nobody learns behind his last level. Companions keep up with the team.
int64_t earnHeroExp(Call& call, json::object& hero, int64_t amount);
/// Of the heroes who fight for the player on the islands, on average.
int64_t levelOfTeam(Account& account);

/// Adds to a hero's practice with his weapon, and answers what was added: a master learns nothing more. What
/// his new rank teaches him, he does not carry yet. Nobody is told.
int64_t practise(Account& account, json::object& hero, int64_t points);
/// The same, up to this rank at once. The client is told.
void practiseUpTo(Call& call, json::object& hero, int64_t level);

}  // namespace demo
