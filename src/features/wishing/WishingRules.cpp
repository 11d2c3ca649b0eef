#include "features/wishing/WishingRules.h"

#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"

namespace Kiv::UI {

int WishingRules::Price(WishingLotteryType kind, int times) {
  using namespace ConfigConstants;
  auto tables = GameConfigMgr::Instance();
  bool isMany = times != 1;
  switch (kind) {
    case WishingLotteryType::COIN:
      return tables->GlobalParam(isMany ? WISH_COST_COIN_TEN : WISH_COST_COIN_ONCE);
    case WishingLotteryType::GEM_TICKET:
      return tables->GlobalParam(WISH_COST_GEM_TICKET) * (isMany ? manyDraws : 1);
    default:
      return tables->GlobalParam(WISH_COST_TICKET) * (isMany ? manyCardDraws : 1);
  }
}

}  // namespace Kiv::UI
