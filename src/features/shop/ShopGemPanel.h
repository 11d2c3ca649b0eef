#pragma once
#include "config/Shops.h"
#include "features/shop/ShopBindings.h"
#include "features/shop/ShopRules.h"

namespace Kiv::UI {

/// A pack of gems, or the card of the month.
class ShopGemItem : public Shows<Ref<ConfigShopRecharge>, UI::View::UIShopGemItem> {
 public:
  BuyAction OnBuy;
  Action<> OnShowDesc;
  Ref<ConfigShopRecharge> configShopRecharge;

  void OnInitialize() override;
  /// What the row says.
  void RefreshItemView();
  /// What the account says.
  void Refresh() override;

 private:
  ShopGoods goods() const { return ShopGoods::Of(ShopTypeNew::SHOP_RECHARGE, configShopRecharge); }
  void buy() { goods().orderOne(OnBuy); }
  /// The account decides whether it is red.
  void showPrice() { ShownPrice{TextPice, ImageBuyType}.show(*mvc.lock(), goods()); }
  void showMonthlyCard();
  void showPack(const ConfigShopRecharge& row);

  Ref<AccountModel> accountModel;
};

class ShopGemPanel : public UI::View::UIShopGemPanel {
 public:
  BuyAction OnBuy;
  Action<const std::string&> OnShowDesc;
  List<Ref<ShopGemItem>> shopGemItems;

  void OnInitialize() override { CreateShopGemItem(); }
  void Refresh() override;
  void CreateShopGemItem();
  void OnBuyItem(
      ShopTypeNew shopType, int productId, int number, int costId, float price, const std::string& name);
};

}  // namespace Kiv::UI
