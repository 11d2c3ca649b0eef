// The shops: orders, limits by day, week and month, the black market, VIPs and the card of the month.
// No store stands behind this server: what costs money is given for nothing.
#include <algorithm>
#include <chrono>
#include <random>

#include "config/Prices.h"
#include "demo/server/features/arena.h"
#include "demo/server/features/energy.h"
#include "demo/server/features/mail.h"
#include "demo/server/features/rewards.h"
#include "demo/server/features/tower.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

using enum ChunkType;

// Sells goods in two steps. An order is checked and stored under the account's hidden "orders";
// when it is fulfilled a new Purchase checks it again, takes the price, hands over the goods and
// stores the rewards in the order. What was bought is counted in purchaseHistoryList, one record
// for each shop and product with its count and period. Records of a past period must be dropped
// before that list is read for a limit; the refresh requests, the new day and each Purchase see to
// that.
constexpr int64_t hourMs = 3'600'000, dayMs = 24 * hourMs, monthMs = 30 * dayMs;
constexpr int soldOut = 1401, notOffered = 1402, forVips = 1403;

// Ties the number a client sends for a shop to the table of its goods and to the chunk under which
// its history is sent.
struct Shop {
  int64_t type;
  const char* table;
  ChunkType chunk;
};
// Names just the shops that get special treatment below; 4 and 5 are known only to the table of
// shops.
enum ShopType { BlackMarket = 1, Arena = 2, Gifts = 6, Activities = 7, Vip = 8, Tower = 9, Wishes = 10 };

// clang-format off
constexpr Shop shops[] = {
    { 1, "ShopBlackMarket", CHUNK_TYPE_SHOP_BLACK_MARKET},
    { 2, "ShopArena",       CHUNK_TYPE_SHOP_ARENA},
    { 4, "ShopExchange",    CHUNK_TYPE_SHOP_EXCHANGE},
    { 5, "ShopRecharge",    CHUNK_TYPE_SHOP_RECHARGE},
    { 6, "ShopGift",        CHUNK_TYPE_SHOP_GIFT},
    { 7, "ShopActivity",    CHUNK_TYPE_SHOP_ACTIVITY},
    { 8, "ShopVIP",         CHUNK_TYPE_SHOP_VIP},
    { 9, "ShopPagoda",      CHUNK_TYPE_SHOP_PAGODA},
    {10, "ShopWishing",     CHUNK_TYPE_SHOP_WISHING}};
// clang-format on

const Shop& shopOf(int64_t type) {
  // The number comes from the client, so it is searched for and refused when unknown. The numbers
  // have a gap at 3 and can't serve as indexes.
  auto shop = std::ranges::find(shops, type, &Shop::type);
  if (shop == std::end(shops)) throw Refusal{badRequest};
  return *shop;
}

// The history of purchases

constexpr int64_t firstMonday = 4;  // days after the beginning of time
// Day 0 was a Thursday, so day 4 is the first Monday. Days 4 to 10 give week 0, day 11 gives week
// 1.
int64_t weekOf(int64_t day) { return (day - firstMonday) / 7; }

/// The number of the day, week or month in which a limit is counted; 0 for limits that never begin anew.
int64_t periodOf(const json::object& row, int64_t now) {
  // Whole days since the epoch, so each period turns at midnight UTC, not at the player's
  // midnight.
  int64_t day = now / dayMs;
  std::chrono::year_month_day date{std::chrono::sys_days(std::chrono::days(day))};
  switch (ShopLimitType(whole(row, "buyCountLimitType"))) {
    case ShopLimitType::DAILY:
      return day;
    case ShopLimitType::WEEK:
      return weekOf(day);
    case ShopLimitType::Month:
      // Makes months count on over the new year: December 2024 is 2024 * 12 + 12 = 24300, January
      // 2025 is 24301.
      return int64_t(int(date.year())) * 12 + unsigned(date.month());
    default:
      return 0;
  }
}

/// Answers whether there were any.
template <class Test>
bool forgetPurchases(Account& account, Test&& isOver) {
  json::array& history = account.list("purchaseHistoryList");
  auto over = std::ranges::remove_if(history, [&](const json::value& each) {
    return isOver(each.as_object());
  });
  // remove_if has only moved the kept records to the front; without this the leftover tail would
  // stay in the list.
  history.erase(over.begin(), over.end());
  return !over.empty();
}

// A record lapses when its period is no longer the current one, or when its goods have left the
// table. A daily purchase stored with period 20000 goes on day 20001; one stored with period 0
// stays as long as its row does.
bool forgetOldPurchases(Account& account, World& world) {
  return forgetPurchases(account, [&](const json::object& bought) {
    auto* row = findRow(shopOf(whole(bought, "shopType")).table, whole(bought, "configId"));
    return !row || periodOf(*row, world.now()) != whole(bought, "period");
  });
}

