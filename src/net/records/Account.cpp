/*
 * Enters the account records into the engine's class tables and copies the values of a sync chunk
 * into a player's existing record. Each base stands before the classes that derive from it. The
 * one method works by exclusion, so the short list of names inside it decides what a sync leaves
 * alone.
 */
#include "net/records/Account.h"

#include "engine/core/class_tables.h"
#include "engine/data.h"

// An entry gives the class, then its base, then the members that it adds itself. Inherited ones
// aren't repeated: GameAccountFlags leaves out loginCount because Flags already lists it. A member
// added to a struct in the header has to be added here by hand as well, or the table won't know
// it.
ENGINE_CLASS(Kiv::Models::PurchaseHistory, (), (configId, purchaseCount, shopType))
ENGINE_CLASS(Kiv::Models::BlackMarketShopGood, (), (id, refreshTime))
ENGINE_CLASS(
    Kiv::Model::Dao::Flags, (),
    (loginCount, loginDays, loginMonthDayFlag, onlineTime, registerTime, lastLoginDuration, loginMonthCount,
     easyLevelComplete, normalLevelComplete, hardLevelComplete, equipUpgradeCount, heroTrainCount,
     gemUpgradeCount, buildDestroyCount, combinePotionCount, equipForgeCount, goldMineGetCount,
     meatMineGetCount, speedupCount, worldbossFreeCount, worldbossBuyCount))
ENGINE_CLASS(
    Kiv::Model::Dao::GameAccountFlags, (Kiv::Model::Dao::Flags),
    (tutorial, renameCount, rewardCoin, task, pveWinCount, pveLoseCount, pvpWinCount, pvpLoseCount,
     easyDungeonWinCount, normalDungeonWinCount, hardDungeonWinCount, bossKillCount, archievementComplete,
     firstIap, pveEnter, pveWin, dungeonEnter, dungeonWin, pveStageFlags, dungeonStageFlags, hiddenStageFlags,
     rechargeCount, recharge, lotteryCoinFreeTime, lotteryGemFreeTime, vipTime, monthCardTime, isInvited,
     pagodaShopRefreshTime))
ENGINE_CLASS(Kiv::Model::Dao::BattleDayCount, (), (configId, level, chapter, stage, count))
ENGINE_CLASS(Kiv::Model::Dao::DungeonDayCount, (), (configId, freeCount, count))
ENGINE_CLASS(
    Kiv::Model::Dao::GameAccountDayFlags, (Kiv::Model::Dao::Flags),
    (dayRenameCount, dayTaskComplete, missionRefreshCount, pveDayCountList, dungeonCountList,
     privateHuntingCountList, lotteryFreeNormal, lotteryFreeAdvance, dayMissionScore, dayMissionScoreRewards,
     vipDailyReward, bindRechargeReward))
ENGINE_CLASS(
    Kiv::Model::Dao::DAOGameAccountBase, (),
    (idCode, accountId, facebookId, uuid, name, curEnergy, maxEnergy, icon, border, tutorialId, maxCapacity,
     maxHeroNum, exp, totalExp, level, coin, gem, islandName, heroTeam, registerTime, lastLoginTime, wood,
     stone, iron, score, energySelfRecoveryTime, workersCount, arenaEnergy, arenaEnergyTime))
ENGINE_CLASS(
    Kiv::Model::Dao::DAOGameAccount, (Kiv::Model::Dao::DAOGameAccountBase),
    (heros, npcs, equipments, items, stageList, friends, builds, maxFacebookFriendNum, smiths, schedules,
     flags, dayFlags, god, arenaTeam, potionRecipe, rewardBundle, activityRewards, missions,
     obtainedMainMissions, achievements, newbieGuideMainLine, mysteryShopRefreshId, weekCheckInFlag,
     monthCheckInFlag, workers, cycleCheckInFlag, pvpAttackPos, pvpGuardPos, clanPos, pvePos,
     sevenDayMissions, purchaseHistoryList, blackMarketShopGoods))
ENGINE_CLASS(Kiv::Model::Dao::DAOAccountBind, (), (friendBindList, remainReward))

namespace Kiv::Model::Dao {

// A member added to the base later is taken over too, unless it is named below. Of the energy
// values, curEnergy and maxEnergy are copied, while the recovery time and both arena values stay
// as they are.
void DAOGameAccountBase::Update(const DAOGameAccountBase& value) {
  // These names are plain text that the compiler doesn't compare with the members. Whoever renames
  // a member must rename it here too, or the exclusion no longer matches it.
  copyMembersBut(
      {"idCode", "accountId", "facebookId", "uuid", "energySelfRecoveryTime", "arenaEnergy",
       "arenaEnergyTime"},
      *this, value);
}

}  // namespace Kiv::Model::Dao
