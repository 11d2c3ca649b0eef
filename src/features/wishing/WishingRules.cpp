#include "features/wishing/WishingRules.h"

#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "core/GameConstants.h"

namespace Kiv::UI {

using enum WishingLotteryType;

namespace {

/// What the player has to pay such draws with.
int owned(const AccountModel& account, WishingLotteryType kind) {
  switch (kind) {
    case COIN:
      return account.FindCurrencyAmount(Currency::COIN);
    case GEM_TICKET:
      return account.FindItemAmountByConfig(GameConstants::ITEM_GEM_TICKET);
    case BLUE_CAR_TICKET:
      return account.FindItemAmountByConfig(GameConstants::ITEM_BLUE_CARD);
    default:
      return account.FindItemAmountByConfig(GameConstants::ITEM_PURPLE_CARD);
  }
}

}  // namespace

int WishingRules::Price(WishingLotteryType kind, int times) {
  using namespace ConfigConstants;
  auto tables = GameConfigMgr::Instance();
  bool isMany = times != 1;
  switch (kind) {
    case COIN:
      return tables->GlobalParam(isMany ? WISH_COST_COIN_TEN : WISH_COST_COIN_ONCE);
    case GEM_TICKET:
      return tables->GlobalParam(WISH_COST_GEM_TICKET) * (isMany ? manyDraws : 1);
    default:
      return tables->GlobalParam(WISH_COST_TICKET) * (isMany ? manyCardDraws : 1);
  }
}

bool WishingRules::CanPay(const AccountModel& account, WishingLotteryType kind, int times) {
  return owned(account, kind) >= Price(kind, times);
}

}  // namespace Kiv::UI
