#pragma once
#include "config/Shops.h"
#include "features/shop/ShopBindings.h"
#include "features/shop/ShopRules.h"

namespace Kiv::UI {

/// One thing that a gift pack holds.
class ShopGiftSubItem : public Shows<Ref<ConfigShopGiftItem>, UI::View::UIShopGiftSubItem> {
 public:
  Ref<ConfigShopGiftItem> configShopGiftItem;

  void OnInitialize() override { box_ = BindViewComponent<CommonRewardItemBox>(commonRewardItemBox); }
  void RefreshView() override { RefreshShopView(); }
  void RefreshShopView();
  void InitUI();

 private:
  Ref<CommonRewardItemBox> box_;
};

/// A gift pack. When it is sold out, it counts down to the end of its period.
class ShopGiftItem : public UI::View::UIShopGiftItem {
 public:
  BuyAction OnBuy;
  Ref<ConfigShopGift> configShopGift;
  bool isOpenTimer = false;

  /// Shows nothing yet.
  void SetData(Value row) override;
  void OnInit();
  void RefreshShopView();
  void InitGiftItemUI();
  void CreateShopGiftSubItem();
  void RefreshBuyBtnStatus();

  void OnUpdate() override { Timer(); }
  void Timer();
  void TimeTypeTimer();
  void DailyTypeTimer(DateTime target);

 private:
  ShopGoods goods() const { return ShopGoods::Of(ShopTypeNew::SHOP_GIFT, configShopGift); }
  void showTimeLeft(int64_t milliseconds);

  Ref<AccountModel> accountModel;
  Cells<ShopGiftSubItem> shopGiftSubItems;
};

/// The gift packs: first those that can be bought, then those that will come back. After that each keeps its
/// place, so that a purchase moves no other under the finger.
class ShopGiftPanel : public UI::View::UIShopGiftPanel {
 public:
  BuyAction OnBuy;

  void OnInitialize() override;
  void Refresh() override;
  void CreateShopGemItem();
  void OnShopGiftItemActive(IUIScrollItem& cell);

 private:
  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::UI
