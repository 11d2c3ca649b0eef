#pragma once
#include "net/records/ClimbingTower.h"

// Floors count from 1. `cleared` is the highest that the player has won, `floors` how many rows there are.

namespace Kiv::Game {

/// Whose buffs count: the next floor, but never the top one before it is cleared.
inline int CurrentFloor(int cleared, int floors) { return cleared + 1 < floors ? cleared + 1 : cleared; }
/// What the tower's screen shows as next.
inline int ShownFloor(int cleared, int floors) { return std::min(cleared + 1, floors); }
/// The lowest of the four floors in sight.
inline int LowestInSight(int cleared, int floors) {
  return cleared + 3 <= floors ? std::max(cleared, 1) : floors - 3;
}

/// Nobody fights on the top floor.
inline bool IsTowerDone(int cleared, int floors) { return cleared + 1 >= floors; }
/// The key of what keeps the player from the next floor; null lets him climb.
const char* ClimbRefusal(const DAOClimbingTowerData& tower, int floors, int mostInOneClimb);

/// The maps, numbered from 1, take turns from a moment on; before it, the first turn is shown. In seconds.
/// Without a length every turn lasts a day; without maps the answer is 0.
int MapOfTheDay(int64_t now, int64_t opening, int daysEach, int maps);

}  // namespace Kiv::Game
