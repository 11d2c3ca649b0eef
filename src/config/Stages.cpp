/*
 * Registers the rows for stages, hidden quests, dungeons and the pagoda with the engine and
 * answers the queries of GameConfigMgr about them. Some queries go straight to a map by its key,
 * others compare fields of the rows through the helpers of Lookup.h. The unlock properties of a
 * hidden quest are not stored but fetched from the stage it names, so they depend on the stage
 * table being loaded. Overloads differ only in their number of int arguments, so check the count
 * when calling them.
 */
#include "config/Stages.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(
    Kiv::Config::ConfigStage, (),
    (id, islandName, island, unlockType, unlockValue, level, stage, preconditionId, stageType, bg, stageName,
     stageDesc, starId, entryCostAmount, challengeTimes, enterStageLevel, dropId, showMonster, resultId,
     waveId, assistNpc, assistMonster))
ENGINE_CLASS(Kiv::Config::ConfigQuestStarCond, (), (type, cond1, cond2, desc))
ENGINE_CLASS(Kiv::Config::ConfigQuestStar, (), (id, conds))
ENGINE_CLASS(Kiv::Config::ConfigRewardStarItem, (), (totalStar, itemId))
ENGINE_CLASS(Kiv::Config::ConfigQuestModeReward, (), (mode, RewardStarItems))
ENGINE_CLASS(Kiv::Config::ConfigQuestStarReward, (), (id, questModeRewards))
ENGINE_CLASS(Kiv::Config::ConfigQuestTreasureItem, (), (monsterId, weight, dropBundleId, liveRound))
ENGINE_CLASS(Kiv::Config::ConfigQuestTreasure, (), (id, items))
ENGINE_CLASS(Kiv::Config::ConfigQuestTimeLineCutscene, (), (id, stageId, timeLineName, playState, waveIndex))
ENGINE_CLASS(Kiv::Config::ConfigQuestHidden, (),
             (id, islandId, level, title, desc, energyPay, fragmentPay, keyPay, keyAmount, dropId, waveId,
              resultId, unlockType, unlockStageId, unlockMissionId, bg))
ENGINE_CLASS(Kiv::Config::ConfigMonsterHidden, (),
             (id, bossName, stageId, missionId, skillId, waves, round, maxCount, icon, image, title,
              titleParams, desParams, des, quality))
ENGINE_CLASS(Kiv::Config::ConfigDungeon, (),
             (id, sort, openTime, stageReq, name, desc, dailyFrequency, itemId, itemAmount, energyPay,
              preconditionId, showMonster, hard, waveId, resultId, dropId))
ENGINE_CLASS(Kiv::Config::ConfigPagoda, (),
             (id, level, bg, showMonster, buffType, name, dropId, waveId, resultId, bigResultId, buffGroupId))
ENGINE_CLASS(Kiv::Config::ConfigPagodaMapItem, (), (buffId, map, bg, showBuff, type))
ENGINE_CLASS(Kiv::Config::ConfigPagodaMap, (), (id, items))

// Scripts read what is derived from a row as they read its members.
ENGINE_PROPERTIES(Kiv::Config::ConfigQuestHidden, ((unlockIsland), (unlockStage), (unlockLevel)))

