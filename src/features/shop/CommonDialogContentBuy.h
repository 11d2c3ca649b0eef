#pragma once
#include "config/Shops.h"
#include "core/AccountModel.h"
#include "features/shop/ShopBindings.h"

// A dialog with which scripts sell goods of the older shops. It only asks; who opened it buys.

namespace Kiv::UI {

class CommonDialogContentBuy : public UI::View::UICommonDialogContentBuy {
 public:
  Ref<ConfigShopItem> config;
  std::string content;
  Currency currency{};
  int price = 0, buyCount = 1;
  int AmountBought = 0, AmountLimit = 0;  ///< 0: no limit
  Action<int> OnBuy;
  Action<> OnCancel;

  void OnInitialize() override;
  void RefreshView() override;
  void OnAddCount();
  void OnRemoveCount();

 private:
  void showGoods();

  Ref<CommonItemBox> item;
};

}  // namespace Kiv::UI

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
