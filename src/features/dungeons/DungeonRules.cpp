/*
 * Holds the rules that the dungeon views and controllers share: opening days, drops by weekday,
 * unlocked levels and reasons to refuse entry. The calendar functions turn a Weekday into an index
 * through DayOfWeek first, so schedules and drops are read with the same numbering. No state is
 * kept between calls.
 */
#include "features/dungeons/DungeonRules.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"

namespace Kiv::Game {

namespace {

constexpr int week = 7;

bool isOpenAt(const ConfigDungeon& dungeon, int day) {
  return dungeon.openTime.hasIndex(day) && dungeon.openTime[day] == 1;
}

}  // namespace

// Moves the start of the week: 1 becomes 0, and 0 becomes (0 + 7 - 1) % 7 = 6. Adding the week
// first avoids a negative remainder.
int DayOfWeek(Weekday day) { return (int(day) + week - 1) % week; }

bool IsOpenOn(const ConfigDungeon& dungeon, Weekday day) { return isOpenAt(dungeon, DayOfWeek(day)); }

int DaysUntil(bool open, const ConfigDungeon& dungeon, Weekday today) {
  // Starts with tomorrow, so the result is never 0. If a dungeon opens at index 2 alone and today
  // is 5, then (5 + 4) % 7 = 2 gives 4 days.
  for (int days = 1; days < week; ++days)
    if (isOpenAt(dungeon, (DayOfWeek(today) + days) % week) == open) return days;
  // No other day has the wanted state, as when asking for the closing of a dungeon that is open
  // all week.
  return week;
}

int DropOn(const ConfigDungeon& dungeon, Weekday day) {
  auto row = GameConfigMgr::Instance()->FindConfigWaveSettlement(dungeon.resultId);
  if (!row) return 0;
  const int drops[] = {
      row->dropId1, row->dropId2, row->dropId3, row->dropId4, row->dropId5, row->dropId6, row->dropId7};
  return drops[DayOfWeek(day)];
}

bool IsLevelUnlocked(const DAOGameAccount& account, const ConfigDungeon& level) {
  if (level.preconditionId == 0) return true;
  // An account without flags has won nothing, so the level stays locked.
  return account.flags && account.flags->dungeonStageFlags.any([&](const Ref<DAOStageFlag>& flag) {
    return flag->configId == level.preconditionId && flag->winCount > 0;
  });
}

std::string LevelLockText(const ConfigDungeon& level) {
  auto before = GameConfigMgr::Instance()->FindDungeon(level.preconditionId);
  // If the level before is not found, its difficulty is taken to be one lower.
  return format(ToLang("TEXT_DUNGEON_OPEN_TIME_LIMIT"), before ? before->hard : level.hard - 1);
}

Opt<std::string> DungeonRefusal(const AccountModel& account, const ConfigDungeon& level) {
  if (!account.isDungeonEnoughEnergy(level.id)) return ToLang("TEXT_ENERGY_NOT_ENOUGH");
  auto isRequired = [&](const Ref<DAOStage>& won) { return won->configId == level.stageReq; };
  // A stageReq of 0 asks for no stage.
  if (level.stageReq != 0 && !account.GameAccount->stageList.any(isRequired)) {
    auto stage = GameConfigMgr::Instance()->FindConfigStage(level.stageReq);
    return format(
        ToLang(format("TEXT_BUILDINGUPGRADE_QUEST_{0}", stage->level)),
        ToLang(format("TEXT_QUEST_ISLAND_NAME_{0}", stage->island)), stage->stage);
  }
  if (!account.IsEnoughDungeons(level.sort) && !account.IsKeyEnough())
    return ToLang("TEXT_DUNGEON_ENTER_LIMIT");
  return {};
}

}  // namespace Kiv::Game
