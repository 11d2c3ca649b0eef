#pragma once
#include "config/Shops.h"
#include "features/shop/ShopBindings.h"

namespace Kiv::UI {

/// Asks how many of some goods of the older shops the player wants. Only scripts sell with it.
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
