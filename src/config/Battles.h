#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

// Monsters, waves, formations and the arena.

namespace Kiv::Config {

struct ConfigMonsterSkill : Object {
  int skill = 0, skillLv = 0;
};

/// A monster, or whatever else fights like one.
struct ConfigMonsterShape : Object {
  int id = 0;
  int templateId = 0;  // shared by several; missions can count by it
  std::string name;    // language key, as label and desc
  std::string label, desc;
  MonsterType type{};
  int maxHp = 0, attack = 0, armor = 0, accuracy = 0, speed = 0, evasion = 0, crit = 0, critMult = 0;
  int reduceDmg = 0;
  EquipWeaponType equipType{};
  CharacterGender gender{};
  std::string model, skin;
  List<Ref<ConfigMonsterSkill>> skills;  // shown
  List<int> skillIds;                    // fought with
  std::string icon;                      // under "Face/"
  float effectScale = 0, modelScale = 0;
  ElementName element{};
  float distance = 0;
  std::string ai;  // behaviour tree
};

}  // namespace Kiv::Config

/// A battle: field, music and enemy waves.
struct ConfigShowWaveInfo : engine::Object {
  static constexpr int STAGE_TYPE_PVE = 1, STAGE_TYPE_DUNGEON = 2, STAGE_TYPE_HIDDEN_LEVEL = 3;

  /// Monsters of the six enemy slots.
  struct ConfigWave : engine::Object {
    engine::List<int> monsters;
    int beginDialog = 0, endDialog = 0;
    std::string cutsceneEnter;
    int cutsceneEnterAavatar = 0;
    std::string cutsceneLeave;
  };

  int id = 0;
  std::string map, bgm;
  int formationId = 0;
  int islandId = 0;  // the stage that the battle counts as, with stageId and level
  int stageId = 0, level = 0, stageType = 0;
  Kiv::QuestStageType type{};
  int starId = 0, gameOverCond = 0;
  std::string winDesc;
  engine::List<engine::Ref<ConfigWave>> monWave;
};

/// Drops of a dungeon by weekday, Monday first.
struct ConfigWaveSettlement : engine::Object {
  int id = 0, heroExpReward = 0, charExpReward = 0, occExp = 0, mailId = 0, dropId1 = 0, dropId2 = 0;
  int dropId3 = 0, dropId4 = 0, dropId5 = 0, dropId6 = 0, dropId7 = 0;
};

namespace Kiv::Config {

struct ConfigBattleConfig : Object {
  ConfigBattle id{};
  std::string name;
  float value = 0;
};

struct ConfigFormationCell : Object {
  int x = 0, y = 0, slot = 0;
  std::string buffIds;  // numbers separated by commas

  List<int> buffs() const;
  /// New cells: mirrored, or moved.
  Ref<ConfigFormationCell> Filp() const;
  Ref<ConfigFormationCell> Move(int dx, int dy) const;
};

/// Places of a team.
struct ConfigFormation : Object {
  int id = 0, type = 0;
  List<Ref<ConfigFormationCell>> cells;
};

/// From `max` hit points on, a health bar has `tier` sections.
struct ConfigHpTierItem : Object {
  int tier = 0, max = 0;
};

struct ConfigHpTier : Object {
  ConfigHpTierType id{};
  List<Ref<ConfigHpTierItem>> tiers;
};

struct ConfigGameOverCondItem : Object {
  GameOverCondType type{};
  BooleanOperation andOr{};
  bool not_ = false;
  GameOverParamCondType condType{};
  int condValue = 0;
};

struct ConfigGameOverCond : Object {
  int id = 0;
  List<Ref<ConfigGameOverCondItem>> conds;
};

struct ConfigAnimFadeNode : Object {
  std::string begin, end;
  float time = 0;
};

struct ConfigAnimFade : Object {
  HeroJobCategory id{};
  List<Ref<ConfigAnimFadeNode>> nodes;
};

struct ConfigWorldBossLevel : Object {
  int maxLevel = 0, bossLevel = 0, bossId = 0, map = 0;
};

struct ConfigWorldBoss : Object {
  int id = 0, bossType = 0;
  List<Ref<ConfigWorldBossLevel>> levels;
};

struct ConfigWorldBossAISkill : Object {
  int skillId = 0;
  WorldBossSkillCondType startCondType{};
  int startCondParam = 0;
  WorldBossSkillCondType endCondType{};
  int endCondParam = 0;
};

struct ConfigWorldBossAI : Object {
  int bossId = 0;
  List<Ref<ConfigWorldBossAISkill>> skills;
};

/// An arena tier; rows stand in rising order.
struct ConfigArenaLevel : Object {
  int id = 0, level = 0, tierScoreMin = 0, tierScoreMax = 0, tierFailScore = 0, tierWinScore1 = 0;
  int tierWinScore2 = 0, tierWinScore3 = 0, hideScoreWin = 0, hideScoreFail = 0, tierMedalCap = 0;
  int victoryMedal = 0, seasonTimes = 0;
  int seasonMedal = 0;  // bundle of the season reward
  int seasonMail = 0, defenceSuccessTime = 0, defenceMedal = 0, defenceMail = 0;
  float hardLevel = 0;
};

struct ConfigArenaMap : Object {
  int id = 0, type = 0;
  std::string map, bgm;
};

/// Behaviour trees of rival heroes up to a score, by HeroJob number.
struct ConfigArenaAI : Object {
  int id = 0, tierScoreMax = 0;
  List<std::string> ais;
};

struct ConfigRobotTeamPos : Object {
  int pos = 0;
  HeroJob job{};
  CharacterGender sex{};
  int face = 0, faceColour = 0, hair = 0, hairColour = 0, eyes = 0, eyesColour = 0;
  List<int> skills;
};

/// Looks and skills of a robot opponent's heroes.
struct ConfigRobotTeam : Object {
  int id = 0;
  List<Ref<ConfigRobotTeamPos>> poses;
};

}  // namespace Kiv::Config
