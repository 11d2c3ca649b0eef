#pragma once
#include "core/AccountModel.h"
#include "framework/Prelude.h"

// What wishes cost, and how they are shown.

namespace Kiv::UI {

/// The tabs of the altar. They are not numbered as the kinds of draws are.
enum class WishingLotteryButtonType : int { NONE = 0, COIN = 1, GEM = 2, CARDTICKET = 3, VOUCHER = 4 };

/// The shows of the wishing scene.
enum class WishingShow : int { None = 0, Star = 1, BlueCard = 2, PurpleCard = 3, Voucher = 4 };

/// Asks for so many draws of a kind.
using DrawAction = Action<WishingLotteryType, int>;

struct WishingRules {
  static constexpr int manyDraws = 10, manyCardDraws = 5;

  /// In coins, gem tickets or cards. Every number of draws but 1 costs as much as the many.
  static int Price(WishingLotteryType kind, int times);
  static bool CanPay(const AccountModel& account, WishingLotteryType kind, int times);
};

}  // namespace Kiv::UI