namespace Kiv::Config {

// Resolves the unlocking stage afresh on each read. A result of 0 means that unlockStageId names
// no stage. The two methods below work alike, each with its own lookup, so code that needs all
// three values does better to fetch the stage once.
int ConfigQuestHidden::unlockIsland() const {
  Ref<ConfigStage> stage = GameConfigMgr::Instance()->FindConfigStage(unlockStageId);
  return stage ? stage->island : 0;
}

int ConfigQuestHidden::unlockStage() const {
  Ref<ConfigStage> stage = GameConfigMgr::Instance()->FindConfigStage(unlockStageId);
  return stage ? stage->stage : 0;
}

int ConfigQuestHidden::unlockLevel() const {
  Ref<ConfigStage> stage = GameConfigMgr::Instance()->FindConfigStage(unlockStageId);
  return stage ? stage->level : 0;
}

// The three numbers together name a stage. Their order is island, level, stage, and as all are
// ints a swap compiles without complaint.
Ref<ConfigStage> GameConfigMgr::FindConfigStage(int island, int level, int stage) const {
  return first<&GameConfigNew::QuestStage, &ConfigStage::island, &ConfigStage::level, &ConfigStage::stage>(
      island, level, stage);
}

// Uses the map's key directly, without comparing fields row by row.
Ref<ConfigStage> GameConfigMgr::FindConfigStage(int id) const { return tables().QuestStage.find(id); }

List<Ref<ConfigStage>> GameConfigMgr::FindConfigStages(int island, int level) const {
  return all<&GameConfigNew::QuestStage, &ConfigStage::island, &ConfigStage::level>(island, level);
}

// Builds a new map from island to one stage of the given level. The first stage met for an island
// stays and later ones are passed over. If the level has stages on islands 1, 1 and 2, the map has
// two entries, and island 1 keeps the earlier stage.
Map<int, Ref<ConfigStage>> GameConfigMgr::FindChapters(int level) const {
  Map<int, Ref<ConfigStage>> chapters;
  for (const Ref<ConfigStage>& stage : all<&GameConfigNew::QuestStage, &ConfigStage::level>(level))
    if (!chapters.has(stage->island)) chapters.set(stage->island, stage);
  return chapters;
}

// Counts islands, not stages, and builds the whole map to do so; a caller that also needs the
// chapters should take the size of FindChapters.
int GameConfigMgr::FindConfigChapterCount(int level) const { return FindChapters(level).size(); }

Ref<ConfigQuestStar> GameConfigMgr::FindQuestStarCond(int id) const {
  return first<&GameConfigNew::ConfigQuestStar, &ConfigQuestStar::id>(id);
}

// The island is compared with the row's id. If a matching row has no track for the mode, the
// search goes on with any further row of the same id, and null comes back only when all are
// exhausted.
Ref<ConfigQuestModeReward> GameConfigMgr::FindQuestStarReward(int island, int mode) const {
  for (const Ref<ConfigQuestStarReward>& row :
       all<&GameConfigNew::ConfigQuestStarReward, &ConfigQuestStarReward::id>(island))
    for (const Ref<ConfigQuestModeReward>& track : present(row->questModeRewards))
      if (int(track->mode) == mode) return track;
  return nullptr;
}

// The group is found by key, then its items are searched for the monster. An unknown group and a
// monster missing from the group both give null.
Ref<ConfigQuestTreasureItem> GameConfigMgr::FindTreasureItem(int groupId, int monsterId) const {
  Ref<ConfigQuestTreasure> group = tables().QuestTreasure.find(groupId);
  return group ? group->items.find([&](auto& item) { return item && item->monsterId == monsterId; })
               : nullptr;
}

// The wave id serves as the map's key; the row's own waveIndex plays no part in the search.
Ref<ConfigQuestTimeLineCutscene> GameConfigMgr::FindConfigQuestTimeLineCutscene(int waveId) const {
  return tables().QuestTimeLineCutscene.find(waveId);
}

// Compares the island alone. Where an island has hidden quests at several levels, use
// FindConfigQuestHiddenOfIslandIdAndLevel to get a particular one.
Ref<ConfigQuestHidden> GameConfigMgr::FindConfigQuestHidden(int islandId) const {
  return first<&GameConfigNew::QuestHiddens, &ConfigQuestHidden::islandId>(islandId);
}

Ref<ConfigQuestHidden> GameConfigMgr::FindConfigQuestHiddenOfId(int id) const {
  return first<&GameConfigNew::QuestHiddens, &ConfigQuestHidden::id>(id);
}

Ref<ConfigQuestHidden> GameConfigMgr::FindConfigQuestHiddenOfIslandIdAndLevel(int islandId, int level) const {
  return first<&GameConfigNew::QuestHiddens, &ConfigQuestHidden::islandId, &ConfigQuestHidden::level>(
      islandId, level);
}

// Returns the table's own list, not a copy, so it must not be kept beyond the table's life.
const List<Ref<ConfigMonsterHidden>>& GameConfigMgr::MonsterHiddens() const { return tables().MonsterHidden; }

Ref<ConfigMonsterHidden> GameConfigMgr::FindConfigMonsterHidden(int id) const {
  return first<&GameConfigNew::MonsterHidden, &ConfigMonsterHidden::id>(id);
}

// One argument is the dungeon's id; the overload with two takes sort and difficulty instead.
Ref<ConfigDungeon> GameConfigMgr::FindDungeon(int id) const {
  return first<&GameConfigNew::Dungeons, &ConfigDungeon::id>(id);
}

Ref<ConfigDungeon> GameConfigMgr::FindDungeon(int sort, int hard) const {
  return first<&GameConfigNew::Dungeons, &ConfigDungeon::sort, &ConfigDungeon::hard>(sort, hard);
}

// Gives every difficulty of one sort, so the same sort can appear several times in the result.
List<Ref<ConfigDungeon>> GameConfigMgr::FindDungeons(int sort) const {
  return all<&GameConfigNew::Dungeons, &ConfigDungeon::sort>(sort);
}

// Not the whole table: only rows whose hard is 1, across all sorts. A sort without such a row is
// absent from the list.
List<Ref<ConfigDungeon>> GameConfigMgr::FindDungeons() const {
  return all<&GameConfigNew::Dungeons, &ConfigDungeon::hard>(1);
}

// Leads back from a wave to its dungeon. Dungeons sharing a wave id cannot be told apart this way.
Ref<ConfigDungeon> GameConfigMgr::FindDungeonByWaveId(int waveId) const {
  return first<&GameConfigNew::Dungeons, &ConfigDungeon::waveId>(waveId);
}

Ref<ConfigPagoda> GameConfigMgr::FindConfigPagodaById(int id) const {
  return first<&GameConfigNew::Pagoda, &ConfigPagoda::id>(id);
}

// The level is a field separate from the id, so the two numbers must not be used for each other.
Ref<ConfigPagoda> GameConfigMgr::FindConfigPagodaByLevel(int level) const {
  return first<&GameConfigNew::Pagoda, &ConfigPagoda::level>(level);
}

Ref<ConfigPagodaMap> GameConfigMgr::FindConfigPagodaMap(int id) const {
  return first<&GameConfigNew::PagodaMap, &ConfigPagodaMap::id>(id);
}

}  // namespace Kiv::Config
