// Texts and pictures of heroes, skills and equipment.
#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/GameConstants.h"
#include "features/heroes/HeroModel.h"
#include "framework/GameSetting.h"
#include "ui/cells/HeroFace.h"

#include <cmath>

namespace Kiv::Models {

namespace {

constexpr int CHANT = 3;  // a skill type: what it does comes a turn later, by another skill

/// The row whose numbers a skill is described with.
Ref<ConfigNewSkillData> acting(const Ref<ConfigNewSkillData>& skill) {
  if (skill->skill_type != CHANT || skill->nextturn_skill == 0) return skill;
  auto next = GameConfigMgr::Instance()->FindNewSkillData(skill->nextturn_skill);
  return next ? next : skill;
}

bool hasNumbers(const ConfigNewSkillData& skill) {
  return skill.compute_standard >= 0 && skill.compute_standard <= 6 && skill.compute_standard != 4;
}

/// The percentages of the skill and of its buffs, in the order of the placeholders.
Values numbersOf(const ConfigNewSkillData& skill, const List<Ref<ConfigNewBuffData>>& buffs, int level) {
  Values numbers;
  auto add = [&](float base, float growth) {
    numbers.emplace_back((base + growth * float(level - 1)) * 100);
  };
  if (skill.compute_para != 0) add(float(skill.compute_para), skill.skill_upgrade_para);
  for (auto& buff : buffs) {
    if (buff->compute_para == 0) continue;
    bool inTenThousandths = buff->damage_base == 24 || buff->damage_base == 36;
    add(std::abs(buff->compute_para) / (inTenThousandths ? 10000.f : 1.f), buff->buff_upgrade_para);
  }
  numbers.resize(size_t(buffs.size()) + 1);  // those without a number stay empty
  return numbers;
}

}  // namespace

std::string HeroModel::GenerateSkillDescribsion(int level, int skillId) const {
  auto skill = GameConfigMgr::Instance()->FindNewSkillData(skillId);
  if (!skill) {
    logError("无法找到该技能!");
    return {};
  }
  std::string text = ToLang(skill->key_skill_des);
  auto numbers = acting(skill);
  if (hasNumbers(*numbers)) {
    List<Ref<ConfigNewBuffData>> buffs;
    for (int id : skill->moreover_buff) {
      auto buff = id != 0 ? GameConfigMgr::Instance()->FindNewBuffData(id) : nullptr;
      if (!buff) continue;
      buffs.add(buff);
      GetSkillAllBuffData(buffs, *buff);
    }
    text = formatList(text, numbersOf(*numbers, buffs, level));
  }
  return GameSettingInstance::DevEnvironment ? format("({0}) {1}", skillId, text) : text;
}

void HeroModel::GetSkillAllBuffData(
    List<Ref<ConfigNewBuffData>>& buffs, const ConfigNewBuffData& buff) const {
  auto chain = GameConfigMgr::Instance()->FindBuffChain({buff.buff_id});
  if (!chain.empty()) buffs.addAll(chain.slice(1));
}

std::string HeroModel::GetEquipSkillDesc(const ConfigEquipment& row) const {
  if (row.equipType != EquipWeaponType::NONE)
    return row.skillName.empty() ? "" : "   " + format(ToLang(row.skillName), row.num1, row.num2);
  if (row.level < GameConstants::SET_EFFECT_ACTIVE || row.equipGroup <= 0) return {};
  auto set = GameConfigMgr::Instance()->FindEquipGroup(row.equipGroup);
  if (!set) return {};
  return join(set->properties.map([](const Ref<ConfigEquipGroupProtpertie>& bonus) {
    std::string line;
    for (auto& effect : bonus->effects) {
      std::string text = format(ToLang(effect->showName), effect->num1, effect->num2);
      line += line.empty() ? format("  [{0}] {1} ", bonus->num, text) : text;
    }
    return line;
  }),
              "\n");
}

List<std::string> HeroModel::GenerateHeroFace(const DAOHero& hero) { return UI::FaceLayers(hero); }

bool HeroModel::SkillFacadeEnlarge(const ConfigNewSkillData& skill) {
  return skill.skill_ui_facade == 3 || skill.skill_ui_facade == 4;
}

bool HeroModel::SkillFacadeSquare(const ConfigNewSkillData& skill) {
  return skill.skill_ui_facade == 2 || skill.skill_ui_facade == 4 || skill.skill_ui_facade == 6;
}

std::string HeroModel::GetNum(int number) {
  constexpr const char* numerals[] = {"I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX", "X"};
  return numerals[number >= 1 && number <= 10 ? number - 1 : 0];
}

}  // namespace Kiv::Models
