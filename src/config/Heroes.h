#pragma once
#include "config/Enums.h"
#include "framework/IListRow.h"

// Heroes: attributes, levels, jobs, talents; gods and NPC heroes.

namespace Kiv::Config {

/// How an attribute is computed and shown.
struct ConfigAttrName : Object {
  AttributeName id{};
  AttributeType type{};
  std::string name;  // shown unchanged
  std::string desc;
  NUMBER_TYPES forceValue{};
  std::string fullName;  // language key, as nickName
  std::string nickName;
  int rank = 0;          // above 0: listed on hero views; also its picture number
  int icon = 0;          // picture number, from 1
  AttributeName bind{};  // a DYNAMIC attribute takes the final value of this one
};

struct ConfAttribute : Object {
  int id = 0, type = 0, min = 0, max = 0;
  AttrValueType valueType{};
  AttrDisplayType display{};
  std::string icon, fullName, shortName;
};

struct ConfigAttrRelationValue : Object {
  AttributeName secondaryAttr{};
  float secondaryAttrValue = 0, basicAttribute = 0;
};

struct ConfigAttrRelation : Object {
  AttributeName primaryAttr{};
  List<Ref<ConfigAttrRelationValue>> secondAttrs;
};

/// Primary and secondary attributes of a job category.
struct ConfigJobAttrRelation : Object {
  int id = 0;
  HeroJobCategory job{};
  List<Ref<ConfigAttrRelation>> relations;
};

struct ConfParam : Object {
  int scope = 0;
  float value = 0;
};

struct ConfParams : Object {
  int id = 0;
  List<Ref<ConfParam>> Params;
};

/// A hero's base attributes at one level.
struct ConfigHeroLevel : Object {
  int heroLvl = 0;
  int exp = 0;  // completes the level below this one
  int str = 0, dex = 0, intelligence = 0, maxHp = 0, armor = 0, reduceDmg = 0, attack = 0, accuracy = 0;
  int speed = 0, evasion = 0, crit = 0, critMult = 0;
};

/// Levels of a job category: entry 0 is level 1.
struct ConfigHeroJob : Object {
  HeroJobCategory id{};
  List<Ref<ConfigHeroLevel>> levels;
};

/// How a hero of a job starts.
struct ConfigJobInit : Object {
  HeroJobCategory cat{};
  HeroJob job{};
  int unlock = 0;  // game condition for choosing the job at hero creation
  std::string ai;  // behaviour tree of automatic play
  int jobHp = 0;   // ratings, shown as pips
  int jobAtk = 0, jobArm = 0, jobSpd = 0, defaultWeaponId = 0, defaultBodyId = 0, defaultHelmetId = 0;
  int defaultGloveId = 0, defaultShoeId = 0;

  int GetConfigEquipmentId(EquipSlotEnum slot) const;
};

struct ConfigJobSkill : Object {
  int skillId = 0, expReq = 0;
};

struct ConfigJobSkills : Object {
  EquipWeaponType weapon{};
  List<Ref<ConfigJobSkill>> skills;
};

struct ConfigOccupationTreeJob : Object {
  int open = 0;
  HeroJob occupation{};
};

/// Jobs of a category, in display order; heroes start with the first.
struct ConfigOccupationTree : Object {
  HeroJobCategory id{};
  int categoryUnlock = 0;
  List<Ref<ConfigOccupationTreeJob>> jobs;
};

/// What a hero with this main weapon needs to take a job.
struct ConfigOccupationSwitch : Object {
  HeroJobCategory weaponID{};
  HeroJob occupationID{};
  OccupationUnlockType unlockType{};
  std::string unlockVal1;  // numbers separated by commas, unlockVal2 too
  std::string unlockVal2;

  List<int> iUnlockVal1() const;
  List<int> iUnlockVal2() const;
};

/// A skill, and the weapon proficiency that unlocks it.
struct ConfigAbilityItem : Object {
  std::string weaponId;  // job categories separated by commas
  std::string occLevel;  // the level needed in each
  int abilityVal1 = 0;   // skill id

