/*
 * Builds the two sides that are presented before an arena match and enters the arena's records in
 * the class tables. Both factories copy only what is shown of a player; the lists of fighters and
 * the id stay empty.
 */
#include "battle/requests/ArenaSides.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(
    Kiv::Models::ArenaPlayerWrapper, (),
    (id, name, level, score, photo, photoBorder, gender, type, heroes, poses, monsterIds, attrs, ais))
ENGINE_CLASS(Kiv::Models::ArenaBattleInfo, (), (map, player, enemy))
ENGINE_CLASS(Kiv::Models::ArenaBattleResult, (),
             (victoryMedalInc, panelScoreInc, panelWinningScore, hiddenScoreInc, heroIds, result, battleType,
              prevTier, currentTier, arenaData))

namespace Kiv::Models {

// The score is not taken from the account; the caller supplies it. `type` keeps its default.
Ref<ArenaPlayerWrapper> ArenaPlayerWrapper::Of(const DAOGameAccountBase& account, int score) {
  auto side = make<ArenaPlayerWrapper>();
  side->name = account.name;
  side->level = account.level;
  side->score = score;
  side->photo = account.icon;
  side->photoBorder = account.border;
  return side;
}

// Here score and type come with the matching result itself.
Ref<ArenaPlayerWrapper> ArenaPlayerWrapper::Of(const MatchingResult& rival) {
  auto side = make<ArenaPlayerWrapper>();
  side->type = rival.type;
  side->name = rival.defenderName;
  side->level = rival.defenderLevel;
  side->score = rival.defenderScore;
  side->photo = rival.defenderIcon;
  side->photoBorder = rival.defenderBorder;
  return side;
}

}  // namespace Kiv::Models
