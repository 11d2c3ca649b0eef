/*
 * Works out limits, price texts, balances and remaining times for the shop pages.
 * ShownPrice::show() joins several of these: it asks Balance() what the player has, compares that
 * with the price of the goods, and writes the number beside a sign that pictureOf() chooses.
 */
#include "features/shop/ShopRules.h"

#include "core/ClassExtentions.h"
#include "core/GameConstants.h"
#include "core/UtilTools.h"
#include "features/arena/ArenaModel.h"
#include "features/tower/ClimbingTowerModel.h"
#include "framework/assets/ImageLoader.h"
#include "ui/cells/ItemFace.h"

namespace Kiv::UI {

using enum ShopTypeNew;

namespace {

// Cuts off parts of a cent instead of rounding: 3.4965 becomes 349.65, then 349, then 3.49.
// Without the tolerance 4.99 would come out as 4.98.
float inCents(float price) {
  constexpr double tolerance = 1 + 1e-6;  // 4.99 is a little less in a float
  return float(std::trunc(double(price) * 100 * tolerance) / 100);
}

ItemFace faceOf(int costId) {
  bool isToken = costId == GameConstants::ITEM_EXCHANGE_TOKEN;
  return isToken ? ItemFace::Of(RewardCategory::ITEM, costId, 0) : ItemFace::Of(Currency(costId));
}

}  // namespace

PurchaseLimit ShopGoods::limit(const AccountModel& account) const {
  auto history = account.FindPurchaseHistoryItem(id, int(shop));
  // No history counts as nothing bought.
  return {buyCountLimit, history ? history->purchaseCount : 0};
}

std::string ShopGoods::limitText(const AccountModel& account) const {
  PurchaseLimit limited = limit(account);
  // With a limit of 5 and 2 bought, the translated text receives "3/5" and 3 and can use either.
  return format(ToLang(format("SHOP_GIFT_LIMIT_{0}", int(period))), limited.text(), limited.left());
}

std::string ShopGoods::priceText(int count) const {
  float total = price(count);
  switch (shop) {
    case SHOP_BLACK_MARKET:
    case SHOP_ARENA:
    case SHOP_EXCHANGE:
    case SHOP_PAGODA:
      // Clamped as a double because a float can't hold INT32_MAX exactly, and converting a number
      // beyond the range of int is undefined. Fractions are dropped.
      return ToMNumber(int(std::clamp<double>(total, INT32_MIN, INT32_MAX)));
    case SHOP_WISHING:
      return numberText(total);
    default:
      return numberText(inCents(total));
  }
}

void ShownPrice::show(MVCContext& mvc, const ShopGoods& goods, int count) const {
  auto balance = ShopRules::Balance(mvc, goods.costId);
  // An unknown balance counts as enough, so such prices don't turn red.
  bool isEnough = !balance || float(*balance) >= goods.price(count);
  number->setText(RedUnless(isEnough, goods.priceText(count)));
  showSign(goods);
}

// With a token of 4, exchange tokens stand at 4 and tower medals, in their own shop, at 5. Apart
// from money at 0, other ids below 4 are their own place, and the rest get -1, which sends
// showSign() to the separate icon.
int ShownPrice::pictureOf(const ShopGoods& goods) const {
  constexpr int money = 0, none = -1;
  auto currency = Currency(goods.costId);
  if (goods.costId == GameConstants::ITEM_EXCHANGE_TOKEN) return token;
  if (currency == Currency::PAGODA && goods.shop == SHOP_PAGODA) return token + 1;
  if (currency == Currency::DOLLAR) return money;
  return goods.costId < token ? goods.costId : none;
}

void ShownPrice::showSign(const ShopGoods& goods) const {
  int place = pictureOf(goods);
  auto image = sign->node().component<Image>();
  if (!sign->images.hasIndex(place)) return ShowPicture(image, faceOf(goods.costId).icon);
  // The sign may have shown a separate icon for other goods before, so the loader is emptied
  // before the strip is used.
  if (auto loader = image->node().component<ImageLoader>()) loader->Unload();
  image->setEnabled(true);
  sign->ChangeClipByIndex(place);
}

Opt<int64_t> ShopRules::Balance(MVCContext& mvc, int costId) {
  auto account = mvc.Find<AccountModel>();
  if (costId == GameConstants::ITEM_EXCHANGE_TOKEN)
    return account->FindItemAmountByConfig(GameConstants::ITEM_EXCHANGE_TOKEN);
  switch (Currency(costId)) {
    case Currency::GEM:
    case Currency::COIN:
      return account->FindCurrencyAmount(Currency(costId));
    case Currency::MEDAL:
      return mvc.Find<ArenaModel>()->DetailData()->arenaMedal;
    case Currency::PAGODA:
      return mvc.Find<ClimbingTowerModel>()->ClimbingTowerData()->pagodaMedal;
    default:
      // None is not the same as 0, with which show() would paint the price red.
      return {};
  }
}

Opt<std::string> ShopRules::TimeLeftText(int64_t milliseconds, std::string_view days) {
  constexpr int64_t secondMs = 1000, hourMs = 3'600'000;
  if (milliseconds < secondMs) return {};
  if (milliseconds < dayMs) return UITools::formatUITimeHHMMSS(milliseconds / secondMs);
  // 104,400,000 ms are 1 day and a rest of 18,000,000 ms, which makes 5 hours.
  return format(ToLang(days), milliseconds / dayMs, milliseconds % dayMs / hourMs);
}

}  // namespace Kiv::UI
