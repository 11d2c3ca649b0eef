/*
 * Sums up attributes by kind and works out final values from them. The attribute table decides
 * which map an appended value goes to; Calculate then rebuilds foreignFinalAttrs from these maps,
 * and the getters read it as whole numbers. The order is therefore Refresh, Append, Calculate,
 * read: a FOREIGN value appended later doesn't show until the next Calculate. EquipmentInfo runs
 * this sequence for a single piece.
 */
#include "net/records/Attributes.h"

#include "config/GameConfigMgr.h"

namespace Kiv::Model::Domain {
namespace {

AttributeType kindOf(AttributeName attribute) {
  auto row = GameConfigMgr::Instance()->FindAttrName(int(attribute));
  // An attribute without a row gets the zero value of the enum instead of an error, unlike in
  // Append.
  return row ? row->type : AttributeType{};
}

}  // namespace

void AttributeBase::Append(AttributeName attribute, int value) {
  auto row = GameConfigMgr::Instance()->FindAttrName(int(attribute));
  if (!row) return logError(format("属性查找失败 {0} {1}", attribute, value));
  switch (row->type) {
    case AttributeType::PRIMARY:
      // Values add up: 30 and then 12 make 42, and a negative value lowers the sum.
      primaryAttrs.ensure(attribute) += value;
      break;
    case AttributeType::FOREIGN:
      foreignAttrs.ensure(attribute) += value;
      break;
    case AttributeType::FOREIGN_PERCENT:
      foreignPercentAttrs.ensure(attribute) += value;
      break;
    case AttributeType::DYNAMIC:
      // Goes straight into the final values, which Calculate clears, so it lasts only until the
      // next Calculate.
      foreignFinalAttrs.ensure(attribute) += float(value);
      break;
    case AttributeType::STATUS:
      // A status is either there or not: the value is ignored, and a second one changes nothing.
      if (!statusAttrs.contains(attribute)) statusAttrs.add(attribute);
      break;
    default:
      break;
  }
}

// Merges just the three raw sums. Cover values, talents, statuses, buffs and final values of the
// other stay behind.
void AttributeBase::Append(const AttributeBase& other) {
  for (auto& [attribute, value] : other.primaryAttrs) primaryAttrs.ensure(attribute) += value;
  for (auto& [attribute, value] : other.foreignAttrs) foreignAttrs.ensure(attribute) += value;
  for (auto& [attribute, value] : other.foreignPercentAttrs) foreignPercentAttrs.ensure(attribute) += value;
}

void AttributeBase::AppendCover(AttributeName attribute, int value) {
  AttributeType kind = kindOf(attribute);
  // Cover values are kept apart from foreignAttrs so that they can be read alone, as ReferCrit
  // does; only Calculate with a job adds them to the final value.
  if (kind == AttributeType::FOREIGN) foreignCoverAttrs.ensure(attribute) += float(value);
  if (kind == AttributeType::FOREIGN_PERCENT) logError("can not imp PRIMARY attr percent");
}

void AttributeBase::AppendSkillTalent(AttributeName attribute, int value) {
  if (kindOf(attribute) == AttributeType::FOREIGN) foreignSkillTalentAttrs.ensure(attribute) += value;
}

// Drops the whole sum, not one contribution: after 30 and 12 nothing is left. The final value
// keeps the old amount until the next Calculate.
void AttributeBase::Remove(AttributeName attribute) {
  AttributeType kind = kindOf(attribute);
  if (kind == AttributeType::PRIMARY) primaryAttrs.remove(attribute);
  if (kind == AttributeType::FOREIGN) foreignAttrs.remove(attribute);
  if (kind == AttributeType::FOREIGN_PERCENT) foreignPercentAttrs.remove(attribute);
}

void AttributeBase::Refresh() {
  foreignCoverAttrs.clear();
  foreignFinalAttrs.clear();
  primaryAttrs.clear();
  foreignAttrs.clear();
  foreignPercentAttrs.clear();
  foreignSkillTalentAttrs.clear();
  statusAttrs.clear();
  specialBuffs.clear();
}

// The plain sum: cover values, percentages and talents take no part, so equipment shows its own
// values only.
void AttributeBase::Calculate() {
  foreignFinalAttrs.clear();
  for (auto& [attribute, value] : foreignAttrs) foreignFinalAttrs.ensure(attribute) += float(value);
  followBoundAttributes();
}

// The order matters: cover and foreign values are in place before the percentages, and talents
// come after, so no percentage raises them. With cover 100, foreign 50 and talent 10, the
// percentages start from 150 and the 10 is added to their result. The job itself isn't read.
void AttributeBase::Calculate(HeroJobCategory) {
  foreignFinalAttrs.clear();
  for (auto& [attribute, value] : foreignCoverAttrs) foreignFinalAttrs.ensure(attribute) += value;
  for (auto& [attribute, value] : foreignAttrs) foreignFinalAttrs.ensure(attribute) += float(value);
  CaculateForeignPercent();
  for (auto& [attribute, value] : foreignSkillTalentAttrs)
    foreignFinalAttrs.ensure(attribute) += float(value);
  followBoundAttributes();
}

/// In the order of the table: one bound to another such attribute sees it only when that one comes first.
void AttributeBase::followBoundAttributes() {
  // Runs last because it reads finished values. It copies the whole-number value: bound to an
  // attribute at 40.7, it adds 40.
  for (auto& [id, row] : GameConfigMgr::Instance()->FindAttributes())
    if (row->type == AttributeType::DYNAMIC)
      foreignFinalAttrs.ensure(row->id) += float(GetFinalAttrValue(row->bind));
}

int AttributeBase::GetFinalAttrValue(AttributeName attribute) const {
  return truncate(foreignFinalAttrs.orElse(attribute, 0));
}

// Primary and percent attributes come from the raw sums and are current at once; the other two
// kinds are as old as the last Calculate.
int AttributeBase::GetAttrValue(AttributeName attribute) const {
  switch (kindOf(attribute)) {
    case AttributeType::PRIMARY:
      return primaryAttrs.orElse(attribute, 0);
    case AttributeType::FOREIGN_PERCENT:
      return foreignPercentAttrs.orElse(attribute, 0);
    case AttributeType::FOREIGN:
    case AttributeType::DYNAMIC:
      return GetFinalAttrValue(attribute);
    // A status also ends here and reads as 0 even when set; statusAttrs is where it shows.
    default:
      return 0;
  }
}

int AttributeBase::GetCoverAttrValue(AttributeName attribute) const {
  return truncate(foreignCoverAttrs.orElse(attribute, 0));
}

int AttributeBase::GetSkillTalentAttrsValue(AttributeName attribute) const {
  return foreignSkillTalentAttrs.orElse(attribute, 0);
}

bool AttributeInfo::IsShortAttack() const {
  return action_ == EquipWeaponType::SWORD || action_ == EquipWeaponType::DAGGER ||
         action_ == EquipWeaponType::SHIELD;
}

void AttributeInfo::Append(const Ref<DAOEquipment>& equipment) {
  if (!equipment) return;
  using enum AttributeName;
  // Without a table row, affixes and sockets below still count.
  if (auto row = equipment->Config()) {
    // Some columns feed an attribute of another name: str goes to Defence, intelligence to Damage.
    const std::pair<AttributeName, int> values[] = {
        {Defence, row->str},
        {Dexterity, row->dex},
        {Damage, row->intelligence},
        {Hp, row->maxHp},
        {Atk, row->attack},
        {Armor, row->armor},
        {Evasion, row->evasion},
        {CritMult, row->critMult},
        {Accuracy, row->accuracy},
        {Speed, row->speed},
        {Crit, row->crit},
        {DamageReduce, row->reduceDmg},
        {INC_HP, row->maxHpPercent},
        {INC_ARM, row->armorPercent},
        {INC_ATK, row->attackPercent},
        {INC_SPD, row->speedPercent},
    };
    // The enhancement is asked for even where the column is 0. An attack of 50 with an enhancement
    // of 8 is appended as 58.
    for (auto [attribute, value] : values)
      Append(attribute, value + equipment->GetAttrEnhanceAdd(equipment->enhanceLevel, attribute));
  }
  for (auto& affix : equipment->affixAttrs) Append(*affix);
  for (auto& socket : equipment->sockets) Append(socket);
}

void AttributeInfo::Append(const Ref<DAOEquipSlot>& socket) {
  auto item = socket ? GameConfigMgr::Instance()->FindItem(socket->item) : nullptr;
  // An empty socket, an unknown item and any other category add nothing.
  if (item && item->type == GlobalCategory::RUNE_ATTR) Append(item->attr, item->attrValue);
}

void AttributeInfo::appendPending() {
  // attrTemp keeps its entries and the sums aren't cleared here, so each Calculate adds them
  // again: a pending 10 counts as 20 after two calls unless Refresh comes between.
  for (auto& [attribute, value] : attrTemp) Append(attribute, value);
}

void AttributeInfo::Calculate() {
  appendPending();
  AttributeBase::Calculate();
}

void AttributeInfo::Calculate(HeroJobCategory job) {
  appendPending();
  AttributeBase::Calculate(job);
}

Ref<SpecialBuff> AttributeInfo::FindSpecialBuff(SetEffectTriggerType trigger) const {
  return specialBuffs.find([&](const Ref<SpecialBuff>& buff) {
    // The trigger is tested first, so only matching buffs cost a random draw. Each has its own
    // draw, so the same call can answer differently next time.
    return buff->Trigger == trigger && buff->Ratio >= randomFloat();
  });
}

// These three read the cover value alone, without what equipment or talents add.
int AttributeInfo::ReferCrit() const { return GetCoverAttrValue(AttributeName::Crit); }
int AttributeInfo::ReferCritMult() const { return GetCoverAttrValue(AttributeName::CritMult); }
int AttributeInfo::ReferReduceDmg() const { return GetCoverAttrValue(AttributeName::DamageReduce); }

void EquipmentInfo::Refresh(const Ref<DAOEquipment>& equipment) {
  equipment_ = equipment;
  Refresh();
}

void EquipmentInfo::Refresh() {
  AttributeInfo::Refresh();
  // Tested after the clearing, so that taking a piece away leaves no values of the old one.
  if (!equipment_) return;
  // The piece is held weakly; lock() keeps it alive while its values are read.
  Append(equipment_.lock());
  Calculate();
}

Ref<ConfigEquipment> EquipmentInfo::Config() const { return equipment_ ? equipment_->Config() : nullptr; }

// Without a row, or for a kind not listed, both arguments keep what the caller put in, so set them
// beforehand. A weapon gives Atk and Speed; a body piece sets the second to None.
void EquipmentInfo::GetEquipAttrVal(AttributeName& main, AttributeName& second) const {
  using enum AttributeName;
  struct Shown {
    GlobalCategory kind;
    AttributeName main, second;
  };
  static constexpr Shown shown[] = {
      {GlobalCategory::WEAPON, Atk, Speed},
      {GlobalCategory::HELMET, Hp, Armor},
      {GlobalCategory::BODY, Hp, None},
      {GlobalCategory::GLOVE, Atk, Crit},
      {GlobalCategory::FEET, Armor, Evasion}};
  auto row = Config();
  for (const Shown& each : shown)
    if (row && row->type == each.kind) {
      main = each.main;
      second = each.second;
    }
}

}  // namespace Kiv::Model::Domain
