/*
 * Registers the row types for attributes, hero levels, jobs, talents, gods and NPCs, and
 * implements their derived values and lookups. Rows keep raw data, such as language keys and
 * number lists written as text; small methods translate or parse it on request. The lookups read
 * the tables by key, by a field of the row or by position in a list, and several go through
 * another lookup first, as from category to job to starting values. A missing row ends such a
 * chain early with null, an unset Opt or an empty result, depending on the return type.
 */
#include "config/Heroes.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "config/Values.h"
#include "engine/core/class_tables.h"
#include "framework/Languages.h"

// The names in these lists tie the members to the data and to scripts. A pair such as (nameKey,
// "name") registers the key member under the shorter name, which leaves name() free for the
// translated text.
ENGINE_CLASS(Kiv::Config::ConfigAttrName, (),
             (id, type, name, desc, forceValue, fullName, nickName, rank, icon, bind))
ENGINE_CLASS(Kiv::Config::ConfAttribute, (),
             (id, type, min, max, valueType, display, icon, fullName, shortName))
ENGINE_CLASS(Kiv::Config::ConfigAttrRelationValue, (), (secondaryAttr, secondaryAttrValue, basicAttribute))
ENGINE_CLASS(Kiv::Config::ConfigAttrRelation, (), (primaryAttr, secondAttrs))
ENGINE_CLASS(Kiv::Config::ConfigJobAttrRelation, (), (id, job, relations))
ENGINE_CLASS(Kiv::Config::ConfParam, (), (scope, value))
ENGINE_CLASS(Kiv::Config::ConfParams, (), (id, Params))
ENGINE_CLASS(Kiv::Config::ConfigHeroLevel, (),
             (heroLvl, exp, str, dex, intelligence, maxHp, armor, reduceDmg, attack, accuracy, speed, evasion,
              crit, critMult))
ENGINE_CLASS(Kiv::Config::ConfigHeroJob, (), (id, levels))
ENGINE_CLASS(Kiv::Config::ConfigJobInit, (),
             (cat, job, unlock, ai, jobHp, jobAtk, jobArm, jobSpd, defaultWeaponId, defaultBodyId,
              defaultHelmetId, defaultGloveId, defaultShoeId))
ENGINE_CLASS(Kiv::Config::ConfigJobSkill, (), (skillId, expReq))
ENGINE_CLASS(Kiv::Config::ConfigJobSkills, (), (weapon, skills))
ENGINE_CLASS(Kiv::Config::ConfigOccupationTreeJob, (), (open, occupation))
ENGINE_CLASS(Kiv::Config::ConfigOccupationTree, (), (id, categoryUnlock, jobs))
ENGINE_CLASS(Kiv::Config::ConfigOccupationSwitch, (),
             (weaponID, occupationID, unlockType, unlockVal1, unlockVal2))
ENGINE_CLASS(Kiv::Config::ConfigAbilityItem, (), (weaponId, occLevel, abilityVal1))
ENGINE_CLASS(Kiv::Config::ConfigAbilityType, (), (type, items))
ENGINE_CLASS(Kiv::Config::ConfigAbilityUnlock, (), (id, types))
ENGINE_CLASS(ConfigOccAttr, (), (occAttr, val))
ENGINE_CLASS(ConfigOccLevel, (), (occLvl, exp, attrs))
ENGINE_CLASS(ConfigOccJob, (), (id, levels))
ENGINE_CLASS(ConfigTalentTreeItem, (), (index, showType, attr, attrVal, unlockType, unlockValue, unlockSkill))
ENGINE_CLASS(ConfigTalentTreeType, (), (type, describe, treeIcon, name, talentTreeItems))
ENGINE_CLASS(ConfigTalentTree, (), (id, types))
ENGINE_CLASS(ConfigJobUnlock, (), (category, unlock))
ENGINE_CLASS(ConfigCreateHeroRandomShape, (), (ID, Sex, Face, FaceColour, Hair, HairColour, Eyes, EyesColour))
ENGINE_CLASS(ConfigCreateHeroRandomName, (), (id, sex, name))
ENGINE_CLASS(Kiv::Config::ConfigGodLevel, (),
             (maxHp, attack, armor, accuracy, speed, evasion, crit, critMult, leech, reduceDmg, exp,
              minCDTime, attrPer))
