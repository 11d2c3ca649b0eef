#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

// Items, and what drops, bundles and rewards are made of.

namespace Kiv::Config {

/// The order of one category in the bag.
struct ConfigInventorySort : Object {
  int id = 0;
  int type = 0;        // a GlobalCategory
  List<int> subType;   // in sort order; 0 takes no place
  List<int> itemAttr;  // used instead of subType when its first entry is 1 or more
  SortType sortId{}, sortEnhance{};
};

/// A thing that an account holds in its bag.
struct ConfigItem : Object {
  enum class ItemSellType : int { CanSell = 1, NotCanSell = 2 };
  enum class GetItemWayType : int { Fighting = 1, Dungeon, Buy, Arena, WorldBoss, Activity };

  int id = 0;
  std::string nameKey, descKey;
  ItemSellType isSell{};  // CanSell shows the price and the sell button
  int getDesc = 0;        // number of the text that says where to get it
  GlobalCategory type{};
  int subType = 0;  // of GOODS_EXP: 1 account, 2 hero experience
  int level = 0;    // the grade, from 1
  int maxStack = 0;
  AttributeName attr{};
  int attrValue = 0;      // by type: value of attr, bundle id, seconds saved, or experience
  int coinSellValue = 0;  // for one
  int icon = 0;           // under "Icon/"
  int bgColor = 0;        // picture number, from 1; frameColor too
  int frameColor = 0, buyLootGemValue = 0;
  Currency buyCurrencyType{};
  int buyValue = 0;

  /// In the language of the player.
  std::string name() const;
  std::string desc() const;

  /// Rank in the bag, from 1; 10000 without one.
  int SortPower() const;
  Ref<ConfigInventorySort> SortData() const;
  std::string AttrNickName() const;
  std::string AttrFullName() const;
  std::string GetWayDesc() const;
  bool CanUse() const;

 private:
  mutable int sortPower_ = 0;  // kept, because a missing rank is logged
};

struct ConfigItemObType : Object {
  ItemObType obType{};
  int extendParam1 = 0, extendParam2 = 0, extendParam3 = 0;
};

/// Ways to obtain an item.
struct ConfigItemIndex : Object {
  int id = 0, itemId = 0;
  List<Ref<ConfigItemObType>> itemObTypes;
};

/// An entry of a drop.
struct ConfigDropItem : Object {
  int dropId = 0;  // an equipment, item, currency, or in a BUNDLE record another drop
  int dropWeight = 0, dropNum = 0, dropProbability = 0, maxNum = 0;
  RewardCategory dropType{};  // taken from its record when the drop is flattened
};

/// Entries of one category.
struct ConfigDropRecord : Object {
  RewardCategory type{};
  int num = 0, condition = 0, need = 0;
  List<Ref<ConfigDropItem>> dropItems;
};

/// A reward that a stage shows as possible.
struct ConfigShowDrop : Object {
  int showReward = 0;
  Ref<ConfigDropItem> DropItem;  // none when the drop holds no such thing
};

/// What a fight can give. The client shows it and never rolls it.
struct ConfigDrop : Object {
  int id = 0;
  List<int> showReward;                   // dropIds to show, in this order
  List<Ref<ConfigShowDrop>> showRewards;  // made from showReward when the tables are loaded
  List<Ref<ConfigDropRecord>> dropItems;
};

struct ConfigBundleItem : Object {
  RewardCategory itemType{};
  int itemId = 0, itemWeight = 0, itemNum = 0;
};

/// Content of a chest or bundle item.
struct ConfigBundle : Object {
  int id = 0;
  BundleType rewardType{};
  int amount = 0;  // of CUSTOM_N: how many entries the player picks
  List<Ref<ConfigBundleItem>> items;
};

/// One reward; missions and achievements hold these too.
struct ConfigReward : Object {
  int id = 0;
  RewardCategory rewardType{};
  int rewardId = 0, rewardAmount = 0;
};

/// What an invited friend brings by reaching a level; at most four rows.
struct ConfigBindInfoReward : Object {
  int id = 0, level = 0;
  RewardCategory itemType{};
  int itemId = 0, itemNum = 0;
};

struct ConfigFriendInviteReward : Object {
  int id = 0, friendNum = 0, itemId = 0;
};

}  // namespace Kiv::Config
