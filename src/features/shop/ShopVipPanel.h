#pragma once
#include "config/Shops.h"
#include "features/shop/MallModel.h"
#include "features/shop/ShopBindings.h"
#include "features/shop/ShopRules.h"

namespace Kiv::UI {

/// Sells a month as a VIP, and hands out what VIPs get every day.
class ShopVipPanel : public UI::View::UIShopVipPanel {
 public:
  BuyAction OnBuy;
  Action<> OnClaim;
  Action<const std::string&> ShowDescMsg;
  Ref<ConfigShopVip> configShopVip;

  void OnInitialize() override;
  void InitUI();
  void Refresh() override;
  void OnUpdate() override;
  void OnBuyOnclick() { goods().orderOne(OnBuy); }
  void OnClaimClick() { OnClaim(); }
  /// 9 is "09".
  static std::string unitformat(int n) { return format(n >= 0 ? "{0:D2}" : "{0}", n); }

 private:
  ShopGoods goods() const { return ShopGoods::Of(ShopTypeNew::SHOP_VIP, configShopVip); }
  bool rewardWaits() const { return mvc->Find<MallModel>()->VipRewardWaits(); }

  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::UI
