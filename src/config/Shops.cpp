/*
 * Registers the members of the shop and draw rows with the engine and answers the shop queries of
 * GameConfigMgr. Queries read the tables behind tables() and change nothing. Most pass pointers to
 * a table and to the compared field into the helpers of Lookup.h, so adding one means naming the
 * right table, row type and field. Searches for an item inside a shop row use firstEntry, which
 * also takes the list to walk. Three queries are written out by hand because they need a position,
 * a fallback price or simply the first row.
 */
#include "config/Shops.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "engine/core/class_tables.h"

// The names listed must be those of the struct's members, odd spellings included: ConfigShopGift
// has bouns where ConfigShopActivity has bonus. Rename a member in the header and here together.
ENGINE_CLASS(Kiv::Config::ConfigShopItem, (),
             (itemId, itemType, itemWeight, itemNum, itemCount, itemMaxCount, saleType, salePrice, condition,
              condValue, condValue2, originalPrice, order))
ENGINE_CLASS(Kiv::Config::ConfigShop, (), (id, type, mode, showNum, items))
ENGINE_CLASS(Kiv::Config::ConfigShopRefresh, (), (id, num, gem))
ENGINE_CLASS(ConfigShopActivityItem, (), (itemId, itemNum, itemType))
ENGINE_CLASS(ConfigShopActivity, (),
             (id, buyCountLimitType, buyCountLimit, costType, costId, cost, cutOff, productId, startTime,
              endTime, name, bonus, items))
ENGINE_CLASS(ConfigShopWishingItem, (), (itemId, itemNum, itemType))
ENGINE_CLASS(ConfigShopWishing, (),
             (id, buyCountLimitType, buyCountLimit, costType, costId, cost, cutOff, productId, startTime,
              endTime, name, bonus, items))
ENGINE_CLASS(ConfigShopGiftItem, (), (itemId, itemNum, itemType))
ENGINE_CLASS(ConfigShopGift, (),
             (id, bg, titleBg, buyCountLimitType, buyCountLimit, costType, costId, cost, cutOff, productId,
              startTime, endTime, isHot, name, vip, bouns, items))
ENGINE_CLASS(ConfigShopRechargeItem, (), (itemId, itemNum, itemType))
ENGINE_CLASS(ConfigShopRecharge, (),
             (id, buyCountLimitType, buyCountLimit, costType, costId, cost, cutOff, firstPurchase,
              firstPurchaseAddNum, name, bonus, productId, bg, monthCard, icon, items))
ENGINE_CLASS(ConfigShopExchangeItem, (), (itemId, itemNum, itemType))
ENGINE_CLASS(ConfigShopExchange, (),
             (id, buyCountLimitType, buyCountLimit, costType, costId, poolType, refreshType, cost, cutOff,
              productId, name, bouns, items))
ENGINE_CLASS(ConfigShopBlackMarketItem, (), (itemId, itemNum, itemType))
ENGINE_CLASS(ConfigShopBlackMarket, (),
             (id, poolType, refreshType, buyCountLimitType, buyCountLimit, costType, costId, cost, cutOff,
              productId, name, bouns, items))
ENGINE_CLASS(ConfigShopVipItem, (), (itemId, itemNum, itemType))
ENGINE_CLASS(ConfigShopVip, (),
             (id, buyCountLimitType, buyCountLimit, costType, costId, cost, cutOff, productId, name, items))
ENGINE_CLASS(ConfigShopArenaItem, (), (itemId, itemNum, itemType))
ENGINE_CLASS(
    ConfigShopArena, (),
    (id, buyCountLimitType, buyCountLimit, costType, costId, cost, cutOff, productId, name, bouns, items))
ENGINE_CLASS(ConfigShopPagodaItem, (), (itemId, itemNum, itemType))
ENGINE_CLASS(
    ConfigShopPagoda, (),
    (id, buyCountLimitType, buyCountLimit, costType, costId, cost, cutOff, productId, name, bouns, items))
ENGINE_CLASS(ConfigShopGuildItem, (), (itemId, num, itemType))
ENGINE_CLASS(ConfigShopGuild, (),
             (id, buyCountLimitType, buyCountLimit, costType, costId, cost, cutOff, productId, items))
ENGINE_CLASS(ConfigShopMysteryItem, (), (itemId, num, bg, icon, itemType))
ENGINE_CLASS(ConfigShopMystery, (), (id, name, background, limit, currencyType, price, details, items))
ENGINE_CLASS(ConfigShopMysterRefresh, (), (id, frequency, currencyType, price))
ENGINE_CLASS(ConfigShopSpecialItem, (), (itemId, num, bg, icon, itemType))
ENGINE_CLASS(ConfigShopSpecial, (),
             (id, name, timeId, type, parameter1, parameter2, parameter3, parameter4, parameter5, background,
              subscript, limit, currencyType, price, details, valid, items))
