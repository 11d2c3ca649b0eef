#pragma once
#include "framework/Prelude.h"

namespace Kiv::Game::Enum {

/// The shops, as the server numbers them.
enum class ShopTypeNew : int {
  NONE = 0,
  SHOP_BLACK_MARKET = 1,
  SHOP_ARENA = 2,
  SHOP_GUILD = 3,
  SHOP_EXCHANGE = 4,
  SHOP_RECHARGE = 5,
  SHOP_GIFT = 6,
  SHOP_ACTIVITY = 7,
  SHOP_VIP = 8,
  SHOP_PAGODA = 9,
  SHOP_WISHING = 10,
  GUILD = 11,
};

}  // namespace Kiv::Game::Enum

namespace Kiv::UI {

/// Orders goods: the shop, the id of their row, how many, the cost id, the price of one, and their name.
using BuyAction = Action<ShopTypeNew, int, int, int, float, const std::string&>;
/// The same without the name, for goods of which the player is then asked how many he wants.
using GoodsBuyAction = Action<ShopTypeNew, int, int, int, float>;

}  // namespace Kiv::UI
