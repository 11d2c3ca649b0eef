/*
 * Works out the attributes and skills of whatever stands on a battle field: heroes, monsters and
 * summoned gods. A refresh starts with the one of the base class, appends numbers from records and
 * config rows, and ends in `Calculate`. A god reads the final values of its owner, so the owner
 * has to be refreshed before it. Skill lists are built when first asked for and then kept, and a
 * plain `Refresh()` does not renew them.
 */
#include "core/Actors.h"

#include "config/GameConfigMgr.h"

namespace Kiv::Battle2 {

// Since a second copy is dropped here, one `Remove` ends a status however often it was appended.
void ActorInfo::Append(StatusName status) {
  if (!Status.contains(status)) Status.add(status);
}

void ActorInfo::AppendFinalAttribute(AttributeName attribute, int value) {
  // The sum is taken in 64 bits, so that two large numbers cannot overflow before the limits
  // apply. With 80 of 100 health, +50 gives 130 and is cut to 100, while -90 gives -10 and becomes
  // 0.
  int64_t changed = std::max<int64_t>(int64_t(GetFinalAttrValue(attribute)) + value, 0);
  if (isHpAttr(attribute)) changed = std::min<int64_t>(changed, Hp());
  SetFinalAttrValue(attribute, saturated<int>(double(changed)));
}

// Tests three closed ranges of the enum, so the answer depends on the order of its values: one
// that is inserted inside a range counts as original, too.
bool ActorInfo::IsOrigianlAttribute(AttributeName attribute) {
  auto between = [&](AttributeName first, AttributeName last) {
    return first <= attribute && attribute <= last;
  };
  return between(AttributeName::Defence, AttributeName::Damage) ||
         between(AttributeName::Hp, AttributeName::CritMult) ||
         between(AttributeName::DamageReduce, AttributeName::DMG_CLEAR);
}

AttributeName ActorInfo::GetOriginalAttribute(AttributeName current) {
  // Adds the last digit to the digits before it: 105 gives 10 + 5 = 15. Numbers that do not have
  // three digits, such as 95 or 1000, give None.
  int number = int(current);
  return number < 100 || number > 999 ? AttributeName::None : AttributeName(number / 10 + number % 10);
}

}  // namespace Kiv::Battle2

