#pragma once
#include "config/Enums.h"
#include "config/Items.h"
#include "framework/Prelude.h"

// Pieces of equipment, how they grow, and what they form together.

namespace Kiv::Config {

struct ConfigEquipmentAttrRequire : Object {
  AttributeName attrReq{};
  int attrReqValue = 0;
};

/// A piece of equipment.
struct ConfigEquipment : Object {
  int id = 0;
  std::string name;  // language key; pieces with one key count as the same piece
  int skill = 0;     // granted in battle; 0: none
  int display = 0;
  std::string skillName;  // language key, a format of num1 and num2
  std::string num1, num2;
  int star = 0;
  GlobalCategory type{};  // its slot: WEAPON to FEET
  EquipWeaponType equipType{};
  int level = 0;
  int equipGroup = 0;      // its set, filled when the tables are loaded; 0: none
  std::string prefabName;  // model of an NPC hero's weapon
  std::string model;       // the hero's gender is added to it, and to skin
  std::string skin;
  int icon = 0;     // under "Icon/"
  int bgColor = 0;  // picture number, from 1; frameColor too
  int frameColor = 0, attack = 0, speed = 0, crit = 0, maxHp = 0, armor = 0, evasion = 0, critMult = 0;
  int accuracy = 0, reduceDmg = 0, maxHpPercent = 0, armorPercent = 0, attackPercent = 0, speedPercent = 0;
  int str = 0;            // base value of Defence
  int dex = 0;            // of Dexterity
  int intelligence = 0;   // of Damage
  int coinSellValue = 0;  // 0: cannot be sold
  EquipUpgradeType upgrade{};
  Currency buyCurrencyType{};
  int buyValue = 0, buyLootGemValue = 0;
  std::string equipEffect;  // effect shown at effectMountPoint
  std::string effectMountPoint;
  bool hiddenModel = false;  // hides the hero's own hair or skin below it
  List<int> decomposeType;   // items that salvaging gives, with decomposeNum
  List<int> decomposeNum;
  List<Ref<ConfigEquipmentAttrRequire>> attrRequire;

  /// Rank in the bag, from 1; 10000 without one.
  int SortPower() const;
  Ref<ConfigInventorySort> SortData() const;
  /// The slot as an EquipSlotEnum number; 5 for what is not worn.
  int GetEquipPosition() const;
  int GetEquipAttrVal(AttributeName attr) const;
};

struct ConfigEquipAffixAttrVal : Object {
  AttributeName attr{};
  int attrWeight = 0, valSubMax = 0, valAddMax = 0, subWeight = 0, addWeight = 0, minVal = 0, maxVal = 0;
  int number = 0;
};

/// Extra attributes by equipment level.
struct ConfigEquipAffixAttr : Object {
  int id = 0, level = 0, isSet = 0, isWeapon = 0, pay = 0;
  List<Ref<ConfigEquipAffixAttrVal>> attrs;
};

/// Increase for each enhance level from minLevel to maxLevel.
struct ConfigEnhanceAttr : Object {
  int minLevel = 0, maxLevel = 0, hp = 0, attack = 0, armor = 0, accuracy = 0, speed = 0, evasion = 0;
  int crit = 0, critMult = 0, maxEnhanceLevel = 0, nextEquip = 0;
};

/// How enhancing improves one piece.
struct ConfigEquipEnhanceNew : Object {
  int id = 0;
  int equip = 0;  // the piece
  int nextEquip = 0, maxEnhanceLevel = 0;
  List<Ref<ConfigEnhanceAttr>> attrs;  // by rising level
};

/// Cost of the step that reaches the level in the key.
struct ConfigEquipEnhanceCostNew : Object {
  int id = 0, level = 0, material = 0, num = 0, coin = 0, successRate = 0, isUsedLucky = 0;
};

/// Turns the piece into `second` for two items and coins.
struct ConfigEquipUpgradeSecondItem : Object {
  int second = 0, item1Id = 0, item1Count = 0, item2Id = 0, item2Count = 0, currency = 0;
  int count = 0;  // coins
};

/// Up to three ways to upgrade the piece in the key.
struct ConfigEquipUpgrade : Object {
  int id = 0;
  List<Ref<ConfigEquipUpgradeSecondItem>> parents;
};

/// From this enhance level on, a piece has these stars and sockets.
struct ConfigEquipStar : Object {
  int id = 0, star = 0, enhance = 0, socket = 0;
};

struct ConfigEquipGroupPropItem : Object {
  int effectId = 0;  // an attribute, or a skill when type is Skill
  EquipGroupEffectType type{};
  int attrValue = 0;
  std::string showName;  // language key, a format of num1 and num2
  std::string num1, num2;
};

/// What a set gives for `num` worn pieces.
struct ConfigEquipGroupProtpertie : Object {
  int num = 0, rate = 0;
  List<Ref<ConfigEquipGroupPropItem>> effects;
};

/// A set of equipment.
struct ConfigEquipGroup : Object {
  int id = 0;
  std::string nameKey;
  List<int> items;      // all its pieces
  List<int> itemsShow;  // those that screens show, in this order
  List<Ref<ConfigEquipGroupProtpertie>> properties;

  /// In the language of the player.
  std::string name() const;
};

struct ConfigEquipTreeEquipId : Object {
  int equipId = 0;
};

/// A cell of the catalogue.
struct ConfigEquipTreeItem : Object {
  int id = 0;
  int position = 0;  // name of its anchor in the layout
  std::string nameKey, icon;
  List<Ref<ConfigEquipTreeEquipId>> equipIds;

  /// In the language of the player.
  std::string name() const;
};

/// The catalogue page of one weapon type.
struct ConfigEquipTree : Object {
  int type = 0;
  List<Ref<ConfigEquipTreeItem>> items;
};

struct ConfigEquipSpecialJob : Object {
  int job = 0;
  std::string model, skin;
};

/// Looks of a piece on heroes of certain job categories.
struct ConfigEquipSpecial : Object {
  int id = 0;
  List<Ref<ConfigEquipSpecialJob>> equipSpecialJob;
};

/// The kinds of jewels that fit a slot category.
struct ConfigEquipSocketRelative : Object {
  int id = 0;
  List<int> attrs;
};

struct ConfigRuneLevel : Object {
  int level = 0;
  std::string name;
  int icon = 0;
};

struct ConfigRuneType : Object {
  int type = 0;
  std::string name;
  int icon = 0;
};

struct ConfigRuneExchangeItem : Object {
  int itemId = 0, weight = 0;
};

struct ConfigRuneExchange : Object {
  int id = 0, medicine = 0, coin = 0, buildLevel = 0;
  List<Ref<ConfigRuneExchangeItem>> items;
};

struct ConfigGemStar : Object {
  int id = 0, nextStar = 0, needGem = 0, needCurrency = 0, needAmount = 0;
};

struct ConfigSkillGemLevel : Object {
  int id = 0, level = 0;
  float attrUprate = 0;
  int attrUpCost = 0;
};

/// The job categories open to a hero, by main weapon.
struct ConfigWeaponRelation : Object {
  HeroJobCategory weaponID{};
  std::string switchLimitId;  // numbers separated by commas

  List<int> iSwitchLimitId() const;
};

struct ConfigChangeWeaponType : Object {
  int type = 0;
  std::string describe, treeIcon, name;
};

struct ConfigChangeWeapon : Object {
  int id = 0;
  List<Ref<ConfigChangeWeaponType>> types;
};

}  // namespace Kiv::Config
