/*
 * Registers skill, buff and range rows with the engine, derives a skill's kind from its category
 * bits and answers the skill queries of GameConfigMgr. Most queries are single lookups by one
 * field. FindBuffChain goes further: it hands a list of ids to followBuffs, which comes back to
 * the manager for every buff and descends into those that the buff brings.
 */
#include "config/Skills.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "config/Values.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Config::ConfSkillLevel, (),
             (id, subSkillId, level, monsterId, dist, category, group, select, consumeRound, cd, cdInit,
              condExpr, invisible, icon, timeline, name, des, movie))
ENGINE_CLASS(
    Kiv::Config::ConfigNewSkillData, (),
    (id, skill_level_max, skill_upgrade_para, skill_type, skill_hurt_category, initi_cd, cast_target,
     effective_target, take_target_num, influence_type, compute_standard, compute_para, skill_cd,
     moreover_buff, skill_group, subsection_display, act_type, key_skill_name, key_skill_des, skill_ui_facade,
     skill_remarks, nextturn_skill, skill_icon, time_line, skill_dist, skiii_show_movie))
ENGINE_CLASS(
    Kiv::Config::ConfigNewBuffData, (),
    (buff_id, buff_upgrade_para, buff_type, trigger_condition, trigger_rate, cast_target, take_target,
     triggered_running_type, run_frequency, influence_type, damage_base, compute_para, destroy_sign,
     moreover_buff, run_round, subsection_display, act_type, key_buff_des, key_buff_name, remarks_desc, icon,
     name, des, desParam, timeline))
ENGINE_CLASS(Kiv::Config::ConfBuffGroup, (), (id, categoryIds))
ENGINE_CLASS(Kiv::Config::ConfigSkillUpgrade, (),
             (id, skillEnhanceLevel, abilityId, type, val1, val2, unlockCondition, coordinate))
ENGINE_CLASS(Kiv::Config::ConfigSkillUpgradeCost, (), (id, skillUpgradeId, costType, costId, costNum))
ENGINE_CLASS(Kiv::Config::ConfigSkillButtonDisplay, (), (id, frameType, tagText))
ENGINE_CLASS(Kiv::Config::ConfRangePosition, (), (refs, x, y))
ENGINE_CLASS(Kiv::Config::ConfRange, (), (id, positions))
ENGINE_CLASS(Kiv::Config::ConfigRange, (), (id, x, y, a, b, r, points))

// Scripts read what is derived from a row as they read its members.
ENGINE_PROPERTIES(Kiv::Config::ConfigRange, ((pointsVec2)))

namespace Kiv::Config {
namespace {

// Walks depth first and adds a buff before those it brings. The path holds only the ancestors of
// the current list, so loops are cut while repeats by separate ways are kept. If 1 brings 2 and 3,
// and both bring 4, the result is 1, 2, 4, 3, 4.
void followBuffs(const List<int>& ids, std::vector<int>& path, List<Ref<ConfigNewBuffData>>& buffs) {
  for (int id : ids) {
    if (id == 0) continue;
    // Without this check, a buff that leads back to itself would recurse until the stack ran out.
    if (std::ranges::find(path, id) != path.end()) {
      logError(format("New_BuffData: buff {0} brings itself", id));
      continue;
    }
    Ref<ConfigNewBuffData> buff = GameConfigMgr::Instance()->FindNewBuffData(id);
    // An unknown id is dropped silently, and the path has not been touched yet, so nothing needs
    // undoing.
    if (!buff) continue;
    buffs.add(buff);
    path.push_back(id);
    followBuffs(buff->moreover_buff, path, buffs);
    // Leaves the path as it was found, so that the next sibling may bring this buff too.
    path.pop_back();
  }
}

}  // namespace

bool ConfSkillLevel::IsAttack() const { return category & SkillCategoryBit::ATTACK; }
// Passive has no bit of its own: whatever lacks the ABILITY bit counts, so a category of 0 is both
// passive and without damage.
bool ConfSkillLevel::IsPassive() const { return !IsAblity(); }
bool ConfSkillLevel::IsAblity() const { return category & SkillCategoryBit::ABILITY; }
bool ConfSkillLevel::IsDamage() const { return category & SkillCategoryBit::DAMAGE; }
bool ConfSkillLevel::IsNoDamage() const { return !IsDamage(); }
bool ConfSkillLevel::IsSummon() const { return category & SkillCategoryBit::SUMMON; }
bool ConfSkillLevel::IsTrans() const { return category & SkillCategoryBit::TRANS; }
bool ConfSkillLevel::IsMirror() const { return category & SkillCategoryBit::MIRROR; }

// Parses the text anew on every call; keep the result when reading it in a loop.
List<Vec2> ConfigRange::pointsVec2() const { return ConfigValueParser::PonitsParse(points); }

// The second argument is ignored: every level of a skill gets the same row.
Ref<ConfSkillLevel> GameConfigMgr::FindSkillLevel(int skillId, int) const {
  return first<&GameConfigNew::ConfSkillLevels, &ConfSkillLevel::id>(skillId);
}

Ref<ConfigNewSkillData> GameConfigMgr::FindNewSkillData(int id) const {
  return first<&GameConfigNew::New_SkillData, &ConfigNewSkillData::id>(id);
}

Ref<ConfigNewBuffData> GameConfigMgr::FindNewBuffData(int id) const {
  return first<&GameConfigNew::New_BuffData, &ConfigNewBuffData::buff_id>(id);
}

// Keeps the order of the given ids, and an id given twice appears twice with its whole chain.
List<Ref<ConfigNewBuffData>> GameConfigMgr::FindBuffChain(const List<int>& buffIds) const {
  std::vector<int> path;
  List<Ref<ConfigNewBuffData>> buffs;
  followBuffs(buffIds, path, buffs);
  return buffs;
}

List<Ref<ConfigSkillUpgrade>> GameConfigMgr::FindSkillUpgradeBySkillID(int skillId) const {
  return all<&GameConfigNew::SkillUpgrade, &ConfigSkillUpgrade::abilityId>(skillId);
}

// Takes the text id of a ConfigSkillUpgrade, not its number in the tree. A node may have several
// cost rows.
List<Ref<ConfigSkillUpgradeCost>> GameConfigMgr::FindSkillUpgradeCostList(
    const std::string& skillUpgradeId) const {
  return all<&GameConfigNew::ConfigSkillUpgradeCost, &ConfigSkillUpgradeCost::skillUpgradeId>(skillUpgradeId);
}

const List<Ref<ConfigSkillButtonDisplay>>& GameConfigMgr::skillButtonDisplay() const {
  return tables().SkillButtonDisplay;
}

// An empty Opt means an unknown id, while a known range without positions gives an empty list.
Opt<List<Ref<ConfRangePosition>>> GameConfigMgr::FindRange(const std::string& id) const {
  Ref<ConfRange> row = tables().ConfRanges.find(id);
  if (!row) return {};
  return row->positions;
}

const Map<int, Ref<ConfigRange>>& GameConfigMgr::range() const { return tables().Range; }

}  // namespace Kiv::Config
