#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

// Skills, buffs and their upgrades.

namespace Kiv::Config {

/// How screens show a skill. Its id is that of the skill's New_SkillData row.
struct ConfSkillLevel : Object {
  int id = 0, subSkillId = 0, level = 0, monsterId = 0, dist = 0;
  int category = 0;  // SkillCategoryBit values
  std::string group;
  int select = 0, consumeRound = 0, cd = 0, cdInit = 0;
  std::string condExpr;
  bool invisible = false;
  std::string icon;  // under "Icon/"
  std::string timeline;
  std::string name;  // language key, as des
  std::string des;
  std::string movie;  // preview video

  bool IsPassive() const;
  bool IsAblity() const;
  bool IsDamage() const;

  // For scripts
  bool IsAttack() const;
  bool IsNoDamage() const;
  bool IsSummon() const;
  bool IsTrans() const;
  bool IsMirror() const;
};

/// The numbers with which a skill acts.
struct ConfigNewSkillData : Object {
  int id = 0, skill_level_max = 0;
  float skill_upgrade_para = 0;
  int skill_type = 0;  // 0 none, 1 active, 2 passive, 3 chant, 4 normal attack or summon
  int skill_hurt_category = 0;
  int initi_cd = 0;     // cooldown at the start of a battle
  int cast_target = 0;  // ConfSkillSelectSymbols
  std::string effective_target;
  List<int> take_target_num;
  std::string influence_type;
  int compute_standard = 0;  // a SkillComputeStandard
  double compute_para = 0;   // factor at level 1, or the summoned monster: a double keeps every id exact
  int skill_cd = 0;
  List<int> moreover_buff;  // 0 entries are skipped
  std::string skill_group;
  int subsection_display = 0, act_type = 0;
  std::string key_skill_name;  // language key, as key_skill_des, a format of the factors
  std::string key_skill_des;
  int skill_ui_facade = 0;  // frame: odd normal, even square; 3, 4 enlarged; 5, 6 the other picture
  std::string skill_remarks;
  int nextturn_skill = 0;  // follows in the next turn; 0: none
  std::string skill_icon;
  std::string time_line;  // under "Export/Skills/" and the actor's prefix
  int skill_dist = 0;
  std::string skiii_show_movie;
};

/// The numbers with which a buff acts.
struct ConfigNewBuffData : Object {
  int buff_id = 0;
  float buff_upgrade_para = 0;
  int buff_type = 0, trigger_condition = 0, trigger_rate = 0, cast_target = 0;
  std::string take_target;
  int triggered_running_type = 0, run_frequency = 0;
  std::string influence_type;
  int damage_base = 0;
  float compute_para = 0;
  int destroy_sign = 0;
  List<int> moreover_buff;  // further buffs that it brings; 0 entries are skipped
  int run_round = 0, subsection_display = 0, act_type = 0;
  std::string key_buff_des, key_buff_name, remarks_desc;
  std::string icon;  // empty: not shown in battle
  std::string name;  // language key, as des
  std::string des;
  std::string desParam;  // values for des, separated by commas
  std::string timeline;  // under "Export/Buff/"
};

struct ConfBuffGroup : Object {
  int id = 0;
  List<int> categoryIds;
};

/// A node in the talent tree of a skill.
struct ConfigSkillUpgrade : Object {
  std::string id;
  int skillEnhanceLevel = 0;  // its number in the tree; servers and other nodes name it
  int abilityId = 0;          // the skill
  SkillUpgradeType type{};
  int val1 = 0;  // an attribute with its amount in val2, or a skill
  int val2 = 0;
  List<int> unlockCondition;  // numbers of the nodes that lead here
  List<int> coordinate;       // column (1 left, 3 right, else centre) and row
};

struct ConfigSkillUpgradeCost : Object {
  int id = 0;
  std::string skillUpgradeId;
  int costType = 0;  // 2 an item, 3 coins
  int costId = 0, costNum = 0;
};

/// Look of a skill's button in battle.
struct ConfigSkillButtonDisplay : Object {
  int id = 0, frameType = 0;
  std::string tagText;
};

struct ConfRangePosition : Object {
  RangePostionRefs refs{};
  int x = 0, y = 0;
};

struct ConfRange : Object {
  std::string id;
  List<Ref<ConfRangePosition>> positions;
};

struct ConfigRange : Object {
  int id = 0, x = 0, y = 0, a = 0, b = 0, r = 0;
  std::string points;  // pairs in parentheses

  List<Vec2> pointsVec2() const;
};

}  // namespace Kiv::Config
