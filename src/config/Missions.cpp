/*
 * Looks up conditions, jump points, missions, achievements and check-in rewards in the tables in
 * use. Nothing is kept between calls, so each call sees the tables of the latest login, and empty
 * ones before the first. Single rows come back as a Ref that the caller may hold on to, whereas
 * whole tables come back as plain references that must not outlive a change of tables.
 */
#include "config/Missions.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "engine/core/class_tables.h"
#include "framework/Languages.h"

ENGINE_CLASS(Kiv::Config::ConfigGameCondition, (), (id, condition, p1, p2, p3, p4, desc))
ENGINE_CLASS(
    Kiv::Config::ConfigConditionFunction, (),
    (id, uperId, type, icon, name, desc, tips, jumpPoint, condition, target, param1, param2, param3, param4))
ENGINE_CLASS(Kiv::Config::ConfigJumpPoint, (),
             (id, conditionId, name, scene, uiMsg, level1, level2, level3, level4))
ENGINE_CLASS(Kiv::Config::ConfigImprovement, (), (funcId, priority, icon, name, jumpPoint, showType))
ENGINE_CLASS(Kiv::Config::CfgMission, (),
             (id, type, jumpPoint, npcIcon, npcID, npcHeart, npcHeartMax, name, title, desc, dispatch, dp1,
              dp2, dp3, dp4, target, tp1, tp2, tp3, tp4, rewards))
ENGINE_CLASS(Kiv::Config::ConfigMission, (),
             (id, score, depend, weight, jumpPoint, name, desc, title, target, param1, param2, param3, param4,
              rewards))
ENGINE_CLASS(Kiv::Config::ConfigDayMission, (), (group, infos))
ENGINE_CLASS(Kiv::Config::ConfigDaiyMissionScore, (), (id, score, rewardId, rewardType))
ENGINE_CLASS(Kiv::Config::ConfigSevenDayMissionLevel, (), (jumpPoint, desc, target, p1, p2, p3, p4, rewards))
ENGINE_CLASS(Kiv::Config::ConfigSevenDayMission, (), (id, day, tittle, levels))
ENGINE_CLASS(Kiv::Config::ConfigAchievementLevel, (),
             (name, icon, desc, level, score, param1, param2, param3, param4, rewards))
ENGINE_CLASS(Kiv::Config::ConfigAchievement, (), (id, target, type, levels))
ENGINE_CLASS(Kiv::Config::ConfigAchievementScore, (), (score, rewards))
ENGINE_CLASS(Kiv::Config::ConfigCheckIn, (), (month, pool, day, rewardType, rewardId, rewardNum, icon, color))
ENGINE_CLASS(Kiv::Config::ConfigCheckInCost, (), (id, count, gem))
ENGINE_CLASS(Kiv::Config::ConfigActivityReward, (), (rewardId, rewardCond, rewardCondValue, sendType, mailId))
ENGINE_CLASS(Kiv::Config::ConfigActivity, (), (id, endTime, tag, mode, sort, hideType, rewards))

namespace Kiv::Config {

std::string ConfigConditionFunction::GetFormatTips() const {
  // The 0 fills place {0}, so that {1} to {4} in the text stand for param1 to param4.
  return format(ToLang(tips), 0, param1, param2, param3, param4);
}

Ref<ConfigGameCondition> GameConfigMgr::FindGameCondition(int id) const {
  return tables().GameCondition.find(id);
}

const Map<int, Ref<ConfigConditionFunction>>& GameConfigMgr::conditionFunctions() const {
  return tables().ConditionFunctions;
}

const Map<int, Ref<ConfigJumpPoint>>& GameConfigMgr::jumpPoint() const { return tables().JumpPoint; }

Ref<ConfigJumpPoint> GameConfigMgr::FindJumpPoint(int id) const {
  // Compares the id inside the row, not the key of the map that jumpPoint() hands out.
  return first<&GameConfigNew::JumpPoint, &ConfigJumpPoint::id>(id);
}

const List<Ref<ConfigImprovement>>& GameConfigMgr::Improvements() const { return tables().Improvements; }

Ref<CfgMission> GameConfigMgr::FindMission(int id) const { return tables().Mission.find(id); }

Ref<ConfigMission> GameConfigMgr::FindDailyMission(int id) const {
  // Searches the missions of all groups at once; if an id stands in several, the first group in
  // the table wins.
  return firstEntry<&GameConfigNew::DayMission, &ConfigDayMission::infos, &ConfigMission::id>(id);
}

const List<Ref<ConfigAchievement>>& GameConfigMgr::achievements() const { return tables().Achievements; }

const List<Ref<ConfigAchievementScore>>& GameConfigMgr::achievementScores() const {
  return tables().AchievementScores;
}

Ref<ConfigCheckIn> GameConfigMgr::FindWeekCheckIn(int day, int pool) const {
  // The values must follow the order of the members. Both are int, so a swapped pair would compile
  // and find the wrong row.
  return first<&GameConfigNew::CycleCheckIn, &ConfigCheckIn::day, &ConfigCheckIn::pool>(day, pool);
}

Ref<ConfigCheckIn> GameConfigMgr::FindMonthCheckIn(int month, int day) const {
  return first<&GameConfigNew::MonthCheckIn, &ConfigCheckIn::month, &ConfigCheckIn::day>(month, day);
}

Ref<ConfigCheckInCost> GameConfigMgr::FindMonthCheckInCost(int count) const {
  const auto& costs = tables().CheckInCost;
  Ref<ConfigCheckInCost> cost = first<&GameConfigNew::CheckInCost, &ConfigCheckInCost::count>(count);
  // A count without its own row costs what the last row says: with rows for 1, 2 and 3, a count of
  // 5 gets the row for 3. The table must therefore end with the price meant to go on. A count of 0
  // without a row ends there too, and an empty table gives none.
  return cost ? cost : at(costs, costs.size() - 1);
}

}  // namespace Kiv::Config
