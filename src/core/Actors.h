#pragma once
#include "config/Battles.h"
#include "config/Heroes.h"
#include "core/GameEnums.h"
#include "net/records/Attributes.h"
#include "net/records/Heroes.h"

namespace Kiv::Model::Domain {

/// A skill as heroes, monsters and gods hand it out.
struct Skill : Object {
  int SkillId = 0, SkillLevel = 0, Slot = 0, Cooldown = 0;

  Skill() = default;
  Skill(int id, int level, int slot = 0) : SkillId(id), SkillLevel(level), Slot(slot) {}

  // For scripts
  bool isNormalAttack() const { return SkillId < 1; }
};

}  // namespace Kiv::Model::Domain

namespace Kiv::Battle2 {

/// Whatever can stand on a battle field.
class ActorInfo : public AttributeInfo {
 public:
  ElementName Element{};
  List<StatusName> Status;  ///< each at most once
  int TeamPosition = 0;
  Ref<Skill> skill0 = make<Skill>();
  FightTargetType camp{};

  virtual std::string GetId() const = 0;
  virtual std::string GetName() const = 0;
  virtual BattleHeroOwnerType GetClan() const = 0;
  virtual List<Ref<Skill>> GetSkills(bool /*ignoreWeapon*/ = false) { return {}; }

  using AttributeInfo::Append;
  void Append(ElementName element) { Element = element; }
  void Append(StatusName status);
  using AttributeInfo::Remove;
  void Remove(StatusName status) { Status.remove(status); }

  static bool isHpAttr(AttributeName attribute) { return attribute == AttributeName::CurrentHp; }

  int CurrentHp() const { return GetFinalAttrValue(AttributeName::CurrentHp); }
  int Hp() const { return GetFinalAttrValue(AttributeName::Hp); }
  int Speed() const { return GetFinalAttrValue(AttributeName::Speed); }
  int Attack() const { return GetFinalAttrValue(AttributeName::Atk); }
  int Armor() const { return GetFinalAttrValue(AttributeName::Armor); }
  int Crit() const { return GetFinalAttrValue(AttributeName::Crit); }
  int Accuracy() const { return GetFinalAttrValue(AttributeName::Accuracy); }
  int Evasion() const { return GetFinalAttrValue(AttributeName::Evasion); }

  // For scripts
  static bool IsOrigianlAttribute(AttributeName attribute);
  int ReduceDmg() const { return GetFinalAttrValue(AttributeName::DamageReduce); }
  int AddDmg() const { return GetFinalAttrValue(AttributeName::DamageIncrease); }
  int CritDmgMult() const { return GetFinalAttrValue(AttributeName::CritMult); }
  /// Changes a value during a fight. None falls below 0, and the current health stays below the full one.
  void AppendFinalAttribute(AttributeName attribute, int value);
  /// Of a current value the attribute that it began with; None for all others.
  static AttributeName GetOriginalAttribute(AttributeName current);
};

}  // namespace Kiv::Battle2

namespace Kiv::Model::Domain {

using Battle2::ActorInfo;

/// A hero with everything that makes him strong: level, equipment, sets and learned upgrades.
class HeroInfo : public ActorInfo {
 public:
  HeroInfo() = default;
  explicit HeroInfo(const Ref<DAOHero>& hero) { Refresh(hero); }

  void Refresh() override;
  void Refresh(const Ref<DAOHero>& hero);

  Ref<DAOHero> Hero() const { return hero_; }
  int Level() const { return hero_->level; }
  std::string GetId() const override { return hero_->id; }
  std::string GetName() const override { return hero_->name; }
  BattleHeroOwnerType GetClan() const override { return BattleHeroOwnerType::PLAYER; }

  Ref<DAOEquipment> FindEquipment(EquipSlotEnum slot) const;
  Ref<ConfigHeroLevel> LevelData() const;
  void RefreshEquipGroups();
  void CaculateForeignPercent() override;

  /// Those that he can use, from the highest slot down.
  List<Ref<Skill>> GetSkills(bool ignoreWeapon = false) override;
  /// 1 when the first stands behind the second, else -1.
  static int SortBySkillSlot(const Ref<Skill>& s1, const Ref<Skill>& s2) {
    return s1->Slot < s2->Slot ? 1 : -1;
  }

  // For scripts
  void SetSkills(List<Ref<Skill>> skills) { skills_ = std::move(skills); }
  /// By slot, none where nothing is worn.
  const List<Ref<EquipmentInfo>>& Equipments() const { return equips_; }
  /// The set bonuses that the hero has reached, each once.
  const List<Ref<ConfigEquipGroupProtpertie>>& EquipGroupProperties() const { return equipProperties; }

 private:
  void appendLevel();
  void appendEquipment();
  void appendSetBonuses();
  void appendTalents();

  Ref<DAOHero> hero_;
  List<Ref<EquipmentInfo>> equips_;
  List<Ref<ConfigEquipGroupProtpertie>> equipProperties;
  Opt<List<Ref<Skill>>> skills_;
};

class MonsterInfo : public ActorInfo {
 public:
  Ref<ConfigMonsterShape> Config;

  MonsterInfo() = default;
  MonsterInfo(const Ref<ConfigMonsterShape>& shape, std::string id) : Config(shape), id_(std::move(id)) {
    Refresh();
  }

  void Refresh() override;
  std::string GetId() const override { return id_; }
  std::string GetName() const override { return Config->name; }
  BattleHeroOwnerType GetClan() const override { return BattleHeroOwnerType::NPC; }
  List<Ref<Skill>> GetSkills(bool ignoreWeapon = false) override;

 private:
  std::string id_;
  Opt<List<Ref<Skill>>> skills_;
};

/// A god that a hero summons. It fights under the hero's id, with a share of the hero's attributes.
class SummonGodInfo : public ActorInfo {
 public:
  Ref<HeroInfo> Owner;
  Ref<DAOGod> God;
  Ref<ConfigMonsterShape> Config;

  SummonGodInfo() = default;
  SummonGodInfo(const Ref<DAOGod>& god, const Ref<HeroInfo>& owner);

  void Refresh() override;
  std::string GetId() const override { return Owner->GetId(); }
  std::string GetName() const override { return Config ? Config->name : std::string(); }
  BattleHeroOwnerType GetClan() const override { return BattleHeroOwnerType::PLAYER; }
  int GetSpecialBuffAdditive(AttributeName attribute) const;
  /// In the order of the god's own list.
  List<Ref<Skill>> GetSkills(bool ignoreWeapon = false) override;

 private:
  Ref<SpecialBuff> specialBuff_;
  Opt<List<Ref<Skill>>> skills_;
};

}  // namespace Kiv::Model::Domain
