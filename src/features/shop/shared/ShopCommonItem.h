#pragma once
#include "config/Shops.h"
#include "features/shop/ShopBindings.h"
#include "features/shop/ShopRules.h"

namespace Kiv::UI {

/// Goods of the black market, the exchange, the arena or the tower. Its data is their row.
class ShopCommonItem : public UI::View::UIShopCommonItem {
 public:
  GoodsBuyAction OnBuy;
  ShopTypeNew shopTypeNew{};
  int id = 0, costId = 0;
  float cost = 0;

  /// Shows rows on a page that has the cell's layout among its dependencies. Cells are made as they are
  /// needed, and those that are too many are hidden.
  static void Fill(MVCViewBase& page, List<Ref<ShopCommonItem>>& cells, const Ref<Node>& parent,
                   const List<Value>& rows, const GoodsBuyAction& onBuy);

  void OnInitialize() override;
  /// Setting the data alone shows nothing.
  void RefreshItemView();
  void RefreshExchangItem(const Ref<ConfigShopExchange>& row);
  void RefreshBlackMarketItem(const Ref<ConfigShopBlackMarket>& row);
  void RefreshArenaItem(const Ref<ConfigShopArena>& row);
  void RefreshPagodaItem(const Ref<ConfigShopPagoda>& row);
  /// With none left it is sold out.
  void SetButtonGray(int num);

 private:
  void show(const ShopGoods& goods, const std::string& bonus);

  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::UI