ENGINE_CLASS(Kiv::Config::ConfigGod, (), (id, levels))
ENGINE_CLASS(Kiv::Config::ConfigGodSkillUnlock, (),
             (skill, skillUnlockType, param, (skillDescKey, "skillDesc")))
ENGINE_CLASS(Kiv::Config::ConfigGodMain, (),
             (id, (nameKey, "name"), type, (elementsDescKey, "elementsDesc"), (detailDescKey, "detailDesc"),
              cdTime, buildingLevel1, buildingLevel2, unlockGem, skills))
ENGINE_CLASS(
    Kiv::Config::ConfigNPCInfo, (),
    (NPCId, weaponId, jobId, name, desc, priority, npcFace, skillId, defaultWeapon, accessType,
     gameConditionId, jumpId, unlockConditionId, prefabName, prefabHangPointName, exhibitionScale, gender,
     weaponType))

// Scripts read these texts in the language of the player, as the game does, and write their keys.
ENGINE_PROPERTIES(Kiv::Config::ConfigGodMain,
                  ((name, nameKey), (elementsDesc, elementsDescKey), (detailDesc, detailDescKey)))
ENGINE_PROPERTIES(Kiv::Config::ConfigGodSkillUnlock, ((skillDesc, skillDescKey)))

// Scripts read what is derived from a row as they read its members.
ENGINE_PROPERTIES(Kiv::Config::ConfigOccupationSwitch, ((iUnlockVal1), (iUnlockVal2)))
ENGINE_PROPERTIES(Kiv::Config::ConfigAbilityItem, ((iWeaponId), (iOccLevel)))

