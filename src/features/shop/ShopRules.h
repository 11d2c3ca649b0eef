#pragma once
#include "config/Prices.h"
#include "core/AccountModel.h"
#include "core/Rewards.h"
#include "features/shop/shared/ShopTypes.h"
#include "ui/widgets/UIImageClip.h"

// Limits, prices and times of all shops.

namespace Kiv::UI {

/// How often goods may be bought within their period, and how often they were.
struct PurchaseLimit {
  static constexpr int none = -1;
  int most = none, bought = 0;

  bool isLimited() const { return most != none; }
  int left() const { return std::max(most - bought, 0); }  // the limit was higher once
  bool isSoldOut() const { return isLimited() && left() < 1; }
  /// "3/5"
  std::string text() const { return format("{0}/{1}", left(), most); }
};

/// What the rows of all shops have in common.
struct ShopGoods {
  ShopTypeNew shop{};
  int id = 0;
  ShopLimitType period{};
  int buyCountLimit = PurchaseLimit::none;
  int costId = 0;
  float cost = 0, cutOff = 0;
  std::string name;
  List<Ref<RewardItem>> items;

  template <class Row>
  static ShopGoods Of(ShopTypeNew shop, const Ref<Row>& row) {
    return {
        shop,
        row->id,
        ShopLimitType(row->buyCountLimitType),
        row->buyCountLimit,
        row->costId,
        row->cost,
        row->cutOff,
        row->name,
        row->items.map([](const auto& entry) { return RewardOf(*entry); })};
  }
  template <class Entry>
  static Ref<RewardItem> RewardOf(const Entry& entry) {
    auto reward = make<RewardItem>();
    reward->type = RewardCategory(entry.itemType);
    reward->rewardId = entry.itemId;
    reward->rewardAmount = entry.itemNum;
    return reward;
  }

  /// What is charged for so many.
  float price(int count = 1) const { return PriceOfAll(PriceOfOne(cost, cutOff), count); }
  /// Whole and in short for goods by the piece; packs also cost cents, and those of wishes parts of them.
  std::string priceText(int count) const;
  PurchaseLimit limit(const AccountModel& account) const;
  /// "Today: 3/5"
  std::string limitText(const AccountModel& account) const;
  void orderOne(const BuyAction& buy) const { buy(shop, id, 1, costId, price(), name); }
};

/// Where a page shows a price: its number, and a strip with pictures of what is paid with. Exchange tokens
/// stand there at `token`, tower medals next, and money first.
struct ShownPrice {
  static constexpr int withoutTokens = 1000;

  const Ref<Text> number;
  const Ref<UIImageClip> sign;
  int token = withoutTokens;

  /// What is charged for so many, in red where the player has too little.
  void show(MVCContext& mvc, const ShopGoods& goods, int count = 1) const;
  /// What the strip lacks shows its own icon.
  void showSign(const ShopGoods& goods) const;

 private:
  int pictureOf(const ShopGoods& goods) const;
};

struct ShopRules {
  static constexpr int64_t dayMs = 86'400'000;

  /// With the one that has begun.
  static int64_t DaysLeft(int64_t milliseconds) { return (milliseconds + dayMs - 1) / dayMs; }

  /// What the player has of a cost id; none for those that only the server checks, such as money.
  static Opt<int64_t> Balance(MVCContext& mvc, int costId);
  /// "1d 5h", below a day "03:02:05", and none below a second.
  static Opt<std::string> TimeLeftText(int64_t milliseconds, std::string_view days = "{0}d {1}h");
};

}  // namespace Kiv::UI