// Sends the history of every shop, not just of this one; the shop only decides which chunk carries
// it.
void syncHistory(Call& call, int64_t shop) {
  call.sync(shopOf(shop).chunk, ChunkOp::CHUNK_OPERATION_ALL, call.account().list("purchaseHistoryList"));
}

// Builds the handler for one shop. The number is captured by value because the handler outlives
// this call. The client hears of the history only if something was dropped from it.
Handler refreshOf(int64_t shop) {
  return [shop](Call& call) {
    if (forgetOldPurchases(call.account(), call.world)) syncHistory(call, shop);
    return json::value();
  };
}

const Answer refreshArena{ProtocolIds::SHOP_ARENA_REFRESH, refreshOf(Arena)};

/// The limits of the tower's goods are weekly.
const Answer refreshTower{
    ProtocolIds::REQUEST_CLIMBING_TOWER_SHOP_REFRESH, [](Call& call) {
      json::object& flags = call.account().flags();
      // The start of next Monday. On day 20000 the week is 19996 / 7 = 2856, so the shop renews on
      // day 4 + 7 * 2857 = 20003.
      flags["pagodaShopRefreshTime"] = (firstMonday + 7 * (weekOf(call.world.now() / dayMs) + 1)) * dayMs;
      call.sync(CHUNK_TYPE_ACCOUNT_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, flags);
      return refreshOf(Tower)(call);
    }};

// The black market

/// Other goods every six hours, and always energy: who lacks it is sent here. What was bought of the old ones
/// does not count for them. Who asks before their time hears again which they are, and what he has bought.
const Answer refreshBlackMarket{
    ProtocolIds::SHOP_BLACK_MARKET_REFRESH, [](Call& call) {
      // The two sevens have nothing to do with each other: this one is the id of a row, the next
      // is how many other goods are drawn.
      constexpr int64_t stay = 6 * hourMs, energy = 7;
      constexpr size_t changing = 7;
      json::array& goods = call.account().list("blackMarketShopGoods");
      // The end of the current six hours, which also marks the stock: at 07:30 UTC it is 12:00,
      // and goods stamped with 12:00 are still the right ones.
      int64_t end = (call.world.now() / stay + 1) * stay;
      if (!goods.empty() && goods[0].at("refreshTime") == end) {
        call.sync(CHUNK_TYPE_SHOP_SPECIALITEMS, ChunkOp::CHUNK_OPERATION_ALL, goods);
        syncHistory(call, Gifts);  // of all shops; the chunk of this one would be news
        return json::value();
      }

      json::array others;
      for (auto& row : table("ShopBlackMarket").as_object())
        if (row.value().at("id") != energy)
          others.push_back({{"id", row.value().at("id")}, {"refreshTime", end}});
      // Seeded with the end of the stay and the account, so players see different goods, while a
      // repeated draw for the same stay gives the same within one run of the server.
      std::mt19937_64 dice(
          uint64_t(end) + std::hash<std::string_view>()(call.account().data.at("accountId").as_string()));
      goods.clear();
      // Takes seven of the others, or all of them if there are fewer. Energy was left out above,
      // so the line below can't add it twice.
      std::ranges::sample(others, std::back_inserter(goods), changing, dice);
      goods.push_back({{"id", energy}, {"refreshTime", end}});
      call.sync(CHUNK_TYPE_SHOP_SPECIALITEMS, ChunkOp::CHUNK_OPERATION_ALL, goods);
      // Goes by the shop and not by the period, so even a limit that never begins anew is free
      // again with the new stock.
      forgetPurchases(call.account(), [](const json::object& bought) {
        return whole(bought, "shopType") == BlackMarket;
      });
      syncHistory(call, BlackMarket);
      return json::value();
    }};

// Orders. Nothing is paid before an order is fulfilled, and none is fulfilled twice.

/// Goods that the player wants, and may have.
class Purchase {
 public:
  // Whoever holds a Purchase may have the goods, since every failed check throws. Building one
  // changes nothing but the history, from which old records are dropped.
  Purchase(Call& call, const json::object& order)
      : call_(call),
        account_(call.account()),
        shop_(whole(order, "shopType")),
        id_(whole(order, "productId")),
        count_(whole(order, "number")),
        row_(findRow(shopOf(shop_).table, id_)) {
    constexpr int64_t mostAtOnce = 999;
    // Must come before the other checks, which read the row. The upper bound also keeps the
    // products of count and amount small.
    if (!row_ || count_ < 1 || count_ > mostAtOnce) throw Refusal{badRequest};
    // Without this, purchases of a past period would count against the limit of the current one.
    forgetOldPurchases(account_, call.world);
    if (!isOffered()) throw Refusal{notOffered};
    if (whole(*row_, "vip") == 1 && !account_.isVip(call.world)) throw Refusal{forVips};
    int64_t limit = whole(*row_, "buyCountLimit");
    // A limit of -1 means none. With a limit of 5 and 3 bought, 2 more are allowed and 3 more are
    // refused.
    if (limit != -1 && bought() + count_ > limit) throw Refusal{soldOut};
  }

