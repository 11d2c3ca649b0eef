#pragma once
#include "features/shop/MallModel.h"
#include "features/shop/ShopBindings.h"
#include "features/tower/ClimbingTowerModel.h"

namespace Kiv::UI {

/// A tab of the shop.
class ShopButtonView : public UI::View::UIShopButton {
 public:
  ShopTypeNew shopType{};
  int activityId = 0;  ///< the row of an activity or wishing pack
  int sort = 0;        ///< the place of its shop among the shops, from 1
  Action<ShopTypeNew, int> OnTab;

  void OnInitialize() override;
  using UIShopButton::SetData;
  void SetData(ShopTypeNew shopTypeNew, int id, int sort);
  void SetRedDot();
  void SetChosen(bool isChosen);

 private:
  bool hasNews() const;

  Ref<AccountModel> accountModel;
  Ref<MallModel> mallModel;
};

/// An empty cell for the lists of scripts.
class ShopBgItem : public UI::View::UIShopBgItem {
 public:
  void SetActive(bool) override {}
  void SetData(Value) override {}
};

/// The frame of the shop: its tabs and what the player can pay with. The controller puts the pages into it.
class ShopPanel : public UI::View::UIShopPanel, public IShopHeader {
 public:
  Action<ShopTypeNew, int> OnTab;
  Action<> OnCloseView, RefreshShopButtonRedDot;
  bool isInitParms = false;  ///< the shop was opened on the tab that the data names: shop and pack
  List<Ref<ShopButtonView>> shopButtons;
  Ref<ShopButtonView> currentFirstButton;

  void OnInitialize() override;
  void Refresh() override;
  void OnShown() override;
  void OnButtonTab(ShopTypeNew shopType, int id);
  /// Whether the player can choose it.
  bool HasTab(ShopTypeNew shopType, int id) const;
  void RefreshShopRes() override;
  void RefreshShopRedDot();
  /// The player has seen what is new in this shop.
  void ClearRedDot(ShopTypeNew shopType);

 private:
  void CreateButton();
  void InitUI();
  void BuildingIsUnlock();
  void RefreshcurrentFirstButton();
  bool isOffered(const ShopButtonView& tab) const;
  bool isSoldOut(ShopTypeNew shopType, int id) const;
  bool stands(BUILD_CATEGORY building) const;
  void goTo(ShopTypeNew shopType, int id);

  List<ShopTypeNew> buttonSorts{
      ShopTypeNew::SHOP_ACTIVITY, ShopTypeNew::SHOP_WISHING,  ShopTypeNew::SHOP_VIP,
      ShopTypeNew::SHOP_GIFT,     ShopTypeNew::SHOP_RECHARGE, ShopTypeNew::SHOP_BLACK_MARKET,
      ShopTypeNew::SHOP_ARENA,    ShopTypeNew::SHOP_EXCHANGE, ShopTypeNew::SHOP_PAGODA};
  Ref<AccountModel> accountModel;
  Ref<MallModel> mallModel;
};

}  // namespace Kiv::UI
