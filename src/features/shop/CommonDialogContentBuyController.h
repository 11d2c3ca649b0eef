#pragma once
#include "features/shop/CommonDialogContentBuy.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Of SHOW_BUY_DIALOG.
struct BuyMessage : Object {
  std::string msg;
  Ref<ConfigShopItem> item;
  Action<int> OnBuy;  ///< with the count, when the player can pay for it
  int amountLimit = 0, amountBought = 0;
};

/// Of SHOW_QUICK_BUY_DIALOG, which is retired.
struct QuickBuyMessage : Object {
  ShopType type{};
  std::string msg;
  int level = 0;
  Action<const JsonValue&> onSucccess;
};

/// Opens the buy dialog and sees whether the player can pay. Who sent the message buys.
class CommonDialogContentBuyController : public MVCController {
 public:
  void ShowBuyDialog(NotifyArg& arg);
  void ShowQuickBuy(NotifyArg& arg);

 protected:
  void OnRegister() override;

 private:
  void wire(CommonDialogContentBuy& dialog, const Ref<BuyMessage>& message);
  void buy(const BuyMessage& message, int count);
};

}  // namespace Kiv::Controllers