  /// Answers what the player got.
  json::array make() {
    // Paying comes first, as it can still refuse. Remembering comes last, because goods() grants
    // the bonus for a first purchase only while there is no record.
    pay();
    json::array rewards = hand();
    if (shop_ == Vip) becomeVip();
    if (whole(*row_, "monthCard") != 0) prolong("monthCardTime");
    remember();
    return rewards;
  }

 private:
  bool isOffered() const {
    auto isThis = [&](const json::value& goods) { return goods.at("id") == id_; };
    // The black market goes by the stock drawn for this account, not by the times in the table.
    if (shop_ == BlackMarket) return std::ranges::any_of(account_.list("blackMarketShopGoods"), isThis);
    int64_t now = call_.world.now(), end = whole(*row_, "endTime");
    // The start belongs to the time of sale, the end does not; an end of 0 leaves it open.
    return now >= whole(*row_, "startTime") && (end == 0 || now < end);
  }

  // Null if nothing was bought in the current period. The pointer goes into the list and may not
  // outlive a push_back, so callers ask again instead of keeping it.
  json::object* record() const {
    for (json::value& each : account_.list("purchaseHistoryList"))
      if (each.at("shopType") == shop_ && each.at("configId") == id_) return &each.as_object();
    return nullptr;
  }
  int64_t bought() const { return record() ? whole(*record(), "purchaseCount") : 0; }

  void remember() {
    // A record that exists is of the current period, since the constructor has dropped the others.
    // So the period is written only once, with the first purchase.
    if (!record())
      account_.list("purchaseHistoryList")
          .push_back(
              {{"configId", id_}, {"shopType", shop_}, {"period", periodOf(*row_, call_.world.now())}});
    int64_t count = bought() + count_;
    (*record())["purchaseCount"] = count;
    syncHistory(call_, shop_);
  }

  void pay() {
    constexpr int tokens = 11111;
    float each = PriceOfOne(float(number(*row_, "cost")), float(number(*row_, "cutOff")));
    auto price = int64_t(PriceOfAll(each, int(count_)));
    int64_t costId = whole(*row_, "costId");
    auto currency = Currency(costId);
    // Dollars are never charged. Goods without a price leave here too, before their currency is
    // looked at.
    if (currency == Currency::DOLLAR || price == 0) return;
    // Tokens lie in the bag as an item, not in a member of the account, and so can't go through
    // call_.pay.
    if (costId == tokens) return call_.payItem(tokens, price);
    if (currency == Currency::MEDAL) return earnMedals(call_, -price);
    // Paid by earning a negative amount; earnTowerMedals refuses if that would leave less than
    // nothing.
    if (currency == Currency::PAGODA) return earnTowerMedals(call_, -price);
    // A currency for which the account has no member counts as one the player lacks.
    if (!currencyMember(currency)) throw Refusal{notEnough};
    call_.pay(currencyMember(currency), price);
  }

  /// Packs go to the post office, all else into the bag.
  json::array hand() {
    json::array rewards;
    bool isPack = shop_ == Gifts || shop_ == Activities || shop_ == Wishes;
    std::vector<Gift> content = goods();
    if (isPack) sendMail(call_, {std::string(row_->at("name").as_string()), "MAIL_TEXT_SHOP", content, 0});
    // The answer lists the content of a pack as well, though it travels by mail and is not given
    // here.
    for (const Gift& gift : content) {
      if (!isPack) give(call_, gift.category, gift.id, gift.amount);
      rewards.push_back({{"type", int(gift.category)}, {"rewardId", gift.id}, {"rewardAmount", gift.amount}});
    }
    return rewards;
  }

  std::vector<Gift> goods() const {
    // Old records are forgotten, so goods with a daily, weekly or monthly limit bring this bonus
    // again in each new period.
    int64_t bonus = record() ? 0 : whole(*row_, "firstPurchaseAddNum");
    std::vector<Gift> all;
    for (const json::value& each : row_->at("items").as_array()) {
      const json::object& item = each.as_object();
      auto category = RewardCategory(whole(item, "itemType"));
      // The exchange leaves 0 behind, so only the first item gets the bonus. With 10 apiece, 3
      // bought and a bonus of 5 it yields 35, a second such item 30.
      int64_t amount = whole(item, "itemNum") * count_ + std::exchange(bonus, 0);
      int64_t pieces = category == RewardCategory::EQUIPMENT ? amount : 1;  // equipment comes one by one
      // Three swords become three gifts of one, whereas 300 coins stay one gift of 300.
      all.insert(all.end(), size_t(pieces), {category, whole(item, "itemId"), amount / pieces});
    }
    return all;
  }

