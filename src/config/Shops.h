#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

// Shops and wishing draws.

namespace Kiv::Config {

struct ConfigShopItem : Object {
  int itemId = 0;
  RewardCategory itemType{};
  int itemWeight = 0, itemNum = 0, itemCount = 0, itemMaxCount = 0;
  Currency saleType{};
  int salePrice = 0;
  ShopCondition condition{};
  std::string condValue, condValue2;
  int originalPrice = 0, order = 0;
};

struct ConfigShop : Object {
  int id = 0;
  ShopType type{};
  int mode = 0, showNum = 0;
  List<Ref<ConfigShopItem>> items;
};

struct ConfigShopRefresh : Object {
  int id = 0, num = 0, gem = 0;
};

}  // namespace Kiv::Config

struct ConfigShopActivityItem : engine::Object {
  int itemId = 0, itemNum = 0, itemType = 0;
};

/// A pack with a shop tab of its own; entry 0 is the main reward.
struct ConfigShopActivity : engine::Object {
  int id = 0;
  int buyCountLimitType = 0;  // a ShopLimitType
  int buyCountLimit = 0;      // -1: no limit
  int costType = 0;
  int costId = 0;  // a Currency, or the item of exchange tokens
  float cost = 0;  // one costs cost times cutOff
  float cutOff = 0;
  std::string productId;
  int64_t startTime = 0;  // milliseconds since 1970
  int64_t endTime = 0;
  std::string name;  // shown unchanged
  std::string bonus;
  engine::List<engine::Ref<ConfigShopActivityItem>> items;
};

struct ConfigShopWishingItem : engine::Object {
  int itemId = 0, itemNum = 0, itemType = 0;
};

/// A wishing pack with a shop tab of its own.
struct ConfigShopWishing : engine::Object {
  int id = 0, buyCountLimitType = 0, buyCountLimit = 0, costType = 0, costId = 0;
  float cost = 0, cutOff = 0;
  std::string productId;
  int64_t startTime = 0, endTime = 0;
  std::string name, bonus;
  engine::List<engine::Ref<ConfigShopWishingItem>> items;
};

struct ConfigShopGiftItem : engine::Object {
  int itemId = 0, itemNum = 0, itemType = 0;
};

/// A gift pack.
struct ConfigShopGift : engine::Object {
  int id = 0, bg = 0;
  std::string titleBg;
  int buyCountLimitType = 0, buyCountLimit = 0, costType = 0, costId = 0;
  float cost = 0;  // 0: free
  float cutOff = 0;
  std::string productId;
  int64_t startTime = 0, endTime = 0;
  int isHot = 0;
  std::string name;   // language key
  int vip = 0;        // 1: for VIP members only
  std::string bouns;  // empty: no badge
  engine::List<engine::Ref<ConfigShopGiftItem>> items;
};

struct ConfigShopRechargeItem : engine::Object {
  int itemId = 0, itemNum = 0, itemType = 0;
};

/// A gem pack or monthly card.
struct ConfigShopRecharge : engine::Object {
  int id = 0, buyCountLimitType = 0, buyCountLimit = 0, costType = 0, costId = 0;
  float cost = 0, cutOff = 0;
  std::string firstPurchase;  // badge and extra amount until the first purchase
  int firstPurchaseAddNum = 0;
  std::string name, bonus, productId;
  int bg = 0, monthCard = 0;
  std::string icon;  // under "Icon/"
  engine::List<engine::Ref<ConfigShopRechargeItem>> items;
};

struct ConfigShopExchangeItem : engine::Object {
  int itemId = 0, itemNum = 0, itemType = 0;
};

/// Goods of the exchange shop.
struct ConfigShopExchange : engine::Object {
  int id = 0, buyCountLimitType = 0, buyCountLimit = 0, costType = 0, costId = 0, poolType = 0;
  int refreshType = 0;
  float cost = 0, cutOff = 0;
  std::string productId, name, bouns;
  engine::List<engine::Ref<ConfigShopExchangeItem>> items;
};

struct ConfigShopBlackMarketItem : engine::Object {
  int itemId = 0, itemNum = 0, itemType = 0;
};

/// Goods that the black market may offer; the server chooses.
struct ConfigShopBlackMarket : engine::Object {
  int id = 0, poolType = 0, refreshType = 0, buyCountLimitType = 0, buyCountLimit = 0, costType = 0;
  int costId = 0;
  float cost = 0, cutOff = 0;
  std::string productId, name, bouns;
  engine::List<engine::Ref<ConfigShopBlackMarketItem>> items;
};

struct ConfigShopVipItem : engine::Object {
  int itemId = 0, itemNum = 0, itemType = 0;
};

