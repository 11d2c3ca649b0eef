#pragma once
#include "net/records/Buildings.h"
#include "net/records/Friends.h"
#include "net/records/Heroes.h"
#include "net/records/Missions.h"
#include "net/records/Stages.h"
#include "net/records/Teams.h"

// The whole state of a player, as a login brings it.

namespace Kiv::Models {

/// How often a thing of a shop was bought.
struct PurchaseHistory : Object {
  int configId = 0, purchaseCount = 0, shopType = 0;
};

struct BlackMarketShopGood : Object {
  int id = 0;
  int64_t refreshTime = 0;
};

}  // namespace Kiv::Models

namespace Kiv::Model::Dao {

using Models::BlackMarketShopGood;
using Models::PurchaseHistory;

/// Counters that the lasting and the daily flags share.
struct Flags : Object {
  int loginCount = 0, loginDays = 0, loginMonthDayFlag = 0;
  int64_t onlineTime = 0, registerTime = 0, lastLoginDuration = 0;
  int loginMonthCount = 0, easyLevelComplete = 0, normalLevelComplete = 0, hardLevelComplete = 0;
  int equipUpgradeCount = 0, heroTrainCount = 0, gemUpgradeCount = 0, buildDestroyCount = 0;
  int combinePotionCount = 0, equipForgeCount = 0, goldMineGetCount = 0, meatMineGetCount = 0;
  int speedupCount = 0, worldbossFreeCount = 0, worldbossBuyCount = 0;
};

struct GameAccountFlags : Flags {
  int tutorial = 0, renameCount = 0, rewardCoin = 0, task = 0, pveWinCount = 0, pveLoseCount = 0;
  int pvpWinCount = 0, pvpLoseCount = 0, easyDungeonWinCount = 0, normalDungeonWinCount = 0;
  int hardDungeonWinCount = 0, bossKillCount = 0;
  List<int> archievementComplete, firstIap;
  List<List<List<int>>> pveEnter, pveWin;
  List<List<int>> dungeonEnter, dungeonWin;
  List<Ref<DAOStageFlag>> pveStageFlags, dungeonStageFlags, hiddenStageFlags;
  int rechargeCount = 0;
  double recharge = 0;
  int64_t lotteryCoinFreeTime = 0, lotteryGemFreeTime = 0, vipTime = 0, monthCardTime = 0;
  int isInvited = 0;
  int64_t pagodaShopRefreshTime = 0;
};

/// Battles fought today on one stage.
struct BattleDayCount : Object {
  int configId = 0, level = 0, chapter = 0, stage = 0, count = 0;
};

/// Entries into one dungeon today.
struct DungeonDayCount : Object {
  int configId = 0, freeCount = 0, count = 0;
};

struct GameAccountDayFlags : Flags {
  int dayRenameCount = 0;
  List<int> dayTaskComplete;
  int missionRefreshCount = 0;
  List<Ref<BattleDayCount>> pveDayCountList;
  List<Ref<DungeonDayCount>> dungeonCountList, privateHuntingCountList;
  int lotteryFreeNormal = 0, lotteryFreeAdvance = 0, dayMissionScore = 0;
  List<Ref<MissionScoreReward>> dayMissionScoreRewards;
  bool vipDailyReward = false;
  int bindRechargeReward = 0;
};

/// The player's own values: those that sync chunks bring again and again.
struct DAOGameAccountBase : Object {
  std::string idCode, accountId, facebookId, uuid, name;
  int curEnergy = 0, maxEnergy = 0, icon = 0, border = 0, tutorialId = 0, maxCapacity = 0, maxHeroNum = 0;
  int exp = 0, totalExp = 0, level = 0, coin = 0, gem = 0;
  std::string islandName;
  List<std::string> heroTeam;
  int64_t registerTime = 0, lastLoginTime = 0;
  int wood = 0, stone = 0, iron = 0, score = 0;
  int64_t energySelfRecoveryTime = 0;
  int workersCount = 0, arenaEnergy = 0;
  int64_t arenaEnergyTime = 0;

  /// Takes over what a sync chunk may change: not the ids, nor what the energy replies tell.
  void Update(const DAOGameAccountBase& value);
};

/// Everything that the player owns or has done. The models keep their parts of it up to date in place.
struct DAOGameAccount : DAOGameAccountBase {
  List<Ref<DAOHero>> heros;
  List<Ref<DAONPC>> npcs;
  List<Ref<DAOEquipment>> equipments;
  List<Ref<DAOItem>> items;
  List<Ref<DAOStage>> stageList;
  List<Ref<DAOFriend>> friends;
  List<Ref<DAOBuild>> builds;
  int maxFacebookFriendNum = 0;
  List<Ref<DaoSmith>> smiths;
  List<Ref<DAOSchedule>> schedules;
  Ref<GameAccountFlags> flags;
  Ref<GameAccountDayFlags> dayFlags;
  List<Ref<DAOGod>> god;
  List<std::string> arenaTeam;
  List<int> potionRecipe, rewardBundle;
  List<int64_t> activityRewards;
  List<Ref<DAOMissionInfo>> missions;
  List<int> obtainedMainMissions;
  List<Ref<DAOAchievement>> achievements;
  List<int> newbieGuideMainLine;
  int mysteryShopRefreshId = 0;
  Ref<DAOWeekCheckIn> weekCheckInFlag;
  Ref<DAOMonthCheckIn> monthCheckInFlag;
  List<Ref<FieldWorkers>> workers;
  Ref<DAOWeekCheckIn> cycleCheckInFlag;
  List<Ref<DAOBattlePos>> pvpAttackPos, pvpGuardPos, clanPos, pvePos;
  List<Ref<DAO7DayMission>> sevenDayMissions;
  List<Ref<PurchaseHistory>> purchaseHistoryList;
  List<Ref<BlackMarketShopGood>> blackMarketShopGoods;
};

/// Friends who came by the player's invitation.
struct DAOAccountBind : Object {
  List<Ref<DAOFriendBind>> friendBindList;
  int remainReward = 0;
};

}  // namespace Kiv::Model::Dao