  void prolong(const char* flag) {
    json::object& flags = account_.flags();
    // Counts from the present end if that is still to come, so renewing early loses nothing: with
    // 10 days left, two months of 30 days make 70.
    int64_t end = std::max(whole(flags, flag), call_.world.now()) + count_ * monthMs;
    flags[flag] = end;
    call_.sync(CHUNK_TYPE_ACCOUNT_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, flags);
  }

  void becomeVip() {
    // Must be asked before the time is prolonged, after which the player is a VIP in any case. Who
    // merely extends gets no second reward for the day.
    if (!account_.isVip(call_.world)) account_.dayFlags()["vipDailyReward"] = true;
    call_.sync(CHUNK_TYPE_DAY_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, account_.dayFlags());
    prolong("vipTime");
    regainEnergy(account_, call_.world);
    call_.syncBasic();
  }

  // Members are initialised in the order they are declared here. row_ is looked up with shop_ and
  // id_ and so has to stay behind them.
  Call& call_;
  Account& account_;
  int64_t shop_, id_, count_;
  const json::object* row_;
};

// The first access finds null and turns it into an empty array.
json::array& ordersOf(Account& account) {
  json::value& orders = account.hidden["orders"];
  return orders.is_array() ? orders.as_array() : orders.emplace_array();
}

/// Who orders the same again while his order is open gets that one.
const Answer createOrder{
    ProtocolIds::SHOP_CREATE_ORDER, [](Call& call) -> json::value {
      constexpr size_t kept = 50;
      json::object goods{
          {"shopType", call.number("shopType")},
          {"productId", call.number("productId")},
          {"number", call.number("number")}};
      // Used for its checks alone: what can't be bought now throws here and leaves no order
      // behind.
      Purchase allowed(call, goods);
      json::array& orders = ordersOf(call.account());
      auto order = std::ranges::find_if(orders, [&](const json::value& each) {
        return each.at("goods") == goods && each.at("rewards").is_null();
      });
      if (order == orders.end()) {
        // The oldest order makes room, whether fulfilled or not. After that its id is unknown and
        // can't be fulfilled.
        if (orders.size() >= kept) orders.erase(orders.begin());
        order = &orders.emplace_back(
            json::object{{"id", call.world.newId()}, {"goods", goods}, {"rewards", nullptr}});
      }
      return {{"orderId", order->at("id")}, {"productId", call.text("productId")}};
    }};

// An order is open while its rewards are null. Asked again later, it answers the stored rewards
// and charges nothing.
const Answer fulfilOrder{
    ProtocolIds::SHOP_FULFILLED_ORDER, [](Call& call) -> json::value {
      json::array& orders = ordersOf(call.account());
      json::value id(call.text("orderId"));
      auto order = std::ranges::find_if(orders, [&](const json::value& each) { return each.at("id") == id; });
      if (order == orders.end()) throw Refusal{badRequest};
      // All checks run again here, since another order may have used up the limit meanwhile. If
      // one refuses, the rewards stay null and the order stays open.
      if (order->at("rewards").is_null())
        order->at("rewards") = Purchase(call, order->at("goods").as_object()).make();
      return {{"rewardList", order->at("rewards")}, {"shopType", order->at("goods").at("shopType")}};
    }};

// Every day

const NewDay morning{[](Account& account, World& world) {
  constexpr int gemsOfTheCard = 342;
  forgetOldPurchases(account, world);
  // Set anew each day, so a reward not claimed yesterday is not added to today's.
  account.dayFlags()["vipDailyReward"] = account.isVip(world);
  if (whole(account.flags(), "monthCardTime") > world.now()) {
    int64_t gems = account.number("gem") + whole(*findRow("ConfigInitArgs", gemsOfTheCard), "value");
    account.data["gem"] = gems;
  }
}};

const Answer claimVipReward{
    ProtocolIds::VIP_DAILY_REWARD, [](Call& call) -> json::value {
      constexpr int presentOfTheDay = 1401;
      json::value& waits = call.account().dayFlags()["vipDailyReward"];
      // Both are needed: the flag may still be up from the morning although the VIP time has run
      // out since.
      if (waits != true || !call.account().isVip(call.world)) throw Refusal{badRequest};
      waits = false;
      call.sync(CHUNK_TYPE_DAY_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, call.account().dayFlags());
      return {{"rewardList", give(call, RewardCategory::BUNDLE, presentOfTheDay, 1)}};
    }};

const Veteran tokens{[](Call& call) { call.earnItem(11111, 200); }};

}  // namespace
}  // namespace demo