  List<int> iWeaponId() const;
  List<int> iOccLevel() const;
};

struct ConfigAbilityType : Object {
  AbilitySkillType type{};
  List<Ref<ConfigAbilityItem>> items;
};

/// Abilities of a job, by kind.
struct ConfigAbilityUnlock : Object {
  HeroJob id{};
  List<Ref<ConfigAbilityType>> types;
};

}  // namespace Kiv::Config

struct ConfigOccAttr : engine::Object {
  Kiv::AttributeName occAttr{};
  int val = 0;
};

struct ConfigOccLevel : engine::Object {
  int occLvl = 0, exp = 0;
  engine::List<engine::Ref<ConfigOccAttr>> attrs;
};

/// Proficiency levels: entry 0 is level 1.
struct ConfigOccJob : engine::Object {
  int id = 0;
  engine::List<engine::Ref<ConfigOccLevel>> levels;
};

struct ConfigTalentTreeItem : engine::Object {
  int index = 0;  // place in the tree
  TalentTreeShowType showType{};
  int attr = 0;  // a skill or an attribute, by showType
  int attrVal = 0;
  int unlockType = 0;  // 0: by hero level; else by the proficiency in this job category
  int unlockValue = 0, unlockSkill = 0;
};

struct ConfigTalentTreeType : engine::Object {
  int type = 0;
  std::string describe, treeIcon, name;
  engine::List<engine::Ref<ConfigTalentTreeItem>> talentTreeItems;
};

struct ConfigTalentTree : engine::Object {
  int id = 0;
  engine::List<engine::Ref<ConfigTalentTreeType>> types;
};

struct ConfigJobUnlock : engine::Object {
  Kiv::HeroJobCategory category{};
  int unlock = 0;
};

/// A look offered at hero creation.
struct ConfigCreateHeroRandomShape : engine::Object {
  int ID = 0, Sex = 0, Face = 0, FaceColour = 0, Hair = 0, HairColour = 0, Eyes = 0, EyesColour = 0;
};

struct ConfigCreateHeroRandomName : engine::Object {
  int id = 0, sex = 0;
  std::string name;
};

namespace Kiv::Config {

struct ConfigGodLevel : Object {
  int maxHp = 0, attack = 0, armor = 0, accuracy = 0, speed = 0, evasion = 0, crit = 0, critMult = 0;
  int leech = 0, reduceDmg = 0, exp = 0, minCDTime = 0;
  int attrPer = 0;  // share of the summoner's attributes, in ten-thousandths
};

/// Levels of a summoned god: entry 0 is level 1.
struct ConfigGod : Object {
  int id = 0;
  List<Ref<ConfigGodLevel>> levels;
};

struct ConfigGodSkillUnlock : Object {
  int skill = 0;
  GodSkillUnlockType skillUnlockType{};
  int param = 0;
  std::string skillDescKey;

  /// In the language of the player.
  std::string skillDesc() const;
};

struct ConfigGodMain : Object {
  int id = 0;
  std::string nameKey;
  GodType type{};
  std::string elementsDescKey, detailDescKey;
  int cdTime = 0, buildingLevel1 = 0, buildingLevel2 = 0, unlockGem = 0;
  List<Ref<ConfigGodSkillUnlock>> skills;

  /// In the language of the player.
  std::string name() const;
  std::string elementsDesc() const;
  std::string detailDesc() const;
};

/// An NPC hero.
struct ConfigNPCInfo : Object, IListRow {
  int NPCId = 0, weaponId = 0, jobId = 0;
  std::string name;  // name and desc are shown unchanged
  std::string desc;
  int priority = 0;       // of the locked ones only those with the lowest are offered
  int npcFace = 0;        // picture "Face/f_face_{0}_0"
  List<int> skillId;      // shown from the second on
  int defaultWeapon = 0;  // equipment with which a locked one is shown
  List<int> accessType;   // ways to obtain it, NPCAccessType values; the next two lists belong to them
  List<int> gameConditionId;
  List<int> jumpId;
  int unlockConditionId = 0;
  std::string prefabName;  // model, folder of its timelines, and its key in BtTalk
  List<std::string> prefabHangPointName;
  float exhibitionScale = 0;
  CharacterGender gender{};
  EquipWeaponType weaponType{};

  Value RowKey() const override { return NPCId; }
};

}  // namespace Kiv::Config