ENGINE_CLASS(ConfigShopTreasureItem, (), (itemId, num, icon))
ENGINE_CLASS(ConfigShopTreasure, (),
             (id, name, background, limit, currencyType, price, details, multiple, items))
ENGINE_CLASS(ConfigWishingLotteryItem, (), (itemId, itemNum, itemType))
ENGINE_CLASS(ConfigWishingLottery, (), (id, type, desc, detail, voucherId, icon, items))
ENGINE_CLASS(ConfigWishingLotteryDetailsItem, (), (probability))
ENGINE_CLASS(ConfigWishingLotteryDetails, (), (id, items))
ENGINE_CLASS(ConfigEquipExtractItem, (), (itemId))
ENGINE_CLASS(ConfigEquipExtract, (), (id, desc, type, icon, items))

namespace Kiv::Config {

// Compares the enum itself, so no cast is needed, unlike the lottery rows, which store their type
// as an int.
Ref<ConfigShop> GameConfigMgr::FindShop(ShopType type) const {
  return first<&GameConfigNew::Shops, &ConfigShop::type>(type);
}

// Searches the shops in table order and stops at the first that sells the item, so an item sold in
// two shops is reported for the earlier one only. Both out pointers are written at once and must
// not be null. On a miss they hold NONE and 0, but 0 is also a valid position, so tell a miss by
// the null result.
Ref<ConfigShopItem> GameConfigMgr::FindShopItem(int itemId, ShopType* type, int* index) const {
  *type = ShopType::NONE;
  *index = 0;
  // Each shop is read without a null check, so the table must hold real rows; empty entries are
  // tolerated only within a shop's items.
  for (const auto& [id, shop] : tables().Shops) {
    // The null check comes first because the list may contain empty entries. These still count
    // towards the index: an item behind one empty entry is found at 1.
    int found = shop->items.indexWhere([&](auto& item) { return item && item->itemId == itemId; });
    // A negative index means that this shop lacks the item, and the search goes on with the next
    // shop.
    if (found < 0) continue;
    *type = shop->type;
    *index = found;
    // The index still refers to the full item list, so callers can use it on the items of the same
    // shop.
    return shop->items[found];
  }
  return nullptr;
}

// Price in gems of a refresh, with the count used as the table's key. Once the count exceeds the
// number of rows, the price stays at that of the last entry. With keys 1 to 5, a count of 7 is not
// found, is above 5 and takes the entry at position 4, the fifth. A count of 0 is neither found
// nor above 5, so it yields 0.
int GameConfigMgr::FindShopRereshGem(int count) const {
  const auto& prices = tables().ShopRefreshes;
  Ref<ConfigShopRefresh> row = prices.find(count);
  // An exact key wins over the fallback, which compares the count with the number of rows and not
  // with the highest key; the two agree while keys run from 1 without gaps. The check for an empty
  // table keeps the position from becoming -1.
  if (!row && count > prices.size() && !prices.empty()) row = prices.at(prices.size() - 1).value;
  // A result of 0 may mean a free refresh or a missing row; callers cannot tell them apart.
  return row ? row->gem : 0;
}

// Hands out the table itself, not a copy, so the reference is good only as long as the table
// lives. The two methods below do the same.
const Map<int, Ref<ConfigShopMystery>>& GameConfigMgr::GetMysteryShopDict() const {
  return tables().ShopMysterys;
}
const Map<int, Ref<ConfigShopSpecial>>& GameConfigMgr::GetShopSpecialDict() const {
  return tables().ShopSpecials;
}
const Map<int, Ref<ConfigShopTreasure>>& GameConfigMgr::GetShopTreasureDict() const {
  return tables().ShopTreasures;
}

// Matches the id stored in the row, where FindShopRereshGem goes by the key of the map.
Ref<ConfigShopMystery> GameConfigMgr::FindConfigShopMystery(int id) const {
  return first<&GameConfigNew::ShopMysterys, &ConfigShopMystery::id>(id);
}

// The pointers describe the way down: table, list of items, compared field. Only the item comes
// back, and it has no link to its card, so a caller who needs the card must look it up separately.
Ref<ConfigShopMysteryItem> GameConfigMgr::FindConfigShopMysteryItem(int itemId) const {
  return firstEntry<&GameConfigNew::ShopMysterys, &ConfigShopMystery::items, &ConfigShopMysteryItem::itemId>(
      itemId);
}

Ref<ConfigShopSpecial> GameConfigMgr::FindConfigShopSpecial(int id) const {
  return first<&GameConfigNew::ShopSpecials, &ConfigShopSpecial::id>(id);
}

// Searches the items of special offers only. An item that is sold in the mystery shop alone is not
// found here.
Ref<ConfigShopSpecialItem> GameConfigMgr::FindConfigShopSpecialItem(int itemId) const {
  return firstEntry<&GameConfigNew::ShopSpecials, &ConfigShopSpecial::items, &ConfigShopSpecialItem::itemId>(
      itemId);
}

Ref<ConfigShopTreasure> GameConfigMgr::FindConfigShopTreasure(int id) const {
  return first<&GameConfigNew::ShopTreasures, &ConfigShopTreasure::id>(id);
}

// The returned item has no itemType, unlike the mystery and special ones, so code shared between
// the three cannot rely on it.
Ref<ConfigShopTreasureItem> GameConfigMgr::FindConfigShopTreasureItem(int itemId) const {
  return firstEntry<
      &GameConfigNew::ShopTreasures, &ConfigShopTreasure::items, &ConfigShopTreasureItem::itemId>(itemId);
}

Ref<ConfigShopMysterRefresh> GameConfigMgr::FindConfigShopMysterRefresh(int id) const {
  return first<&GameConfigNew::ShopMysterRefreshs, &ConfigShopMysterRefresh::id>(id);
}

// From here to the pagoda shop each method serves one table with a row type of its own. An id has
// meaning only within its table, so the caller must know the kind of shop before choosing the
// method.
Ref<ConfigShopActivity> GameConfigMgr::FindConfigShopActivity(int id) const {
  return first<&GameConfigNew::ShopActivity, &ConfigShopActivity::id>(id);
}

Ref<ConfigShopWishing> GameConfigMgr::FindConfigShopWishing(int id) const {
  return first<&GameConfigNew::ShopWishing, &ConfigShopWishing::id>(id);
}

Ref<ConfigShopGift> GameConfigMgr::FindConfigShopGift(int id) const {
  return first<&GameConfigNew::ShopGift, &ConfigShopGift::id>(id);
}

Ref<ConfigShopRecharge> GameConfigMgr::FindConfigShopRecharge(int id) const {
  return first<&GameConfigNew::ShopRecharge, &ConfigShopRecharge::id>(id);
}

Ref<ConfigShopExchange> GameConfigMgr::FindConfigShopExchange(int id) const {
  return first<&GameConfigNew::ShopExchange, &ConfigShopExchange::id>(id);
}

Ref<ConfigShopBlackMarket> GameConfigMgr::FindConfigShopBlackMarket(int id) const {
  return first<&GameConfigNew::ShopBlackMarket, &ConfigShopBlackMarket::id>(id);
}

Ref<ConfigShopGuild> GameConfigMgr::FindConfigShopGuild(int id) const {
  return first<&GameConfigNew::ShopGuild, &ConfigShopGuild::id>(id);
}

Ref<ConfigShopArena> GameConfigMgr::FindConfigShopArena(int id) const {
  return first<&GameConfigNew::ShopArena, &ConfigShopArena::id>(id);
}

Ref<ConfigShopPagoda> GameConfigMgr::FindConfigShopPagoda(int id) const {
  return first<&GameConfigNew::ShopPagoda, &ConfigShopPagoda::id>(id);
}

Ref<ConfigWishingLottery> GameConfigMgr::FindConfigWishingLottery(int id) const {
  return first<&GameConfigNew::WishingLottery, &ConfigWishingLottery::id>(id);
}

// The cast is needed because the row keeps the type as an int.
Ref<ConfigWishingLottery> GameConfigMgr::FindConfigWishingLotteryForType(WishingLotteryType type) const {
  return first<&GameConfigNew::WishingLottery, &ConfigWishingLottery::type>(int(type));
}

// Pass a real voucher item: rows that are draws of their own store 0 here, so 0 would match one of
// those.
Ref<ConfigWishingLottery> GameConfigMgr::FindConfigWishingLotteryForVoucherId(int voucherId) const {
  return first<&GameConfigNew::WishingLottery, &ConfigWishingLottery::voucherId>(voucherId);
}

// Both values must match in the same row. The type is an int here, so callers holding a
// WishingLotteryType have to cast it first.
Ref<ConfigWishingLottery> GameConfigMgr::FindConfigWishingLotteryForVoucherIdAndType(
    int voucherId, int type) const {
  return first<&GameConfigNew::WishingLottery, &ConfigWishingLottery::voucherId, &ConfigWishingLottery::type>(
      voucherId, type);
}

Ref<ConfigWishingLotteryDetails> GameConfigMgr::FindConfigWishingLotteryDetails(int id) const {
  return first<&GameConfigNew::WishingLotteryDetails, &ConfigWishingLotteryDetails::id>(id);
}

// Takes the row by position and not by id, so the id in the sheet does not matter. An empty table
// gives null, and the check must come before at(0), which needs an entry.
Ref<ConfigShopVip> GameConfigMgr::GetConfigShopVip() const {
  const auto& rows = tables().ShopVIP;
  return rows.empty() ? nullptr : rows.at(0).value;
}

}  // namespace Kiv::Config
