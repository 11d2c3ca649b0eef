#include "features/shop/ShopRules.h"

#include "core/ClassExtentions.h"
#include "core/GameConstants.h"
#include "core/UtilTools.h"
#include "features/arena/ArenaModel.h"
#include "features/tower/ClimbingTowerModel.h"

namespace Kiv::UI {

PurchaseLimit ShopGoods::limit(const AccountModel& account) const {
  auto history = account.FindPurchaseHistoryItem(id, int(shop));
  return {buyCountLimit, history ? history->purchaseCount : 0};
}

std::string ShopGoods::limitText(const AccountModel& account) const {
  PurchaseLimit limited = limit(account);
  return format(ToLang(format("SHOP_GIFT_LIMIT_{0}", int(period))), limited.text(), limited.left());
}

int ShopGoods::costPicture(int token) const {
  if (costId == GameConstants::ITEM_EXCHANGE_TOKEN) return token;
  return shop == ShopTypeNew::SHOP_PAGODA && Currency(costId) == Currency::PAGODA ? token + 1 : costId;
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
      return {};
  }
}

std::string ShopRules::PriceText(float price) {
  return ToMNumber(int(std::clamp<double>(price, INT32_MIN, INT32_MAX)));
}

Opt<std::string> ShopRules::TimeLeftText(int64_t milliseconds, std::string_view days) {
  constexpr int64_t secondMs = 1000, hourMs = 3'600'000;
  if (milliseconds < secondMs) return {};
  if (milliseconds < dayMs) return UITools::formatUITimeHHMMSS(milliseconds / secondMs);
  return format(ToLang(days), milliseconds / dayMs, milliseconds % dayMs / hourMs);
}

}  // namespace Kiv::UI
