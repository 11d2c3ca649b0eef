/*
 * Answers lookups of items, drops, bundles and rewards from the tables in use, and works out the
 * order of the bag. That order takes two steps: rankInventory numbers each pair of category and
 * kind, then an item row asks for its number through FindSortPower and keeps it. The ranks must
 * therefore be made before the first SortPower call, or the row keeps 10000. Drops, which may name
 * other drops, are flattened recursively into one list.
 */
#include "config/Items.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "engine/core/class_tables.h"
#include "framework/Languages.h"

ENGINE_CLASS(Kiv::Config::ConfigInventorySort, (), (id, type, subType, itemAttr, sortId, sortEnhance))
ENGINE_CLASS(
    Kiv::Config::ConfigItem, (),
    (id, (nameKey, "name"), (descKey, "desc"), isSell, getDesc, type, subType, level, maxStack, attr,
     attrValue, coinSellValue, icon, bgColor, frameColor, buyLootGemValue, buyCurrencyType, buyValue))
ENGINE_CLASS(Kiv::Config::ConfigItemObType, (), (obType, extendParam1, extendParam2, extendParam3))
ENGINE_CLASS(Kiv::Config::ConfigItemIndex, (), (id, itemId, itemObTypes))
ENGINE_CLASS(Kiv::Config::ConfigDropItem, (),
             (dropId, dropWeight, dropNum, dropProbability, maxNum, dropType))
ENGINE_CLASS(Kiv::Config::ConfigDropRecord, (), (type, num, condition, need, dropItems))
ENGINE_CLASS(Kiv::Config::ConfigShowDrop, (), (showReward, DropItem))
ENGINE_CLASS(Kiv::Config::ConfigDrop, (), (id, showReward, showRewards, dropItems))
ENGINE_CLASS(Kiv::Config::ConfigBundleItem, (), (itemType, itemId, itemWeight, itemNum))
ENGINE_CLASS(Kiv::Config::ConfigBundle, (), (id, rewardType, amount, items))
ENGINE_CLASS(Kiv::Config::ConfigReward, (), (id, rewardType, rewardId, rewardAmount))
ENGINE_CLASS(Kiv::Config::ConfigBindInfoReward, (), (id, level, itemType, itemId, itemNum))
ENGINE_CLASS(Kiv::Config::ConfigFriendInviteReward, (), (id, friendNum, itemId))

// Scripts read these texts in the language of the player, as the game does, and write their keys.
ENGINE_PROPERTIES(Kiv::Config::ConfigItem, ((name, nameKey), (desc, descKey)))

// Scripts read what is derived from a row as they read its members.
ENGINE_PROPERTIES(Kiv::Config::ConfigItem,
                  ((SortPower), (SortData), (AttrNickName), (AttrFullName), (GetWayDesc), (CanUse)))