namespace Kiv::Config {

// Maps a slot to the matching default item of the job, which spares callers from knowing the five
// fields.
int ConfigJobInit::GetConfigEquipmentId(EquipSlotEnum slot) const {
  switch (slot) {
    case EquipSlotEnum::WEAPON:
      return defaultWeaponId;
    case EquipSlotEnum::HEAD:
      return defaultHelmetId;
    case EquipSlotEnum::BODY:
      return defaultBodyId;
    case EquipSlotEnum::HAND:
      return defaultGloveId;
    case EquipSlotEnum::FEET:
      return defaultShoeId;
    default:
      // Slots without a default item in this table give 0, so callers should treat 0 as no
      // equipment before looking the id up.
      return 0;
  }
}

// Parsed anew from the text on each call, as in the three methods below. A changed string shows at
// the next call, but code that runs often should keep the list.
List<int> ConfigOccupationSwitch::iUnlockVal1() const { return ConfigValueParser::IntArrayParse(unlockVal1); }
List<int> ConfigOccupationSwitch::iUnlockVal2() const { return ConfigValueParser::IntArrayParse(unlockVal2); }
List<int> ConfigAbilityItem::iWeaponId() const { return ConfigValueParser::IntArrayParse(weaponId); }
List<int> ConfigAbilityItem::iOccLevel() const { return ConfigValueParser::IntArrayParse(occLevel); }

// This and the next three methods translate the stored key when called, so the rows themselves
// hold no translated text.
std::string ConfigGodMain::name() const { return ToLang(nameKey); }
std::string ConfigGodMain::elementsDesc() const { return ToLang(elementsDescKey); }
std::string ConfigGodMain::detailDesc() const { return ToLang(detailDescKey); }
std::string ConfigGodSkillUnlock::skillDesc() const { return ToLang(skillDescKey); }

Ref<ConfigAttrName> GameConfigMgr::FindAttrName(int attr) const {
  return tables().ConfigAttrNames.find(attr);
}

// Despite the likeness of the names, this returns the ConfigAttrNames table, while
// FindAllAttributes returns the rows of ConfAttrs. The two have different row types.
const Map<int, Ref<ConfigAttrName>>& GameConfigMgr::FindAttributes() const {
  return tables().ConfigAttrNames;
}

// An unknown attribute gives an empty string, so the result can be shown without a check for null.
std::string GameConfigMgr::FindAttributeFullName(int attr) const {
  Ref<ConfigAttrName> row = FindAttrName(attr);
  return row ? ToLang(row->fullName) : "";
}

std::string GameConfigMgr::FindAttributeNickName(int attr) const {
  Ref<ConfigAttrName> row = FindAttrName(attr);
  return row ? ToLang(row->nickName) : "";
}

int GameConfigMgr::FindAttrValueType(int) const { return 0; }

Ref<ConfAttribute> GameConfigMgr::FindAttribute(int attr) const { return tables().ConfAttrs.find(attr); }

// Collects the rows into a list and drops the keys; use the id in the row to tell them apart.
List<Ref<ConfAttribute>> GameConfigMgr::FindAllAttributes() const { return tables().ConfAttrs.values(); }

// Reads attributeRelations, an index of the manager by job category and attribute, not the
// AttrRelations list itself. The index must be filled before this is called.
Opt<Map<AttributeName, Ref<ConfigAttrRelation>>> GameConfigMgr::FindAttrRelation(HeroJobCategory job) const {
  return copyAt(attributeRelations, job);
}

// Unset means that no row has this id; a row without parameters gives an empty list instead.
Opt<List<Ref<ConfParam>>> GameConfigMgr::FindParams(int id) const {
  Ref<ConfParams> row = tables().ConfParams.find(id);
  if (!row) return {};
  return row->Params;
}

// Levels count from 1 and are found by position, so level 5 reads entry 4 and heroLvl isn't
// compared. The list must therefore hold the levels in order and without gaps. An unknown category
// gives null.
Ref<ConfigHeroLevel> GameConfigMgr::FindHeroLevel(int category, int level) const {
  Ref<ConfigHeroJob> row = tables().HeroLevels.find(category);
  return row ? at(row->levels, level - 1) : nullptr;
}

// Finds the level reached with a total of exp. With thresholds 0, 100 and 250, an exp of 120 gives
// the second row, 250 the third, and 900 also the third, as nothing follows it. An exp below the
// first threshold gives null. Thresholds must rise along the list, because each row is compared
// only with its direct successor.
Ref<ConfigHeroLevel> GameConfigMgr::FindHeroLevelByExp(int category, int exp) const {
  Ref<ConfigHeroJob> row = tables().HeroLevels.find(category);
  if (!row) return nullptr;
  // Empty entries are dropped first, since the loop reads exp from each level and takes a null
  // successor as the end of the list. A gap left in place would look like the top level.
  auto levels = row->levels.where([](auto& level) { return bool(level); });
  for (int i = 0; i < levels.size(); ++i) {
    Ref<ConfigHeroLevel> next = at(levels, i + 1);
    // The lower bound counts and the upper one doesn't, so an exp equal to a threshold belongs to
    // the higher level. Where two neighbours share a threshold, the later one wins.
    if (levels[i]->exp <= exp && (!next || exp < next->exp)) return levels[i];
  }
  return nullptr;
}

// Goes from the category to its occupation tree, takes the first job there and hands it to the
// overload for a single job. Reordering the jobs of a tree thus changes the starting values of the
// category. A missing tree, an empty job list or an unknown job gives null.
Ref<ConfigJobInit> GameConfigMgr::FindHeroJobInit(HeroJobCategory category) const {
  Ref<ConfigOccupationTree> tree = first<&GameConfigNew::OccupationTree, &ConfigOccupationTree::id>(category);
  Ref<ConfigOccupationTreeJob> job = tree ? at(tree->jobs, 0) : nullptr;
  return job ? FindHeroJobInit(job->occupation) : nullptr;
}

Ref<ConfigJobInit> GameConfigMgr::FindHeroJobInit(HeroJob job) const {
  return first<&GameConfigNew::HeroJobs, &ConfigJobInit::job>(job);
}

// Returns all rows of this sex, so that the caller can choose among them; the list may be empty.
List<Ref<ConfigCreateHeroRandomShape>> GameConfigMgr::FindConfigCreateHeroRandomShapeOfSex(int sex) const {
  return all<&GameConfigNew::CreateHeroRandomShapes, &ConfigCreateHeroRandomShape::Sex>(sex);
}

List<Ref<ConfigCreateHeroRandomName>> GameConfigMgr::FindCreateHeroRandomNamesOfSex(int sex) const {
  return all<&GameConfigNew::CreateHeroRandomName, &ConfigCreateHeroRandomName::sex>(sex);
}

Ref<ConfigCreateHeroRandomName> GameConfigMgr::FindCreateHeroRandomNameOfId(int id) const {
  return first<&GameConfigNew::CreateHeroRandomName, &ConfigCreateHeroRandomName::id>(id);
}

// Both fields must match in the same row. The plain numbers are cast to the enums of the row
// because the comparison is by type, and the casts don't check that the value is a named one.
Ref<ConfigOccupationSwitch> GameConfigMgr::FindOccuSwitch(int mainWeapon, int job) const {
  return first<&GameConfigNew::OccupationSwitch, &ConfigOccupationSwitch::weaponID,
               &ConfigOccupationSwitch::occupationID>(HeroJobCategory(mainWeapon), HeroJob(job));
}

// Stops at the first row of the job, even if further rows carry the same id.
Ref<ConfigAbilityUnlock> GameConfigMgr::FindOccupation(int job) const {
  return first<&GameConfigNew::AbilityUnlock, &ConfigAbilityUnlock::id>(HeroJob(job));
}

// Goes through all rows of the job, so a type that stands only in the second row is still found.
// The first group of that type is returned, and null if there is none.
Ref<ConfigAbilityType> GameConfigMgr::FindOccupationType(int job, int type) const {
  for (const Ref<ConfigAbilityUnlock>& row :
       all<&GameConfigNew::AbilityUnlock, &ConfigAbilityUnlock::id>(HeroJob(job)))
    for (const Ref<ConfigAbilityType>& group : present(row->types))
      if (int(group->type) == type) return group;
  return nullptr;
}

// Joins the items of each group of this type, but within the first row of the job only, as
// FindOccupation returns just that one. If the row has two groups of type 2 with three and four
// items, the result holds seven, in the order of the table. An unknown job or type gives an empty
// list.
List<Ref<ConfigAbilityItem>> GameConfigMgr::FindConfigTalentTreeItemOfJobIdAndType(int job, int type) const {
  List<Ref<ConfigAbilityItem>> items;
  Ref<ConfigAbilityUnlock> row = FindOccupation(job);
  if (!row) return items;
  for (const Ref<ConfigAbilityType>& group : present(row->types))
    if (int(group->type) == type) items.addAll(group->items);
  return items;
}

// Uses the map key, unlike FindOccupation, which compares the id in the row and reads a different
// table.
Ref<ConfigOccJob> GameConfigMgr::FindOccJob(int id) const { return tables().OccJob.find(id); }

Ref<ConfigTalentTree> GameConfigMgr::FindConfigTalentTree(int id) const {
  return first<&GameConfigNew::TalentTree, &ConfigTalentTree::id>(id);
}

// Leaves out the groups of type 1 as well as empty entries. A tree with types 1, 2 and 3 gives the
// groups 2 and 3, in their order. An unknown id gives an empty list, the same as a tree that has
// nothing but type 1.
List<Ref<ConfigTalentTreeType>> GameConfigMgr::FindTalentTypeWithoutNormal(int id) const {
  constexpr int Normal = 1;
  Ref<ConfigTalentTree> tree = FindConfigTalentTree(id);
  if (!tree) return {};
  // The null test must come first, as it guards the read of type->type.
  return tree->types.where([](auto& type) { return type && type->type != Normal; });
}

// Gives the row with the god's levels. For names, descriptions and skills use FindSummonGodMain,
// which searches another table.
Ref<ConfigGod> GameConfigMgr::FindSummonGod(int id) const { return tables().SummonGods.find(id); }

Ref<ConfigGodMain> GameConfigMgr::FindSummonGodMain(int id) const {
  return first<&GameConfigNew::ConfigGodMains, &ConfigGodMain::id>(id);
}

// A reference to the table itself, in the order of the data; copy it before sorting or filtering.
const List<Ref<ConfigGodMain>>& GameConfigMgr::FindAllSummonGodMain() const {
  return tables().ConfigGodMains;
}

// Compares NPCId, so the position of a row in the list has no meaning here; an unknown NPC gives
// null.
Ref<ConfigNPCInfo> GameConfigMgr::FindConfigNPCInfo(int npcId) const {
  return first<&GameConfigNew::NPCInfo, &ConfigNPCInfo::NPCId>(npcId);
}

}  // namespace Kiv::Config
