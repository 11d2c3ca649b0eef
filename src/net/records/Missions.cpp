/*
 * Gives missions, timed jobs and shops what is derived from their fields: configuration rows,
 * details parsed from JSON, and counts by item. Rows, details and maps are made at first use and
 * kept in the record, and later changes to the source fields do not rebuild them. CurrentLevel and
 * IsFinish are worked out at each call, since claimedLevel moves on.
 */
#include "net/records/Missions.h"

#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"
#include "engine/data.h"

ENGINE_CLASS(Kiv::Model::Dao::DAOMissionInfo, (),
             (id, configId, type, targetCount, startTime, claimed, complete, completeTime))
ENGINE_CLASS(Kiv::Model::Dao::MissionScoreReward, (), (id, isClaim))
ENGINE_CLASS(Kiv::Model::Dao::DAOAchievement, (), (id, count, claimedLevel))
ENGINE_CLASS(Kiv::Model::Dao::DAO7DayMission, (), (id, count, claimedLevel))
ENGINE_CLASS(Kiv::Model::Dao::DAOSchedule, (), (id, type, data, timeAt, accountId))
ENGINE_CLASS(Kiv::Model::Dao::DAOWeekCheckIn, (), (day, updateAt))
ENGINE_CLASS(Kiv::Model::Dao::DAOMonthCheckIn, (), (month, day, dayFlag, lateCheckInCount, updateAt))
ENGINE_CLASS(Kiv::Model::Domain::ScheduleForgeInfo, (), (blacksmithLv, forgeId))
ENGINE_CLASS(Kiv::Model::Domain::ScheduleTrainInfo, (), (heroid, weapon, level))
ENGINE_CLASS(Kiv::Model::Domain::ScheduleShopInfo, (),
             (isStart, refreshCount, refreshTimeAt, specialOffer, specialOfferDayCount, specialOfferCount,
              itemIndex, itemCount, itemDayIndex, itemDayCount, LastBuyTimeToken))

namespace Kiv::Model::Domain {

namespace {

// Pairs stop at the shorter list: indexes 3, 7, 9 with counts 2, 5 give 2 for 3 and 5 for 7, and
// nothing for 9. An empty map counts as kept too.
const Map<int, int>& paired(Opt<Map<int, int>>& kept, const List<int>& indexes, const List<int>& counts) {
  if (kept) return *kept;
  auto& byIndex = kept.emplace();
  for (int i = 0; i < std::min(indexes.size(), counts.size()); ++i) byIndex.set(indexes[i], counts[i]);
  return byIndex;
}

}  // namespace

const Map<int, int>& ScheduleShopInfo::CountDic() { return paired(counts_, itemIndex, itemCount); }
const Map<int, int>& ScheduleShopInfo::DayCountDic() {
  return paired(dayCounts_, itemDayIndex, itemDayCount);
}

}  // namespace Kiv::Model::Domain

namespace Kiv::Model::Dao {

Ref<ConfigMission> DAOMissionInfo::DailyConfig() {
  if (type != MissionType::DAILY) return {};
  // The flag is set before the search, so a missing row is sought just once. MainConfig shares the
  // flag, which works because the type lets only one of the two get this far.
  if (!std::exchange(lookedUp_, true)) daily_ = GameConfigMgr::Instance()->FindDailyMission(configId);
  return daily_;
}

Ref<CfgMission> DAOMissionInfo::MainConfig() {
  if (type == MissionType::DAILY) return {};
  if (!std::exchange(lookedUp_, true)) main_ = GameConfigMgr::Instance()->FindMission(configId);
  return main_;
}

Ref<ConfigSevenDayMission> DAO7DayMission::Config() {
  auto tables = GameConfigMgr::Instance()->config();
  // Unlike the missions above, a row not found is sought again, for instance when the tables were
  // not there yet.
  if (!config_ && tables) config_ = tables->SevenDayMission.find([this](auto& row) { return row->id == id; });
  return config_;
}

Ref<ConfigSevenDayMissionLevel> DAO7DayMission::CurrentLevel() {
  if (!Config() || Config()->levels.empty()) return {};
  auto& levels = Config()->levels;
  // With four levels and claimedLevel 1 this is levels[2]; with claimedLevel 3 the min holds it at
  // levels[3], the last.
  return levels[std::min(claimedLevel + 1, levels.size() - 1)];
}

bool DAO7DayMission::IsFinish() {
  return Config() && !Config()->levels.empty() && claimedLevel >= Config()->levels.size() - 1;
}

Ref<Domain::ScheduleForgeInfo> DAOSchedule::ForgeInfo() {
  // When reading throws, nothing is kept, and the next call parses again.
  if (!forge_ && type == ScheduleTypes::FORGE) forge_ = read<Ref<Domain::ScheduleForgeInfo>>(data);
  return forge_;
}

Ref<Domain::ScheduleShopInfo> DAOSchedule::ShopInfo() {
  bool isShop =
      type == ScheduleTypes::SCHEDULE_TYPE_BLACK_SHOP || type == ScheduleTypes::SCHEDULE_TYPE_ARENA_SHOP;
  if (!shop_ && isShop) shop_ = read<Ref<Domain::ScheduleShopInfo>>(data);
  return shop_;
}

}  // namespace Kiv::Model::Dao
