#pragma once
#include "config/Heroes.h"
#include "config/Skills.h"
#include "net/records/Items.h"

// The player's fighters.

namespace Kiv::Model::Dao {

struct DAOSkill : Object {
  int id = 0, level = 1;
  bool canUse = false;
  int equipPos = 0;
  List<int> enhanceLevelList;

  /// The skill's row for level 1, which holds its name, icon and description.
  Ref<ConfSkillLevel> config();

 private:
  Ref<ConfSkillLevel> config_;
};

/// How well a hero knows a weapon; `id` is the weapon's HeroJobCategory.
struct DAOWeaponProficiency : Object {
  int id = 0, occExps = 0, occLevel = 0;

  DAOWeaponProficiency() = default;
  DAOWeaponProficiency(int id, int occExps, int occLevel) : id(id), occExps(occExps), occLevel(occLevel) {}
};

struct DAOHero : Object, IListRow {
  std::string id, accountId, name;
  HeroJobCategory mainWeapon{}, jobCategory{};
  HeroJob job{};
  int level = 0, exp = 0, totalExp = 0;
  CharacterGender gender{};
  int str = 0, dex = 0, intelligence = 0;
  int face = 0, skin = 0, hair = 0, hairColor = 0, eye = 0, eyeColor = 0;
  // Worn pieces by their position, none in an empty slot. The models find them by the ids.
  List<Ref<DAOEquipment>> equipments, fashions;
  List<std::string> equipmentIds, clothesIds;
  List<Ref<DAOSkill>> unlockSkills, skills;
  Opt<List<Ref<DAOWeaponProficiency>>> weaponProficiencies;  // absent: no requirement of them holds
  List<Ref<DAOSkill>> pvpAttackSkills, pvpGuardSkills;
  std::string Mark = "src";
  bool bIsHero = true;  // false for an NPC hero

  Value RowKey() const override { return id; }
  /// For a weapon that he never held, a new record of level 0.
  Ref<DAOWeaponProficiency> GetWeaponProficiency(int category) const;
  /// How many worn pieces belong to the same set as this piece.
  int GetEquipCountByEquipGroup(int equipConfigId) const;
  /// The name of the weapon category.
  std::string GetTag() const;

  /// A copy with pieces and proficiencies of its own, for previews. Skills are shared.
  Ref<DAOHero> Copy() const;
  void CopyTo(DAOHero& hero) const;
  /// Takes everything over as it is.
  void CopyFrom(const DAOHero& hero) { *this = hero; }
  /// For a hero who leaves. There is nothing to release.
  virtual void Dispose() {}
};

struct DAONPC : DAOHero {
  int npcId = 0;

  DAONPC() { bIsHero = false; }
  Ref<ConfigNPCInfo> npcInfo() const;
  Ref<DAONPC> Copy() const;
  void CopyTo(DAONPC& npc) const;
  void CopyFrom(const DAONPC& npc) { *this = npc; }
};

}  // namespace Kiv::Model::Dao

enum class GodState : int {
  Unlocked = 1,
  UnlockableByFree = 2,
  LockedByTempleLevel = 3,
  UnlockableByGem = 4
};

/// A summoned god.
struct DAOGod : engine::Object {
  int id = 0;
  int64_t time = 0;  // end of the cooldown; 0: none
  int index = 0, configId = 0, level = 0, exp = 0, subCD = 0, unlockType = 0;
  engine::List<int> skills;
  GodState state{};

  void Update(const DAOGod& newValue);
  engine::Ref<Kiv::Config::ConfigGod> Config() const;
  engine::Ref<Kiv::Config::ConfigGodLevel> CurrentConfigLevel() const;
  int GetAttrValue(Kiv::Game::Enum::AttributeName type) const;

  // For scripts
  engine::Ref<Kiv::Config::ConfigGodMain> ConfigMain() const;
  bool isCd() const;
};
