/*
 * Makes the rows about battles, monsters, formations and the arena known to the engine by their
 * member names, and answers questions about them from the loaded tables. The lookups either ask a
 * table by its key, compare one member of the rows, or walk rows in order to find the step a value
 * falls into. Those walks depend on the order in which the rows stand. What is not found comes
 * back as null, an empty result or a plain default, so callers must expect these.
 */
#include "config/Battles.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "config/Values.h"
#include "engine/core/class_tables.h"

// The names listed here must match the members of the structs. A pair gives a member a second
// name: "not" is a reserved word in C++, so the member is called not_.
ENGINE_CLASS(Kiv::Config::ConfigMonsterSkill, (), (skill, skillLv))
ENGINE_CLASS(
    Kiv::Config::ConfigMonsterShape, (),
    (id, templateId, name, label, desc, type, maxHp, attack, armor, accuracy, speed, evasion, crit, critMult,
     reduceDmg, equipType, gender, model, skin, skills, skillIds, icon, effectScale, modelScale, element,
     distance, ai))
ENGINE_CLASS(ConfigShowWaveInfo::ConfigWave, (),
             (monsters, beginDialog, endDialog, cutsceneEnter, cutsceneEnterAavatar, cutsceneLeave))
ENGINE_CLASS(ConfigShowWaveInfo, (),
             (id, map, bgm, formationId, islandId, stageId, level, stageType, type, starId, gameOverCond,
              winDesc, monWave))
ENGINE_CLASS(ConfigWaveSettlement, (),
             (id, heroExpReward, charExpReward, occExp, mailId, dropId1, dropId2, dropId3, dropId4, dropId5,
              dropId6, dropId7))
ENGINE_CLASS(Kiv::Config::ConfigBattleConfig, (), (id, name, value))
ENGINE_CLASS(Kiv::Config::ConfigFormationCell, (), (x, y, slot, buffIds))
ENGINE_CLASS(Kiv::Config::ConfigFormation, (), (id, type, cells))
ENGINE_CLASS(Kiv::Config::ConfigHpTierItem, (), (tier, max))
ENGINE_CLASS(Kiv::Config::ConfigHpTier, (), (id, tiers))
ENGINE_CLASS(Kiv::Config::ConfigGameOverCondItem, (), (type, andOr, (not_, "not"), condType, condValue))
ENGINE_CLASS(Kiv::Config::ConfigGameOverCond, (), (id, conds))
ENGINE_CLASS(Kiv::Config::ConfigAnimFadeNode, (), (begin, end, time))
ENGINE_CLASS(Kiv::Config::ConfigAnimFade, (), (id, nodes))
ENGINE_CLASS(Kiv::Config::ConfigWorldBossLevel, (), (maxLevel, bossLevel, bossId, map))
ENGINE_CLASS(Kiv::Config::ConfigWorldBoss, (), (id, bossType, levels))
ENGINE_CLASS(Kiv::Config::ConfigWorldBossAISkill, (),
             (skillId, startCondType, startCondParam, endCondType, endCondParam))
ENGINE_CLASS(Kiv::Config::ConfigWorldBossAI, (), (bossId, skills))
ENGINE_CLASS(
    Kiv::Config::ConfigArenaLevel, (),
    (id, level, tierScoreMin, tierScoreMax, tierFailScore, tierWinScore1, tierWinScore2, tierWinScore3,
     hideScoreWin, hideScoreFail, tierMedalCap, victoryMedal, seasonTimes, seasonMedal, seasonMail,
     defenceSuccessTime, defenceMedal, defenceMail, hardLevel))
ENGINE_CLASS(Kiv::Config::ConfigArenaMap, (), (id, type, map, bgm))
ENGINE_CLASS(Kiv::Config::ConfigArenaAI, (), (id, tierScoreMax, ais))
ENGINE_CLASS(Kiv::Config::ConfigRobotTeamPos, (),
             (pos, job, sex, face, faceColour, hair, hairColour, eyes, eyesColour, skills))
ENGINE_CLASS(Kiv::Config::ConfigRobotTeam, (), (id, poses))

// Scripts read what is derived from a row as they read its members.
ENGINE_PROPERTIES(Kiv::Config::ConfigFormationCell, ((buffs)))

