#pragma once
#include "features/shop/shared/ShopCommonItem.h"

// The pages that list goods of which the player may buy several.

namespace Kiv::UI {

/// What the server has drawn for the player, and how long it stays.
class ShopBlackmarketPanel : public UI::View::UIShopBlackmarketPanel {
 public:
  GoodsBuyAction OnBuy;
  Action<> OnRefreshShop;
  List<Ref<ShopCommonItem>> shopCommonItems;
  bool isSendRefresh = true;  ///< new goods are asked for once when these are over

  void OnInitialize() override;
  void Refresh() override { CreateShopGemItem(); }
  void OnUpdate() override;
  void CreateShopGemItem();

 private:
  /// When the goods of the account change; 0 without any.
  int64_t refreshTime() const;

  Ref<AccountModel> accountModel;
  int64_t shownUntil_ = 0;
};

/// What exchange tokens still buy.
class ShopExchangePanel : public UI::View::UIShopExchangePanel {
 public:
  GoodsBuyAction OnBuy;
  List<Ref<ShopCommonItem>> shopCommonItems;

  void OnInitialize() override { accountModel = mvc->Find<AccountModel>(); }
  void Refresh() override { CreateShopExchangeItem(); }
  void CreateShopExchangeItem();

 private:
  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::UI
