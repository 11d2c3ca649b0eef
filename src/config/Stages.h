#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

// The campaign, hidden stages, dungeons and the climbing tower.

namespace Kiv::Config {

/// A stage of a chapter: an island at one difficulty.
struct ConfigStage : Object {
  int id = 0;
  std::string islandName;  // language key
  int island = 0;
  int unlockType = 0;      // of stage 1: what opens the chapter, see unlockValue
  int unlockValue = 0;     // by type: 1 hero level, 2 all stars, 3 those of the difficulty, 4 of the island
  int level = 0;           // a StageLevel
  int stage = 0;           // from 1
  int preconditionId = 0;  // the stage to clear first; 0: none
  StageType stageType{};
  std::string bg;  // under "Background/"
  std::string stageName, stageDesc;
  int starId = 0, entryCostAmount = 0;
  int challengeTimes = 0;  // entries a day; below 1: unlimited
  int enterStageLevel = 0, dropId = 0;
  std::string showMonster;  // ids separated by commas
  int resultId = 0;
  int waveId = 0;       // ShowWaveInfos, QuestTimeLineCutscene and MonsterHidden rows
  List<int> assistNpc;  // allies: the NPC if the player owns it, else the monster
  List<int> assistMonster;
};

struct ConfigQuestStarCond : Object {
  QuestStarCondType type{};
  int cond1 = 0, cond2 = 0;
  std::string desc;  // language key, a format of cond1 and cond2
};

/// Conditions of a stage, one for each star.
struct ConfigQuestStar : Object {
  int id = 0;
  List<Ref<ConfigQuestStarCond>> conds;
};

/// A bundle for the stars of a chapter.
struct ConfigRewardStarItem : Object {
  int totalStar = 0;
  int itemId = 0;  // the bundle
};

struct ConfigQuestModeReward : Object {
  StageLevel mode{};
  List<Ref<ConfigRewardStarItem>> RewardStarItems;
};

/// Star rewards of an island.
struct ConfigQuestStarReward : Object {
  int id = 0;
  List<Ref<ConfigQuestModeReward>> questModeRewards;
};

struct ConfigQuestTreasureItem : Object {
  int monsterId = 0, weight = 0, dropBundleId = 0, liveRound = 0;
};

struct ConfigQuestTreasure : Object {
  int id = 0;
  List<Ref<ConfigQuestTreasureItem>> items;
};

/// A cut-scene of the battle whose wave id is the key.
struct ConfigQuestTimeLineCutscene : Object {
  int id = 0, stageId = 0;
  std::string timeLineName;  // under "Timeline/"
  int playState = 0, waveIndex = 0;
};

/// A hidden stage.
struct ConfigQuestHidden : Object {
  int id = 0, islandId = 0, level = 0;
  std::string title, desc;
  int energyPay = 0;
  List<int> fragmentPay;  // map fragments, needed on island 3
  int keyPay = 0, keyAmount = 0, dropId = 0, waveId = 0, resultId = 0;
  int unlockType = 0;  // 1 by the island's easy chapter, 2 by unlockMissionId
  int unlockStageId = 0, unlockMissionId = 0;
  std::string bg;  // under "Background/"

  /// Of the stage unlockStageId; 0 when there is no such stage.
  int unlockIsland() const;
  int unlockStage() const;
  int unlockLevel() const;
};

/// A buff of a boss or a tower floor.
struct ConfigMonsterHidden : Object {
  int id = 0;
  std::string bossName;
  int stageId = 0;    // the wave id of its battle
  int missionId = 0;  // active once this mission is done; 0: never
  int skillId = 0;
  List<int> waves;
  int round = 0, maxCount = 0;
  std::string icon;   // under "Icon/"
  std::string image;  // under "Background/"
  std::string title;  // language key and format of titleParams; des likewise
  List<std::string> titleParams;
  List<std::string> desParams;
  std::string des;
  int quality = 0;  // grade, from 1
};

/// One difficulty of a weekday dungeon.
struct ConfigDungeon : Object {
  int id = 0;
  int sort = 0;        // the dungeon; its difficulties share it
  List<int> openTime;  // 1: open; Monday first
  int stageReq = 0;    // the stage to clear first
  std::string name, desc;
  int dailyFrequency = 0;  // counts on the row of difficulty 1
  int itemId = 0, itemAmount = 0, energyPay = 0, preconditionId = 0;
  std::string showMonster;  // ids separated by commas
  int hard = 0, waveId = 0;
  int resultId = 0;  // WaveSettlements row
  int dropId = 0;
};

/// A floor of the climbing tower.
struct ConfigPagoda : Object {
  int id = 0;
  int level = 0;  // from 1
  std::string bg;
  List<int> showMonster;
  int buffType = 0;  // entry of the current map; -1: no buffs
  std::string name;
  int dropId = 0, waveId = 0, resultId = 0;
  int bigResultId = 0;  // not 0: marked as a great reward
  int buffGroupId = 0;
};

struct ConfigPagodaMapItem : Object {
  List<int> buffId;  // MonsterHidden rows
  std::string map, bg;
  List<int> showBuff;
  int type = 0;
};

/// Buffs and pictures of the floors; the maps take turns.
struct ConfigPagodaMap : Object {
  int id = 0;
  List<Ref<ConfigPagodaMapItem>> items;
};

}  // namespace Kiv::Config