namespace Kiv::Config {
namespace {

// Sorts behind the real ranks, which count up from 1, as long as the tables list fewer than 10000
// kinds.
constexpr int Unranked = 10000;

// The underscore keeps pairs apart: 1 and 12 give 1_12, 11 and 2 give 11_2.
std::string sortKey(int category, int kind) { return format("{0}_{1}", category, kind); }

/// The kinds or attributes of a category, in the order of the bag.
List<int> sortKinds(const ConfigInventorySort& row) {
  // A first entry of 1 or more switches the whole row to itemAttr, later zeros included. With
  // itemAttr {0} and subType {3, 0, 5} the answer is {3, 5}.
  if (!row.itemAttr.empty() && row.itemAttr[0] >= 1) return row.itemAttr;
  return row.subType.where([](int kind) { return kind != 0; });
}

/// What the bag sorts the items of a category by.
int sortKind(const ConfigItem& item) {
  // Must agree with sortKinds: the RUNE_ATTR row has to list itemAttr and the other categories
  // subType, because otherwise the keys differ and the item finds no rank.
  return item.type == GlobalCategory::RUNE_ATTR ? int(item.attr) : item.subType;
}

}  // namespace

std::string ConfigItem::name() const { return ToLang(nameKey); }
std::string ConfigItem::desc() const { return ToLang(descKey); }
int ConfigItem::SortPower() const {
  // 0 means not asked yet, which no rank can be. The 10000 is kept like a rank, so a later
  // rankInventory does not reach rows that were asked before it.
  if (sortPower_ == 0) sortPower_ = GameConfigMgr::Instance()->FindSortPower(*this);
  return sortPower_;
}
Ref<ConfigInventorySort> ConfigItem::SortData() const {
  return GameConfigMgr::Instance()->FindSortData(*this);
}
std::string ConfigItem::AttrNickName() const {
  return GameConfigMgr::Instance()->FindAttributeNickName(int(attr));
}
std::string ConfigItem::AttrFullName() const {
  return GameConfigMgr::Instance()->FindAttributeFullName(int(attr));
}
// A getDesc of 4 gives the key TEXT_ITEM_GETDESC_4.
std::string ConfigItem::GetWayDesc() const { return ToLang(format("TEXT_ITEM_GETDESC_{0}", getDesc)); }
bool ConfigItem::CanUse() const {
  return type == GlobalCategory::BUNDLE || type == GlobalCategory::GOODS_EXP;
}

Ref<ConfigItem> GameConfigMgr::FindItem(int id) const { return tables().Items.find(id); }

Ref<ConfigItem> GameConfigMgr::FindItem(const std::string& id) const {
  // Only text that is no number is logged here; a number without an item is not.
  if (auto number = parseNumber(id)) return FindItem(*number);
  logError("GameConfig.FindItem.param idStr is error:" + id);
  return nullptr;
}

Ref<ConfigItem> GameConfigMgr::FindItem(GlobalCategory type, int subtype) const {
  // Of several items with this type and subtype the first in the table wins.
  return first<&GameConfigNew::Items, &ConfigItem::type, &ConfigItem::subType>(type, subtype);
}

List<Ref<ConfigItem>> GameConfigMgr::FindItems(
    GlobalCategory type, int subtype, AttributeName attr, int level) const {
  // A wanted value below 1 lets every row pass: subtype 0, attr 0 and level 3 give all items of
  // the type at level 3. A 0 in a row can therefore not be asked for.
  auto passes = [](int wanted, int value) { return wanted < 1 || wanted == value; };
  return all<&GameConfigNew::Items, &ConfigItem::type>(type).where([&](const Ref<ConfigItem>& item) {
    return passes(subtype, item->subType) && passes(int(attr), int(item->attr)) && passes(level, item->level);
  });
}

List<Ref<ConfigItem>> GameConfigMgr::FindLuckyCharm() const {
  constexpr int LuckyCharm = 7;
  return all<&GameConfigNew::Items, &ConfigItem::type, &ConfigItem::subType>(
      GlobalCategory::GOODS, LuckyCharm);
}

Ref<ConfigItemIndex> GameConfigMgr::FindItemIndex(int itemId) const {
  return first<&GameConfigNew::ConfigItemIndex, &ConfigItemIndex::itemId>(itemId);
}

void GameConfigMgr::rankInventory() {
  // Without this a second run would take all its keys for duplicates and keep the old ranks.
  sortPower.clear();
  for (const Ref<ConfigInventorySort>& row : tables().InventorySorts) {
    // Ranks run on across rows: if category 2 lists 5 and 8, and then category 3 lists 1, the keys
    // 2_5, 2_8 and 3_1 get 1, 2 and 3. A duplicate takes no number, so it leaves no gap.
    for (int kind : sortKinds(*row)) {
      std::string key = sortKey(row->type, kind);
      if (sortPower.has(key))
        logError(format("InventorySorts: {0} stands twice, the first place counts", key));
      else
        sortPower.set(key, sortPower.size() + 1);
    }
  }
}

int GameConfigMgr::FindSortPower(const ConfigItem& item) const {
  int rank = sortPower.orElse(sortKey(int(item.type), sortKind(item)), Unranked);
  if (rank == Unranked) logError("item sort error,Id:" + std::to_string(item.id));
  return rank;
}

int GameConfigMgr::FindSortPower(const ConfigEquipment& equip) const {
  // Equipment shares the map with items, told apart by the category in the key. A missing rank is
  // not logged here.
  return sortPower.orElse(sortKey(int(equip.type), int(equip.equipType)), Unranked);
}

Ref<ConfigInventorySort> GameConfigMgr::FindSortData(const ConfigItem& item) const {
  return first<&GameConfigNew::InventorySorts, &ConfigInventorySort::type>(int(item.type));
}

Ref<ConfigInventorySort> GameConfigMgr::FindSortData(const ConfigEquipment& equip) const {
  return first<&GameConfigNew::InventorySorts, &ConfigInventorySort::type>(int(equip.type));
}

Ref<ConfigDrop> GameConfigMgr::FindConfigDrop(int id) const { return tables().ConfigDrop.find(id); }

// Appends to `items` and never clears it, so a caller who wants one drop alone passes an empty
// list.
void GameConfigMgr::FindDropItems(List<Ref<ConfigDropItem>>& items, const Ref<ConfigDrop>& drop) const {
  if (drop)
    flatten(items, {}, drop);
  else
    logError("the items of a drop are asked for that the tables lack");
}

// Goes depth first, in table order. Weights and amounts are not applied: a nested drop adds its
// entries once for each entry that names it.
void GameConfigMgr::flatten(
    List<Ref<ConfigDropItem>>& items, List<Ref<ConfigDrop>> path, const Ref<ConfigDrop>& drop) const {
  // `path` is this call's own copy, holding the drops from the outermost to this one. Two entries
  // side by side may thus name the same drop; only a drop inside itself is refused.
  path.add(drop);
  for (const Ref<ConfigDropRecord>& record : present(drop->dropItems)) {
    for (const Ref<ConfigDropItem>& item : present(record->dropItems)) {
      if (record->type != RewardCategory::BUNDLE) {
        // Marks the row of the table itself, not a copy, so the category stays on it after the
        // call.
        item->dropType = record->type;
        items.add(item);
      } else if (Ref<ConfigDrop> nested = FindConfigDrop(item->dropId); !nested) {
        logError(format("Drop 表错误:BUNDLE {0} 查询失败", item->dropId));
      } else if (path.contains(nested)) {
        // If drop 1 names 2 and 2 names 1, the path is {1, 2} when 1 comes up again. Only that
        // entry is skipped; without the check the recursion would not end.
        logError(format("ConfigDrop[{0}] contains itself", item->dropId));
      } else {
        flatten(items, path, nested);
      }
    }
  }
}

Ref<ConfigBundle> GameConfigMgr::FindConfigBundle(int id) const { return tables().ConfigBundle.find(id); }

Ref<ConfigReward> GameConfigMgr::FindReward(int id) const { return tables().Rewards.find(id); }

std::string GameConfigMgr::FindRewardIcon(const Ref<ConfigReward>& reward) const {
  // No reward, an unknown id and a category without icons all end as empty text.
  auto icon = reward ? FindIcon(reward->rewardType, reward->rewardId) : Opt<int>();
  return icon ? std::to_string(*icon) : "";
}

Opt<int> GameConfigMgr::FindIcon(RewardCategory category, int id) const {
  auto iconOf = [](const auto& row) { return row ? Opt<int>(row->icon) : Opt<int>(); };
  switch (category) {
    case RewardCategory::EQUIPMENT:
      return iconOf(FindEquipment(id));
    case RewardCategory::ITEM:
      return iconOf(FindItem(id));
    case RewardCategory::CURRENCY:
      // The id of a currency is its picture number, so no row is read.
      return id;
    case RewardCategory::NONE:
    case RewardCategory::BUNDLE:
    case RewardCategory::CONSTELLATION_PIECE:
      break;
  }
  return {};
}

// The reference does not keep the tables alive, so it must not be held past the next login.
const List<Ref<ConfigBindInfoReward>>& GameConfigMgr::FindBindRewards() const {
  return tables().BindInfoReward;
}

Ref<ConfigFriendInviteReward> GameConfigMgr::FindFriendInviteReward(int id) const {
  return first<&GameConfigNew::ConfigFriendInviteReward, &ConfigFriendInviteReward::id>(id);
}

}  // namespace Kiv::Config
