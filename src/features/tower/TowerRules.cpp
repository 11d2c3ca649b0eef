/*
 * Tells what keeps a player from the next floor, and which map is on at a given time.
 */
#include "features/tower/TowerRules.h"

namespace Kiv::Game {

constexpr int64_t day = 86'400;  // seconds

const char* ClimbRefusal(const DAOClimbingTowerData& tower, int floors, int mostInOneClimb) {
  // Counted from where this climb began: started at 10 with 5 allowed, it stops at 15.
  if (tower.currentLevel - tower.startLevel >= mostInOneClimb) return "TEXT_QUEST_TOWER_STAGE_TIPS_2";
  if (IsTowerDone(tower.currentLevel, floors)) return "TEXT_QUEST_TOWER_STAGE_TIPS_3";
  return nullptr;
}

int MapOfTheDay(int64_t now, int64_t opening, int daysEach, int maps) {
  if (maps == 0) return 0;
  int64_t turn = std::max<int64_t>(now - opening, 0) / day / std::max(daysEach, 1);
  // With 3 maps of 2 days each, day 5 is turn 2 and gives map 2; turns 0 and 3 leave no remainder
  // and give map 3.
  int map = int(turn % maps);
  return map == 0 ? maps : map;
}

}  // namespace Kiv::Game
