/*
 * Declares the equipment, enhancement, set and rune rows to the engine's class tables and answers
 * lookups over them. Tables with a key are asked by that key, others are searched by a field for
 * the first match, and a few are read by position, so the meaning of an int argument differs from
 * method to method. A miss gives null, 0 or an empty Opt, depending on the return type. The sort
 * values of an equipment row come from the GameConfigMgr instance, which must therefore exist
 * before they are read.
 */
#include "config/Equipment.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "config/Values.h"
#include "engine/core/class_tables.h"
#include "framework/Languages.h"

ENGINE_CLASS(Kiv::Config::ConfigEquipmentAttrRequire, (), (attrReq, attrReqValue))
ENGINE_CLASS(
    Kiv::Config::ConfigEquipment, (),
    (id, name, skill, display, skillName, num1, num2, star, type, equipType, level, equipGroup, prefabName,
     model, skin, icon, bgColor, frameColor, attack, speed, crit, maxHp, armor, evasion, critMult, accuracy,
     reduceDmg, maxHpPercent, armorPercent, attackPercent, speedPercent, str, dex, intelligence,
     coinSellValue, upgrade, buyCurrencyType, buyValue, buyLootGemValue, equipEffect, effectMountPoint,
     hiddenModel, decomposeType, decomposeNum, attrRequire))
ENGINE_CLASS(Kiv::Config::ConfigEquipAffixAttrVal, (),
             (attr, attrWeight, valSubMax, valAddMax, subWeight, addWeight, minVal, maxVal, number))
ENGINE_CLASS(Kiv::Config::ConfigEquipAffixAttr, (), (id, level, isSet, isWeapon, pay, attrs))
ENGINE_CLASS(Kiv::Config::ConfigEnhanceAttr, (),
             (minLevel, maxLevel, hp, attack, armor, accuracy, speed, evasion, crit, critMult,
              maxEnhanceLevel, nextEquip))
ENGINE_CLASS(Kiv::Config::ConfigEquipEnhanceNew, (), (id, equip, nextEquip, maxEnhanceLevel, attrs))
ENGINE_CLASS(Kiv::Config::ConfigEquipEnhanceCostNew, (),
             (id, level, material, num, coin, successRate, isUsedLucky))
ENGINE_CLASS(Kiv::Config::ConfigEquipUpgradeSecondItem, (),
             (second, item1Id, item1Count, item2Id, item2Count, currency, count))
ENGINE_CLASS(Kiv::Config::ConfigEquipUpgrade, (), (id, parents))
ENGINE_CLASS(Kiv::Config::ConfigEquipStar, (), (id, star, enhance, socket))
ENGINE_CLASS(Kiv::Config::ConfigEquipGroupPropItem, (), (effectId, type, attrValue, showName, num1, num2))
ENGINE_CLASS(Kiv::Config::ConfigEquipGroupProtpertie, (), (num, rate, effects))
ENGINE_CLASS(Kiv::Config::ConfigEquipGroup, (), (id, (nameKey, "name"), items, itemsShow, properties))
ENGINE_CLASS(Kiv::Config::ConfigEquipTreeEquipId, (), (equipId))
ENGINE_CLASS(Kiv::Config::ConfigEquipTreeItem, (), (id, position, (nameKey, "name"), icon, equipIds))
ENGINE_CLASS(Kiv::Config::ConfigEquipTree, (), (type, items))
ENGINE_CLASS(Kiv::Config::ConfigEquipSpecialJob, (), (job, model, skin))
ENGINE_CLASS(Kiv::Config::ConfigEquipSpecial, (), (id, equipSpecialJob))
ENGINE_CLASS(Kiv::Config::ConfigEquipSocketRelative, (), (id, attrs))
ENGINE_CLASS(Kiv::Config::ConfigRuneLevel, (), (level, name, icon))
ENGINE_CLASS(Kiv::Config::ConfigRuneType, (), (type, name, icon))
ENGINE_CLASS(Kiv::Config::ConfigRuneExchangeItem, (), (itemId, weight))
ENGINE_CLASS(Kiv::Config::ConfigRuneExchange, (), (id, medicine, coin, buildLevel, items))
ENGINE_CLASS(Kiv::Config::ConfigGemStar, (), (id, nextStar, needGem, needCurrency, needAmount))
ENGINE_CLASS(Kiv::Config::ConfigSkillGemLevel, (), (id, level, attrUprate, attrUpCost))
ENGINE_CLASS(Kiv::Config::ConfigWeaponRelation, (), (weaponID, switchLimitId))
ENGINE_CLASS(Kiv::Config::ConfigChangeWeaponType, (), (type, describe, treeIcon, name))
ENGINE_CLASS(Kiv::Config::ConfigChangeWeapon, (), (id, types))

// Scripts read these texts in the language of the player, as the game does, and write their keys.
ENGINE_PROPERTIES(Kiv::Config::ConfigEquipGroup, ((name, nameKey)))
ENGINE_PROPERTIES(Kiv::Config::ConfigEquipTreeItem, ((name, nameKey)))

