#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

// Combining, smithing and buying what is missing.

namespace Kiv::Config {

/// Makes `count` of an item from materials and money.
struct ConfigSubCombine : Object {
  int order = 0;  // its number in the group; requests name it
  int itemId = 0, count = 0, material1 = 0, num1 = 0, material2 = 0, num2 = 0, material3 = 0, num3 = 0;
  Currency currency{};
  int currencyNum = 0, wood = 0, stone = 0, iron = 0;
  int charLvl = 0;  // account level needed
};

/// A group of recipes: one tab of a combine panel.
struct ConfigCombine : Object {
  int id = 0;
  CombineType type{};
  std::string nameKey;
  List<Ref<ConfigSubCombine>> subCombines;
  int TypeIcon = 0;

  /// In the language of the player.
  std::string name() const;
};

struct ConfigRecipe : Object {
  int id = 0, rawItemId = 0, rawItemAmount = 0, mixedItemId = 0, coinCost = 0;
};

struct ConfigSmithEquip : Object {
  int equipment = 0;
};

struct ConfigSmithEquipType : Object {
  ForgeEquipType type{};
  int equipType = 0;
  List<Ref<ConfigSmithEquip>> equips;
};

struct ConfigSmith : Object {
  int id = 0, level = 0, goldCost = 0, woodCost = 0, stoneCost = 0, ironCost = 0, craftTime = 0, star = 0;
  List<Ref<ConfigSmithEquipType>> equipTypes;
};

struct ConfigSmithCostItem : Object {
  int costItemId = 0, itemAmount = 0;
};

struct ConfigSmithCostType : Object {
  ForgeEquipType type{};
  int coinCost = 0;
  List<Ref<ConfigSmithCostItem>> costItems;
};

/// Cost of crafting equipment of one star; the key is the star.
struct ConfigSmithCost : Object {
  int id = 0, star = 0;
  List<Ref<ConfigSmithCostType>> costTypes;
};

/// A price tier: this amount at this price.
struct ConfigBuyObtainItem : Object {
  int itemNum = 0, salePrice = 0, itemMaxCount = 0, item = 0;
  RewardCategory type{};
  Currency sale{};
  int order = 0, mainId = 0;
};

/// How a missing thing can be bought.
struct ConfigBuyObtain : Object {
  int id = 0;
  RewardCategory itemType{};
  int itemId = 0;
  IntDirType intDir{};
  Currency saleType{};
  List<Ref<ConfigBuyObtainItem>> items;  // by rising amount
};

}  // namespace Kiv::Config

/// One purchase, priced: `repeat` times tier `order`.
struct ObtainInfo : engine::Object {
  int id = 0, order = 0, itemId = -1;
  Kiv::RewardCategory itemType{};
  int itemNum = 0;
  Kiv::Currency saleType{};
  int salePrice = 0, repeat = 0;
};
