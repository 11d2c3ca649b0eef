#pragma once
#include "config/Missions.h"

// Missions, achievements, timed jobs and check-ins.

namespace Kiv::Model::Domain {

struct ScheduleForgeInfo : Object {
  int blacksmithLv = 0, forgeId = 0;
};

struct ScheduleTrainInfo : Object {
  std::string heroid;
  EquipWeaponType weapon{};
  int level = 0;
};

struct ScheduleShopInfo : Object {
  bool isStart = false;
  int refreshCount = 0;
  int64_t refreshTimeAt = 0;
  int specialOffer = 0, specialOfferDayCount = 0, specialOfferCount = 0;
  List<int> itemIndex, itemCount, itemDayIndex, itemDayCount;  // counts stand beside their index
  std::string LastBuyTimeToken;

  // For scripts
  /// Counts by item index, as they were at the first call.
  const Map<int, int>& CountDic();
  const Map<int, int>& DayCountDic();

 private:
  Opt<Map<int, int>> counts_, dayCounts_;
};

}  // namespace Kiv::Model::Domain

namespace Kiv::Model::Dao {

struct DAOMissionInfo : Object, IListRow {
  int64_t id = 0;
  int configId = 0;
  MissionType type{};
  int targetCount = 0;  // progress
  int64_t startTime = 0;
  bool claimed = false, complete = false;
  int64_t completeTime = 0;  // 0 until complete

  Value RowKey() const override { return id; }
  /// The row of a daily mission; none for all others.
  Ref<ConfigMission> DailyConfig();
  /// The row of any other mission; none for daily ones.
  Ref<CfgMission> MainConfig();

 private:
  Ref<ConfigMission> daily_;
  Ref<CfgMission> main_;
  bool lookedUp_ = false;  // also when nothing was found
};

/// A chest for the day's mission score.
struct MissionScoreReward : Object {
  int id = 0;
  bool isClaim = false;
};

/// The achievement 0 is the score track: its count is the score.
struct DAOAchievement : Object {
  int id = 0, count = 0;
  int claimedLevel = 0;   // the last level taken, counted from 0
  bool complete = false;  // the next level can be taken; told by the model
};

struct DAO7DayMission : Object, IListRow {
  int id = 0, count = 0;
  int claimedLevel = 0;   // the last level taken, counted from 0
  bool complete = false;  // told by the model

  Value RowKey() const override { return id; }
  Ref<ConfigSevenDayMission> Config();
  /// The level to reach now, or the last one.
  Ref<ConfigSevenDayMissionLevel> CurrentLevel();
  bool IsFinish();

 private:
  Ref<ConfigSevenDayMission> config_;
};

enum class ScheduleTypes : int {
  NONE = 0,
  FORGE = 1,
  BUILD = 2,
  POTION = 3,
  BUFF = 4,
  TRAIN = 5,
  SUMMONGOD = 6,
  SCHEDULE_TYPE_BLACK_SHOP = 7,
  SCHEDULE_TYPE_ARENA_SHOP = 8,
};

/// A job that ends at `timeAt`.
struct DAOSchedule : Object {
  std::string id;
  ScheduleTypes type{};
  std::string data;  // details as JSON
  int64_t timeAt = 0;
  std::string accountId;

  // For scripts
  /// The details of a forging job or of a shop; none for other kinds. Damaged ones throw.
  Ref<Domain::ScheduleForgeInfo> ForgeInfo();
  Ref<Domain::ScheduleShopInfo> ShopInfo();

 private:
  Ref<Domain::ScheduleForgeInfo> forge_;
  Ref<Domain::ScheduleShopInfo> shop_;
};

/// Check-ins count in seconds, not milliseconds.
struct DAOWeekCheckIn : Object {
  int day = 0;
  int64_t updateAt = 0;
};

struct DAOMonthCheckIn : Object {
  int month = 0, day = 0, dayFlag = 0, lateCheckInCount = 0;
  int64_t updateAt = 0;
};

}  // namespace Kiv::Model::Dao