// Scripts read what is derived from a row as they read its members.
ENGINE_PROPERTIES(Kiv::Config::ConfigEquipment, ((SortPower), (SortData)))
ENGINE_PROPERTIES(Kiv::Config::ConfigWeaponRelation, ((iSwitchLimitId)))

namespace Kiv::Config {

// Passes the row itself to the manager and keeps no result, so each read asks again.
Ref<ConfigInventorySort> ConfigEquipment::SortData() const {
  return GameConfigMgr::Instance()->FindSortData(*this);
}
int ConfigEquipment::SortPower() const { return GameConfigMgr::Instance()->FindSortPower(*this); }

// Turns categories 11 to 15 into slots 0 to 4: BODY is 13 - 11 = 2. Anything below or above gives
// NONE, which is 5, as GOODS does with 38 - 11 = 27. Callers must test for NONE before using the
// result as an index.
int ConfigEquipment::GetEquipPosition() const {
  int slot = int(type) - int(GlobalCategory::WEAPON);
  return slot >= 0 && slot < int(EquipSlotEnum::NONE) ? slot : int(EquipSlotEnum::NONE);
}

int ConfigEquipment::GetEquipAttrVal(AttributeName attr) const {
  switch (attr) {
    // The three basic attributes have other names than the members that hold them.
    case AttributeName::Defence:
      return str;
    case AttributeName::Dexterity:
      return dex;
    case AttributeName::Damage:
      return intelligence;
    case AttributeName::Hp:
      return maxHp;
    case AttributeName::Atk:
      return attack;
    case AttributeName::Armor:
      return armor;
    case AttributeName::Accuracy:
      return accuracy;
    case AttributeName::Speed:
      return speed;
    case AttributeName::Evasion:
      return evasion;
    case AttributeName::Crit:
      return crit;
    case AttributeName::CritMult:
      return critMult;
    // The INC attributes read the percent members; the plain attribute and its percentage are
    // separate values and are not combined here.
    case AttributeName::INC_HP:
      return maxHpPercent;
    case AttributeName::INC_ATK:
      return attackPercent;
    case AttributeName::INC_ARM:
      return armorPercent;
    case AttributeName::INC_SPD:
      return speedPercent;
    // Zero stands both for a bonus of zero and for an attribute without a case, so the result does
    // not show whether the row knows the attribute.
    default:
      return 0;
  }
}

std::string ConfigEquipGroup::name() const { return ToLang(nameKey); }
std::string ConfigEquipTreeItem::name() const { return ToLang(nameKey); }
// The row holds the ids as text, which is parsed anew on each call; in a loop, keep the list.
List<int> ConfigWeaponRelation::iSwitchLimitId() const {
  return ConfigValueParser::IntArrayParse(switchLimitId);
}

Ref<ConfigEquipment> GameConfigMgr::FindEquipment(int id) const { return tables().ConfigEquipments.find(id); }

// Hands out the table itself and not a copy, so the reference must not outlive the loaded tables.
const Map<int, Ref<ConfigEquipment>>& GameConfigMgr::GetEquipments() const {
  return tables().ConfigEquipments;
}

// All three values must match in the same row.
Ref<ConfigEquipAffixAttr> GameConfigMgr::FindEquipAffixAttr(int level, int isSet, int isWeapon) const {
  return first<&GameConfigNew::ConfigEquipAffixAttrs, &ConfigEquipAffixAttr::level,
               &ConfigEquipAffixAttr::isSet, &ConfigEquipAffixAttr::isWeapon>(level, isSet, isWeapon);
}

// Searches by the equipment, not by the id of the enhancement row.
Ref<ConfigEquipEnhanceNew> GameConfigMgr::FindEnhance(int equipId) const {
  return first<&GameConfigNew::Enhances, &ConfigEquipEnhanceNew::equip>(equipId);
}

// Both ends of a band count: with bands 1 to 5 and 6 to 10, level 5 finds the first and level 6
// the second. A level outside all bands gives null, and where bands overlap the first one wins.
Ref<ConfigEnhanceAttr> GameConfigMgr::FindEnhanceByLevel(int equipId, int level) const {
  Ref<ConfigEquipEnhanceNew> row = FindEnhance(equipId);
  if (!row) return nullptr;
  return row->attrs.find([&](auto& band) {
    return band && band->minLevel <= level && level <= band->maxLevel;
  });
}

Ref<ConfigEquipEnhanceCostNew> GameConfigMgr::FindEnahnceCost(int level) const {
  return tables().EnhanceCosts.find(level);
}

Ref<ConfigEquipUpgrade> GameConfigMgr::FindEquipUpgrade(int equipId) const {
  return tables().ConfigEquipUpgrade.find(equipId);
}

// Needs the rows by rising enhance. Gives the last row whose threshold is reached: with thresholds
// 0, 5 and 10, level 4 gives the first row, 5 the second and 12 the third.
Ref<ConfigEquipStar> GameConfigMgr::FindEquipStar(int enhanceLevel) const {
  const auto& stars = tables().EquipStars;
  // Compares with the threshold of the next row, so that of the first is never tested and a level
  // below it still gets the first row. The last row has no successor and is handled after the
  // loop.
  for (int i = 0; i + 1 < stars.size(); ++i)
    if (enhanceLevel < stars[i + 1]->enhance) return stars[i];
  return at(stars, stars.size() - 1);
}

// Place i of the result holds the star that belongs to socket i + 1. The first is fixed at 1, and
// a socket without a row stays 0.
List<int> GameConfigMgr::FindEquipStarBySocket() const {
  List<int> stars{1, 0, 0, 0, 0};
  // A row with socket 2 and star 3 sets stars[1] to 3. The bounds keep the index inside the five
  // places and leave the first alone; if two rows name one socket, the later one stays.
  for (const Ref<ConfigEquipStar>& row : tables().EquipStars)
    if (row->socket >= 2 && row->socket <= stars.size()) stars[row->socket - 1] = row->star;
  return stars;
}

// The way back from star to socket; 0 means that no row has this star.
int GameConfigMgr::FindEquipSocketByStar(int star) const {
  Ref<ConfigEquipStar> row = first<&GameConfigNew::EquipStars, &ConfigEquipStar::star>(star);
  return row ? row->socket : 0;
}

Ref<ConfigEquipGroup> GameConfigMgr::FindEquipGroup(int id) const {
  return first<&GameConfigNew::EquipGroups, &ConfigEquipGroup::id>(id);
}

// Goes by the list of pieces in the set row, while FindEquipmentBundle goes by the equipGroup of
// each piece. The data must agree in both places.
Ref<ConfigEquipGroup> GameConfigMgr::FindEquipGroupByChildId(int equipId) const {
  return tables().EquipGroups.find([&](auto& set) { return set->items.contains(equipId); });
}

// Scans all equipment, and turns an empty result into an empty Opt, so callers that get a list can
// rely on at least one piece.
Opt<List<Ref<ConfigEquipment>>> GameConfigMgr::FindEquipmentBundle(int setId) const {
  auto pieces = all<&GameConfigNew::ConfigEquipments, &ConfigEquipment::equipGroup>(setId);
  if (pieces.empty()) return {};
  return pieces;
}

Ref<ConfigEquipTree> GameConfigMgr::FindEquipTreeItem(int weaponType) const {
  return tables().EquipTree.find(weaponType);
}

// The row stores the job category as a plain int, hence the cast. Null means that the equipment
// has no special look, or none for this category.
Ref<ConfigEquipSpecialJob> GameConfigMgr::FindEquipSpecialJob(int equipId, HeroJobCategory job) const {
  Ref<ConfigEquipSpecial> row = tables().EquipSpecial.find(equipId);
  if (!row) return nullptr;
  return row->equipSpecialJob.find([&](auto& look) { return look && look->job == int(job); });
}

Ref<ConfigEquipExtract> GameConfigMgr::FindConfigEquipExtractItem(int type) const {
  return first<&GameConfigNew::EquipExtracts, &ConfigEquipExtract::type>(type);
}

// An empty Opt means that the category has no row; a row whose list is empty still gives a list.
Opt<List<int>> GameConfigMgr::FindEquipSocketRelative(int category) const {
  Ref<ConfigEquipSocketRelative> row = tables().EquipSocketRelatives.find(category);
  if (!row) return {};
  return row->attrs;
}

// Searches by the level field, so the rows may stand in any order.
Ref<ConfigRuneLevel> GameConfigMgr::GetRuneLevelInfo(int level) const {
  return first<&GameConfigNew::RuneLevel, &ConfigRuneLevel::level>(level);
}

const List<Ref<ConfigRuneLevel>>& GameConfigMgr::GetAllRuneLevelInfo() const { return tables().RuneLevel; }

Ref<ConfigRuneType> GameConfigMgr::GetRuneTypeInfo(int type) const {
  return first<&GameConfigNew::RuneType, &ConfigRuneType::type>(type);
}

const List<Ref<ConfigRuneType>>& GameConfigMgr::GetAllRuneTypeInfo() const { return tables().RuneType; }

Ref<ConfigRuneExchange> GameConfigMgr::FindRuneExchange(int id) const {
  return tables().RuneExchanges.find(id);
}

Ref<ConfigGemStar> GameConfigMgr::FindRuneUpgradeStar(int configId) const {
  return tables().GemStars.find(configId);
}

// Takes a place in the list, counted from 0, and does not compare the level field of the row.
Ref<ConfigSkillGemLevel> GameConfigMgr::FindSkillGemLevel(int position) const {
  return at(tables().SkillGemLvls, position);
}

// The count of rows serves as the highest level, so the table must hold one row for each level
// without gaps. With 10 rows this gives 10, while the places for FindSkillGemLevel run from 0 to
// 9.
int GameConfigMgr::FindSkillGemMaxLevel() const { return tables().SkillGemLvls.size(); }

Ref<ConfigWeaponRelation> GameConfigMgr::FindConfigWeaponRelation(int weaponId) const {
  return tables().WeaponRelation.find(weaponId);
}

}  // namespace Kiv::Config
