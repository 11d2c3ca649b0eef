#pragma once
#include "config/Stages.h"
#include "core/AccountModel.h"

// When dungeons are open, and who may enter. All dates are those of the server's calendar.

namespace Kiv::Game {

/// Monday is 0.
int DayOfWeek(Weekday day);
bool IsOpenOn(const ConfigDungeon& dungeon, Weekday day);
/// From tomorrow on, the first day on which it is open, or closed: 1 to 7. 7 when there is none.
int DaysUntil(bool open, const ConfigDungeon& dungeon, Weekday today);
/// The drop row of a weekday; 0 without one.
int DropOn(const ConfigDungeon& dungeon, Weekday day);

/// The level before it was won.
bool IsLevelUnlocked(const DAOGameAccount& account, const ConfigDungeon& level);
/// Which level is to be won first.
std::string LevelLockText(const ConfigDungeon& level);
/// What keeps the player out: energy, then a stage of the story, then the day's entries. None lets him in.
Opt<std::string> DungeonRefusal(const AccountModel& account, const ConfigDungeon& level);

}  // namespace Kiv::Game
