#pragma once
#include "config/Shops.h"
#include "features/shop/ShopBindings.h"
#include "features/shop/ShopRules.h"

// The pages of packs that have a tab of their own. Their data is the id of the pack's row.

namespace Kiv::UI {

class ShopActivityPanel : public Shows<int, UI::View::UIShopActivityPanel> {
 public:
  BuyAction OnBuy;
  Ref<ConfigShopActivity> configShopActivity;
  Ref<RewardItem> rewardItem;              ///< the main one
  List<Ref<CommonRewardItemBox>> rewards;  ///< the others

  void OnInitialize() override;
  void Refresh() override;
  void InitMainGift();
  void InitGetItem();
  void InitUI();
  void ShowMainImageDesc();

 private:
  ShopGoods goods() const { return ShopGoods::Of(ShopTypeNew::SHOP_ACTIVITY, configShopActivity); }
  void label(int place, const Ref<RewardItem>& reward);

  Ref<AccountModel> accountModel;
};

class ShopWishingGiftPanel : public Shows<int, UI::View::UIShopWishingGiftPanel> {
 public:
  BuyAction OnBuy;
  Ref<ConfigShopWishing> configShopWishing;

  void OnInitialize() override;
  void Refresh() override;
  void InitUI();

 private:
  ShopGoods goods() const { return ShopGoods::Of(ShopTypeNew::SHOP_WISHING, configShopWishing); }

  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::UI