/// The VIP subscription; only the first row counts.
struct ConfigShopVip : engine::Object {
  int id = 0, buyCountLimitType = 0, buyCountLimit = 0, costType = 0, costId = 0;
  float cost = 0, cutOff = 0;
  std::string productId, name;
  engine::List<engine::Ref<ConfigShopVipItem>> items;
};

struct ConfigShopArenaItem : engine::Object {
  int itemId = 0, itemNum = 0, itemType = 0;
};

/// Goods for arena medals.
struct ConfigShopArena : engine::Object {
  int id = 0, buyCountLimitType = 0, buyCountLimit = 0, costType = 0, costId = 0;
  float cost = 0, cutOff = 0;
  std::string productId, name, bouns;
  engine::List<engine::Ref<ConfigShopArenaItem>> items;
};

struct ConfigShopPagodaItem : engine::Object {
  int itemId = 0, itemNum = 0, itemType = 0;
};

/// Goods for tower medals.
struct ConfigShopPagoda : engine::Object {
  int id = 0, buyCountLimitType = 0, buyCountLimit = 0, costType = 0, costId = 0;
  float cost = 0, cutOff = 0;
  std::string productId, name, bouns;
  engine::List<engine::Ref<ConfigShopPagodaItem>> items;
};

struct ConfigShopGuildItem : engine::Object {
  int itemId = 0, num = 0, itemType = 0;
};

/// Goods of the clan shop.
struct ConfigShopGuild : engine::Object {
  int id = 0, buyCountLimitType = 0, buyCountLimit = 0, costType = 0, costId = 0;
  float cost = 0, cutOff = 0;
  std::string productId;
  engine::List<engine::Ref<ConfigShopGuildItem>> items;
};

struct ConfigShopMysteryItem : engine::Object {
  int itemId = 0, num = 0, bg = 0, icon = 0, itemType = 0;
};

/// A card of the mystery shop.
struct ConfigShopMystery : engine::Object {
  int id = 0;
  std::string name;
  int background = 0;
  std::string limit;  // a fraction as text: 0.5 is shown as 50%
  int currencyType = 0;
  float price = 0;
  std::string details;
  engine::List<engine::Ref<ConfigShopMysteryItem>> items;
};

struct ConfigShopMysterRefresh : engine::Object {
  int id = 0, frequency = 0, currencyType = 0, price = 0;
};

struct ConfigShopSpecialItem : engine::Object {
  int itemId = 0, num = 0, bg = 0, icon = 0, itemType = 0;
};

struct ConfigShopSpecial : engine::Object {
  int id = 0;
  std::string name;
  int timeId = 0, type = 0, parameter1 = 0, parameter2 = 0, parameter3 = 0, parameter4 = 0, parameter5 = 0;
  std::string background, subscript;
  int limit = 0, currencyType = 0;
  float price = 0;
  std::string details;
  int64_t valid = 0;
  engine::List<engine::Ref<ConfigShopSpecialItem>> items;
};

struct ConfigShopTreasureItem : engine::Object {
  int itemId = 0, num = 0, icon = 0;
};

struct ConfigShopTreasure : engine::Object {
  int id = 0;
  std::string name;
  int background = 0, limit = 0, currencyType = 0;
  float price = 0;
  std::string details, multiple;
  engine::List<engine::Ref<ConfigShopTreasureItem>> items;
};

struct ConfigWishingLotteryItem : engine::Object {
  int itemId = 0, itemNum = 0, itemType = 0;
};

/// A kind of draw, or a voucher for one.
struct ConfigWishingLottery : engine::Object {
  int id = 0;
  int type = 0;  // a WishingLotteryType
  std::string desc, detail;
  int voucherId = 0;  // the voucher's item; 0: a draw of its own
  std::string icon;
  engine::List<engine::Ref<ConfigWishingLotteryItem>> items;
};

struct ConfigWishingLotteryDetailsItem : engine::Object {
  std::string probability;
};

/// Probabilities of a kind of draw, as texts.
struct ConfigWishingLotteryDetails : engine::Object {
  int id = 0;
  engine::List<engine::Ref<ConfigWishingLotteryDetailsItem>> items;
};

struct ConfigEquipExtractItem : engine::Object {
  int itemId = 0;
};

/// The equipment draws of the home base.
struct ConfigEquipExtract : engine::Object {
  int id = 0;
  std::string desc;
  int type = 0;      // 1 wish, 2 pray
  std::string icon;  // of the wish draw: its currency, an item id
  engine::List<engine::Ref<ConfigEquipExtractItem>> items;
};
