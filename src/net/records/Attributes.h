#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"
#include "net/records/Items.h"

namespace Kiv::Game::Enum {

/// The moment of a fight in which a special buff may act.
enum class SetEffectTriggerType : int {
  NORMAL_ATTR = 0,
  ATTACK = 1,
  HIT = 2,
  HURT = 3,
  TREAT = 4,
  SKILL_HIT = 5,
  SPECIAL_SKILL_HIT = 6,
  SUMMON_GOD = 7,
  ROUND_START = 8,
  SPECIAL_SKILL_ATTACKER = 9,
  SPECIAL_SKILL_HITTER = 10,
  HIT_CRIT = 11,
  ROUND_END_NEW = 1008,
};

}  // namespace Kiv::Game::Enum

namespace Kiv::Model::Domain {

/// A bonus that comes by chance. What it does to attributes is up to content that does not exist yet.
struct SpecialBuff : Object {
  int EffectId = 0;
  float Ratio = 0;  ///< the chance, up to 1
  List<int> Values;
  SetEffectTriggerType Trigger{};

  int GetAttributeEffective(AttributeName) const { return 0; }
};

/// Collects what adds to the attributes of a fighter or a piece of equipment, and computes their final
/// values. The table of attribute names decides how each attribute is kept. Percents are ten-thousandths.
class AttributeBase : public Object {
 public:
  void Append(AttributeName attribute, int value);
  /// Takes over what another store adds: not its base values, talents, states or results.
  void Append(const AttributeBase& other);
  /// Adds to the base value that a level gives. Percents raise nothing else.
  void AppendCover(AttributeName attribute, int value);
  void AppendSkillTalent(AttributeName attribute, int value);
  void Remove(AttributeName attribute);

  /// Starts from nothing; owners add all they know and calculate.
  virtual void Refresh();
  /// For what has no levels: monsters and equipment.
  virtual void Calculate();
  /// For heroes and gods. The job changes nothing yet.
  virtual void Calculate(HeroJobCategory job);
  virtual void CaculateForeignPercent() {}

  // All answers are whole numbers, cut towards 0; what is not there reads as 0.
  int GetFinalAttrValue(AttributeName attribute) const;
  void SetFinalAttrValue(AttributeName attribute, int value) {
    foreignFinalAttrs.set(attribute, float(value));
  }
  /// The value that counts for this kind of attribute. States have none: see `IsExistStatus`.
  int GetAttrValue(AttributeName attribute) const;
  int GetCoverAttrValue(AttributeName attribute) const;
  int GetSkillTalentAttrsValue(AttributeName attribute) const;

  // For scripts
  bool IsExistStatus(AttributeName attribute) const { return statusAttrs.contains(attribute); }

 protected:
  Map<AttributeName, float> foreignCoverAttrs, foreignFinalAttrs;
  Map<AttributeName, int> primaryAttrs, foreignAttrs, foreignPercentAttrs, foreignSkillTalentAttrs;
  List<AttributeName> statusAttrs;
  List<Ref<SpecialBuff>> specialBuffs;

 private:
  void followBoundAttributes();
};

/// What fighters and equipment share: the weapon, and what equipment adds.
class AttributeInfo : public AttributeBase {
 public:
  CharacterType ActorType = CharacterType::OTHER;
  HeroJobCategory Job{};

  virtual EquipWeaponType WeaponAction() const { return action_; }
  virtual void WeaponAction(EquipWeaponType action) { action_ = action; }

  using AttributeBase::Append;
  void Append(const Ref<DAOEquipment>& equipment);
  void Append(const EquipmentAttr& affix) { Append(affix.id, affix.value); }
  void Append(const Ref<DAOEquipSlot>& socket);

  void Calculate() override;
  void Calculate(HeroJobCategory job) override;

  /// The first buff for this moment that fortune grants, or none.
  Ref<SpecialBuff> FindSpecialBuff(SetEffectTriggerType trigger) const;

  // For scripts
  /// Added anew by every calculation, also after a refresh.
  void AppendTemp(AttributeName attribute, int value) { attrTemp.ensure(attribute) += value; }
  virtual int ReferCrit() const;
  virtual int ReferCritMult() const;
  virtual int ReferReduceDmg() const;
  bool IsShortAttack() const;

 private:
  void appendPending();

  EquipWeaponType action_{};
  Map<AttributeName, int> attrTemp;
};

/// The attributes of one piece. The piece keeps it and brings it up to date; see `DAOEquipment::Info`.
class EquipmentInfo : public AttributeInfo {
 public:
  EquipmentInfo() = default;
  explicit EquipmentInfo(const Ref<DAOEquipment>& equipment) { Refresh(equipment); }

  void Refresh() override;
  void Refresh(const Ref<DAOEquipment>& equipment);

  Ref<DAOEquipment> Equipment() const { return equipment_; }
  Ref<ConfigEquipment> Config() const;

  // For scripts
  /// The two attributes to show for this kind of piece. Other kinds leave them as they are.
  void GetEquipAttrVal(AttributeName& main, AttributeName& second) const;

 private:
  Weak<DAOEquipment> equipment_;
};

}  // namespace Kiv::Model::Domain
