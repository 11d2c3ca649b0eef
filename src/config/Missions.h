#pragma once
#include "config/Enums.h"
#include "config/Items.h"
#include "framework/IListRow.h"

// Conditions, missions, achievements and check-ins. {1} to {4} in their texts are the condition's parameters.

namespace Kiv::Config {

/// A condition that other rows name by its id.
struct ConfigGameCondition : Object {
  int id = 0;
  MissionTarget condition{};
  int p1 = 0, p2 = 0, p3 = 0, p4 = 0;
  std::string desc;
};

/// A function of the game that opens by a condition.
struct ConfigConditionFunction : Object {
  FunctionID id{};
  FunctionID uperId{};  // the function whose button shows the red dot
  int type = 0;         // 1: announced when it opens
  std::string icon, name, desc;
  std::string tips;  // language key, a format of param1 to param4
  int jumpPoint = 0, condition = 0, target = 0, param1 = 0, param2 = 0, param3 = 0, param4 = 0;

  // For scripts
  std::string GetFormatTips() const;
};

/// A place in the game to go to.
struct ConfigJumpPoint : Object {
  int id = 0, conditionId = 0;
  std::string name;  // parameters of the opened view, with level1 to level4
  std::string scene;
  std::string uiMsg;  // notification that opens the view, once the scene is there
  int level1 = 0, level2 = 0, level3 = 0, level4 = 0;
};

struct ConfigImprovement : Object {
  FunctionID funcId{};
  int priority = 0;
  std::string icon, name;
  int jumpPoint = 0, showType = 0;
};

/// A main, special or branch mission.
struct CfgMission : Object {
  int id = 0;
  MissionType type{};
  int jumpPoint = 0;
  std::string npcIcon;  // picture when npcID names no NPC
  int npcID = 0, npcHeart = 0, npcHeartMax = 0;
  std::string name;   // shown unchanged
  std::string title;  // language key, as desc
  std::string desc;
  MissionTarget dispatch{};
  int dp1 = 0, dp2 = 0, dp3 = 0, dp4 = 0;
  MissionTarget target{};  // completed when this condition is met; tp4 is the amount
  int tp1 = 0, tp2 = 0, tp3 = 0, tp4 = 0;
  List<int> rewards;  // ids of Rewards rows
};

/// A daily mission.
struct ConfigMission : Object {
  int id = 0;
  int score = 0;  // added to the score of the day
  int depend = 0, weight = 0, jumpPoint = 0;
  std::string name;
  std::string desc;  // language key
  std::string title;
  MissionTarget target{};
  int param1 = 0, param2 = 0, param3 = 0, param4 = 0;
  List<Ref<ConfigReward>> rewards;
};

struct ConfigDayMission : Object {
  int group = 0;
  List<Ref<ConfigMission>> infos;
};

/// A chest of the daily score.
struct ConfigDaiyMissionScore : Object {
  int id = 0, score = 0, rewardId = 0;
  DailyMissionScoreRewardType rewardType{};
};

struct ConfigSevenDayMissionLevel : Object {
  int jumpPoint = 0;
  std::string desc;
  MissionTarget target{};
  int p1 = 0, p2 = 0, p3 = 0, p4 = 0;
  List<Ref<ConfigReward>> rewards;
};

struct ConfigSevenDayMission : Object {
  int id = 0;
  int day = 0;         // first day on which it is shown
  std::string tittle;  // shown unchanged
  List<Ref<ConfigSevenDayMissionLevel>> levels;
};

struct ConfigAchievementLevel : Object {
  enum class Level : int { Easy = 1, Normal, Hard };

  std::string name;  // language key, as desc
  std::string icon;  // "1" to "10"
  std::string desc;
  Level level{};
  int score = 0, param1 = 0, param2 = 0, param3 = 0, param4 = 0;
  List<Ref<ConfigReward>> rewards;
};

struct ConfigAchievement : Object, IListRow {
  int id = 0;
  MissionTarget target{};
  int type = 0;  // its tab, from 1
  List<Ref<ConfigAchievementLevel>> levels;

  Value RowKey() const override { return id; }
};

/// A reward for collected achievement points.
struct ConfigAchievementScore : Object {
  int score = 0;
  List<Ref<ConfigReward>> rewards;
};

/// The reward of a day of a week or a month.
struct ConfigCheckIn : Object {
  int month = 0;
  int pool = 0;  // of weeks: 1 in the first, then 2
  int day = 0;
  RewardCategory rewardType{};
  int rewardId = 0, rewardNum = 0;
  std::string icon;
  int color = 0;
};

/// Gems for the n-th late check-in of a month.
struct ConfigCheckInCost : Object {
  int id = 0, count = 0, gem = 0;
};

struct ConfigActivityReward : Object {
  int rewardId = 0;  // a bundle
  int rewardCond = 0;
  int rewardCondValue = 0;  // seconds, or points
  int sendType = 0, mailId = 0;
};

/// An activity as the server describes it.
struct ConfigActivity : Object {
  std::string id;
  std::string endTime;  // milliseconds since 1970
  std::string tag;      // number of its kind
  int mode = 0, sort = 0, hideType = 0;
  List<Ref<ConfigActivityReward>> rewards;
};

}  // namespace Kiv::Config