namespace Kiv::Config {

// Parsed anew at each call; keep the list when it is needed repeatedly.
List<int> ConfigFormationCell::buffs() const { return ConfigValueParser::IntArrayParse(buffIds); }

// Mirrors both axes on a field with x from 0 to 3 and y from 0 to 2: (0, 0) becomes (3, 2) and (1,
// 2) becomes (2, 0). Applied twice it gives the first place again. Slot and buffs are copied
// along.
Ref<ConfigFormationCell> ConfigFormationCell::Filp() const {
  auto cell = make<ConfigFormationCell>(*this);
  cell->x = 3 - x;
  cell->y = 2 - y;
  return cell;
}

Ref<ConfigFormationCell> ConfigFormationCell::Move(int dx, int dy) const {
  // Works on a copy, because the cell may be a row of the shared table.
  auto cell = make<ConfigFormationCell>(*this);
  cell->x += dx;
  cell->y += dy;
  return cell;
}

Ref<ConfigMonsterShape> GameConfigMgr::FindMonsterShapeById(int id) const {
  // Id 0 stands for no monster and is answered without a search.
  return id == 0 ? nullptr : tables().ConfigMonsterShape.find(id);
}

Ref<ConfigShowWaveInfo> GameConfigMgr::FindConfigShowWaveInfo(int id) const {
  return id == 0 ? nullptr : tables().ShowWaveInfos.find(id);
}

Ref<ConfigWaveSettlement> GameConfigMgr::FindConfigWaveSettlement(int id) const {
  return first<&GameConfigNew::WaveSettlements, &ConfigWaveSettlement::id>(id);
}

float GameConfigMgr::FindBattleConfig(int id) const {
  Ref<ConfigBattleConfig> row = tables().ConfigBattle.find(id);
  // A missing row reads as 0, which callers cannot tell from a stored 0.
  return row ? row->value : 0;
}

// Hands out the table itself, not a copy.
const Map<int, Ref<ConfigFormation>>& GameConfigMgr::formation() const { return tables().Formation; }

// Walks from the back and takes the first tier whose max is not above hp, so tiers must stand in
// rising order. With max 0, 1000 and 5000 for tiers 1, 2 and 3, 1200 hit points give 2. An unknown
// type, or hp below all tiers, gives 1.
int GameConfigMgr::FindHpTier(int type, int hp) const {
  if (Ref<ConfigHpTier> row = tables().HpTier.find(type))
    for (const Ref<ConfigHpTierItem>& tier : present(row->tiers) | std::views::reverse)
      if (tier->max <= hp) return tier->tier;
  return 1;
}

Ref<ConfigGameOverCond> GameConfigMgr::FindConfigGameOverCond(int id) const {
  return first<&GameConfigNew::GameOverConds, &ConfigGameOverCond::id>(id);
}

float GameConfigMgr::FindAnimFadeDuration(
    HeroJobCategory job, const std::string& begin, const std::string& end) const {
  // The direction counts: a fade from one animation to another says nothing about the way back. A
  // pair without an entry gets 0.
  for (const Ref<ConfigAnimFade>& row : all<&GameConfigNew::AnimFades, &ConfigAnimFade::id>(job))
    for (const Ref<ConfigAnimFadeNode>& node : present(row->nodes))
      if (node->begin == begin && node->end == end) return node->time;
  return 0;
}

Ref<ConfigWorldBossAI> GameConfigMgr::FindConfigWorldBossAI(int bossId) const {
  return tables().WorldBossAIs.find(bossId);
}

Ref<ConfigWorldBossLevel> GameConfigMgr::FindConfigWorldBossLevel(int id, int level) const {
  Ref<ConfigWorldBoss> row = tables().WorldBosses.find(id);
  if (!row) return nullptr;
  // Compares bossLevel exactly; a level between two entries finds nothing. Empty entries are
  // passed over.
  return row->levels.find([&](auto& entry) { return entry && entry->bossLevel == level; });
}

Ref<ConfigWorldBossReward> GameConfigMgr::FindConfigWorldBossReward(int, int) const { return nullptr; }

const List<Ref<ConfigArenaLevel>>& GameConfigMgr::GetArenaLevel() const { return tables().ArenaLevel; }

Ref<ConfigArenaLevel> GameConfigMgr::GetArenaLevel(int level) const {
  // Level 0 is treated as level 1.
  return first<&GameConfigNew::ArenaLevel, &ConfigArenaLevel::level>(level == 0 ? 1 : level);
}

// Only tierScoreMin is compared, from the highest row down, so the last tier has no upper end.
// With minimums 0, 1000 and 2000, a score of 1500 gives the second row. A score below them all
// falls back to level 1.
Ref<ConfigArenaLevel> GameConfigMgr::FindArenaTier(int score) const {
  for (const Ref<ConfigArenaLevel>& tier : tables().ArenaLevel.items() | std::views::reverse)
    if (tier->tierScoreMin <= score) return tier;
  return GetArenaLevel(1);
}

const List<Ref<ConfigArenaMap>>& GameConfigMgr::ArenaMap() const { return tables().ArenaMap; }

List<Ref<ConfigArenaMap>> GameConfigMgr::FindArenaMap(int type) const {
  return all<&GameConfigNew::ArenaMap, &ConfigArenaMap::type>(type);
}

std::string GameConfigMgr::FindArenaAI(int score, int job) const {
  // The first row that reaches the score wins, so rows must stand in rising order. With maximums
  // 1000 and 2000, a score of 1000 takes the first row and 1001 the second; 2500 finds none and
  // the result is empty.
  Ref<ConfigArenaAI> row = tables().ArenaAI.find([&](auto& row) { return row->tierScoreMax >= score; });
  // The job serves directly as an index, counted from 0; one beyond the list also gives an empty
  // result.
  return row && row->ais.hasIndex(job) ? row->ais[job] : "";
}

Ref<ConfigRobotTeam> GameConfigMgr::FindRobotTeam(int teamId) const {
  return first<&GameConfigNew::RobotTeam, &ConfigRobotTeam::id>(teamId);
}

Ref<ConfigRobotTeamPos> GameConfigMgr::FindRobotTeamPos(int teamId, int posId) const {
  Ref<ConfigRobotTeam> team = FindRobotTeam(teamId);
  // Matches the pos member, not the place in the list, so poses may stand in any order or have
  // gaps.
  return team ? team->poses.find([&](auto& pose) { return pose && pose->pos == posId; }) : nullptr;
}

}  // namespace Kiv::Config
