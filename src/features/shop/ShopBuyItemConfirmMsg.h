/*
 * Keeps the state of a dialog in which the player picks how many to buy: the goods, the price of
 * one, the count so far and MaxNum, which is 99 unless set otherwise. The buttons for more and
 * less don't change buyNum themselves but hand the wished count to choose().
 */
#pragma once
#include "config/Shops.h"
#include "features/shop/ShopBindings.h"
#include "features/shop/ShopRules.h"

namespace Kiv::UI {

/// Asks how many the player wants. Its data is the row of the goods.
class ShopBuyItemConfirmMsg : public UI::View::UIShopBuyItemConfirmMsg {
 public:
  static constexpr int withoutLimit = 99;

  BuyAction OnBuy;
  int MaxNum = withoutLimit, buyNum = 1;
  ShopTypeNew shopTypeNew{};
  int id = 0, costId = 0;
  float cost = 0;  ///< of one, after the cut-off
  std::string shopItemName;

  void OnInitialize() override;
  void Refresh() override;
  void RefreshBlackMarket(const Ref<ConfigShopBlackMarket>& row);
  void RefreshExchange(const Ref<ConfigShopExchange>& row);
  void RefreshArena(const Ref<ConfigShopArena>& row);
  void RefreshPagoda(const Ref<ConfigShopPagoda>& row);

  void SliderChangeValue(float value);
  // With a buyNum of 1 this asks choose() for 2 and OnReduce() asks it for 0, so choose() also
  // receives counts out of range.
  void OnAdd() { choose(buyNum + 1); }
  void OnReduce() { choose(buyNum - 1); }
  void RefreshAddAndReduceBtnStatus();
  void OnBuyItemClick();
  void CloseThisView() { viewManager()->CloseView(*this); }

 private:
  void show(const ShopGoods& goods, const std::string& bonus);
  void choose(int count);

  Ref<AccountModel> accountModel;
  Ref<CommonItemBox> box_;
  ShopGoods goods_;
};

}  // namespace Kiv::UI