namespace Kiv::Model::Domain {

using enum AttributeName;

void HeroInfo::Refresh(const Ref<DAOHero>& hero) {
  hero_ = hero;
  // `appendEquipment` returns early for a hero without an equipment list, so the pieces of the
  // former hero would stay without this.
  equips_.clear();
  // Only this overload drops the skills. After a change of the hero's skills it has to be called,
  // not `Refresh()`.
  skills_.reset();
  Refresh();
}

void HeroInfo::Refresh() {
  ActorInfo::Refresh();
  ActorType = CharacterType::HERO;
  if (!hero_) return;
  // Has to be set before `appendEquipment`, which derives the weapon action from it.
  Job = hero_->jobCategory;
  appendLevel();
  appendEquipment();
  appendSetBonuses();
  appendTalents();
  Calculate(Job);
}

// Needs a hero. The result is null when the config has no row for his category and level.
Ref<ConfigHeroLevel> HeroInfo::LevelData() const {
  return GameConfigMgr::Instance()->FindHeroLevel(int(hero_->jobCategory), hero_->level);
}

// A missing row is logged and costs only the values of the level. Equipment, sets and talents are
// still added by the caller.
void HeroInfo::appendLevel() {
  auto row = LevelData();
  if (!row)
    return logError(format("no level {0} for heroes of category {1}", hero_->level, hero_->jobCategory));
  AppendCover(AttributeName::Hp, row->maxHp);
  AppendCover(AttributeName::Armor, row->armor);
  AppendCover(DamageReduce, row->reduceDmg);
  AppendCover(Atk, row->attack);
  AppendCover(AttributeName::Accuracy, row->accuracy);
  AppendCover(AttributeName::Speed, row->speed);
  AppendCover(AttributeName::Evasion, row->evasion);
  AppendCover(AttributeName::Crit, row->crit);
  AppendCover(CritMult, row->critMult);
}

void HeroInfo::appendEquipment() {
  // Reset first, so that a hero whose equipment list has become empty does not keep the action of
  // an earlier weapon.
  WeaponAction(EquipWeaponType::NONE);
  if (hero_->equipments.empty()) return;
  // An empty slot becomes a null entry instead of being left out, so that indexes still match the
  // slots.
  equips_ = hero_->equipments.map([](const Ref<DAOEquipment>& worn) {
    return worn ? worn->Info() : Ref<EquipmentInfo>();
  });
  for (auto& worn : equips_)
    if (worn) Append(*worn);
  WeaponAction(EquipWeaponType(Job));  // they share their numbers
}

void HeroInfo::RefreshEquipGroups() {
  equipProperties.clear();
  for (auto& worn : hero_->equipments) {
    auto set = worn ? worn->EquipGroup() : nullptr;
    if (!set) continue;
    int pieces = hero_->GetEquipCountByEquipGroup(worn->configId);
    for (auto& bonus : set->properties) {
      // Relies on bonuses that are sorted by the pieces they need. With 3 pieces and bonuses at 2
      // and 4, the first is taken and the second ends the loop.
      if (bonus->num > pieces) break;
      // Each worn piece of a set comes by here with the same bonuses, which would otherwise count
      // once per piece.
      if (!equipProperties.contains(bonus)) equipProperties.add(bonus);
    }
  }
}

// Effects of type Skill are passed over. For the others `effectId` is the number of an attribute.
void HeroInfo::appendSetBonuses() {
  RefreshEquipGroups();
  for (auto& bonus : equipProperties)
    for (auto& effect : bonus->effects)
      if (effect->type != EquipGroupEffectType::Skill)
        Append(AttributeName(effect->effectId), effect->attrValue);
}

void HeroInfo::appendTalents() {
  for (auto& skill : hero_->unlockSkills) {
    if (skill->enhanceLevelList.empty()) continue;
    auto upgrades = GameConfigMgr::Instance()->FindSkillUpgradeBySkillID(skill->id);
    for (int taken : skill->enhanceLevelList) {
      // The list holds the enhance levels that were taken, and each is looked up among the
      // upgrades of its own skill. A level without a row is ignored.
      auto upgrade = upgrades.find([&](const Ref<ConfigSkillUpgrade>& each) {
        return each->skillEnhanceLevel == taken;
      });
      if (upgrade && upgrade->type != SkillUpgradeType::Skill)
        AppendSkillTalent(AttributeName(upgrade->val1), upgrade->val2);
    }
  }
}

// A percent attribute has the number of the one it raises plus 1000, and its value counts
// ten-thousandths. With 2500 under 1005 and a cover value of 200 under 5, attribute 5 gains 200 *
// 2500 / 10000 = 50. Values below 1 and attributes without a cover value add nothing.
void HeroInfo::CaculateForeignPercent() {
  constexpr int percentOf = 1000;
  for (auto& [attribute, percent] : foreignPercentAttrs) {
    auto raised = AttributeName(int(attribute) - percentOf);
    if (percent < 1 || !foreignCoverAttrs.has(raised)) continue;
    foreignFinalAttrs.ensure(raised) += foreignCoverAttrs[raised] * float(percent) / 10000;
  }
}

// Null can mean no hero, a slot beyond the list or an empty slot.
Ref<DAOEquipment> HeroInfo::FindEquipment(EquipSlotEnum slot) const {
  return hero_ && hero_->equipments.hasIndex(int(slot)) ? hero_->equipments[int(slot)] : nullptr;
}

List<Ref<Skill>> HeroInfo::GetSkills(bool ignoreWeapon) {
  // A missing weapon is only logged. It does not change the list that is returned.
  if (!ignoreWeapon && !FindEquipment(EquipSlotEnum::WEAPON)) logInfo("当前英雄没有装备武器");
  if (skills_) return *skills_;
  // Nothing is stored here, so a later call can still build the list.
  if (!hero_ || hero_->skills.empty()) return {};
  auto& skills = skills_.emplace();
  for (auto& skill : hero_->skills)
    if (skill->canUse) skills.add(make<Skill>(skill->id, skill->level, skill->equipPos));
  // The arguments are swapped to put the highest slot first: slots 1, 3, 2 become 3, 2, 1. Equal
  // slots give -1 both ways, thus false, as a sort needs it.
  skills.sort([](const Ref<Skill>& a, const Ref<Skill>& b) { return SortBySkillSlot(b, a) > 0; });
  return skills;
}

void MonsterInfo::Refresh() {
  ActorInfo::Refresh();
  ActorType = CharacterType::MONSTER;
  if (!Config) return;
  if (Config->equipType != EquipWeaponType::NONE) WeaponAction(Config->equipType);
  Job = HeroJobCategory(Config->equipType);
  Append(Atk, Config->attack);
  Append(AttributeName::Armor, Config->armor);
  Append(AttributeName::Hp, Config->maxHp);
  Append(AttributeName::Crit, Config->crit);
  Append(CritMult, Config->critMult);
  Append(AttributeName::Speed, Config->speed);
  Append(AttributeName::Accuracy, Config->accuracy);
  Append(AttributeName::Evasion, Config->evasion);
  Append(DamageReduce, Config->reduceDmg);
  Element = Config->element;
  Calculate();
}

List<Ref<Skill>> MonsterInfo::GetSkills(bool) {
  if (skills_) return *skills_;
  auto& skills = skills_.emplace();
  // The size before the add serves as the slot, so slots count 0, 1, 2 in the order of the config.
  for (auto& skill : Config->skills) skills.add(make<Skill>(skill->skill, skill->skillLv, skills.size()));
  return skills;
}

// The buff is looked up once and before `Refresh`, which needs it. Later refreshes read the
// owner's attributes anew but keep this buff.
SummonGodInfo::SummonGodInfo(const Ref<DAOGod>& god, const Ref<HeroInfo>& owner)
    : Owner(owner), God(god), specialBuff_(owner->FindSpecialBuff(SetEffectTriggerType::SUMMON_GOD)) {
  Refresh();
}

int SummonGodInfo::GetSpecialBuffAdditive(AttributeName attribute) const {
  return specialBuff_ ? specialBuff_->GetAttributeEffective(attribute) : 0;
}

void SummonGodInfo::Refresh() {
  ActorInfo::Refresh();
  ActorType = CharacterType::HERO;
  if (!God) return;
  Config = GameConfigMgr::Instance()->FindMonsterShapeById(God->configId);
  auto god = God->Config();
  // Levels count from 1 and the list from 0. On failure the god is left without the attributes
  // that are appended below.
  if (!Config || !god || !god->levels.hasIndex(God->level - 1))
    return logError(format("god {0} has no level {1} or no shape", God->configId, God->level));

  auto row = god->levels[God->level - 1];
  Job = HeroJobCategory(Config->equipType);
  WeaponAction(Config->equipType);
  Element = Config->element;

  float share = float(row->attrPer) / 10000;
  // Only a buff makes the god take a share of these. Without one it takes them whole.
  auto whole = [&](AttributeName attribute, AttributeName buff, int own) {
    // With a share of 2500, a buff of 2500 and an owner's value of 1000, the god gets (0.25 +
    // 0.25) * 1000 = 500 plus its own. Without a buff it gets 1000 plus its own.
    int owners = Owner->GetFinalAttrValue(attribute), raised = GetSpecialBuffAdditive(buff);
    if (raised >= 1) owners = truncate((share + float(raised) / 10000) * float(owners));
    Append(attribute, owners + own);
  };
  whole(AttributeName::Hp, INC_HP, row->maxHp);
  whole(AttributeName::Armor, INC_ARM, row->armor);
  whole(Atk, INC_ATK, row->attack);

  // These ignore the buff. A share of 0.25 of 410 is 102.5, cut to 102, and the god's own value is
  // added after the cut.
  auto shared = [&](AttributeName attribute, int own) {
    Append(attribute, own + truncate(share * float(Owner->GetFinalAttrValue(attribute))));
  };
  shared(AttributeName::Crit, row->crit);
  shared(CritMult, row->critMult);
  shared(AttributeName::Accuracy, row->accuracy);
  shared(AttributeName::Evasion, row->evasion);
  shared(DamageReduce, row->reduceDmg);
  // Comes from the god's row alone. The owner's speed plays no part.
  Append(AttributeName::Speed, row->speed);
  Calculate(HeroJobCategory::NONE);
}

List<Ref<Skill>> SummonGodInfo::GetSkills(bool) {
  if (skills_) return *skills_;
  if (!Config || Config->skills.empty()) return {};
  auto& skills = skills_.emplace();
  // The god's ids form the outer loop to keep their order. An id that the shape does not list is
  // dropped.
  for (int id : God->skills)
    for (auto& known : Config->skills)
      if (known->skill == id) skills.add(make<Skill>(known->skill, known->skillLv));
  return skills;
}

}  // namespace Kiv::Model::Domain
