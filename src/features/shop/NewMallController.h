#pragma once
#include "features/shop/MallModel.h"
#include "framework/mvc/MVCComponents.h"
#include "ui/widgets/TabPanels.h"

namespace Kiv::UI {
class ShopActivityPanel;
class ShopArenaPanel;
class ShopBlackmarketPanel;
class ShopBuyItemConfirmMsg;
class ShopExchangePanel;
class ShopGemPanel;
class ShopGiftPanel;
class ShopPagodaPanel;
class ShopPanel;
class ShopVipPanel;
class ShopWishingGiftPanel;
}  // namespace Kiv::UI

namespace Kiv::Controllers {

/// Opens the shop and its pages, and leads every purchase from its button to its rewards.
class NewMallController : public MVCController {
 public:
  std::string CurrentOrderId;

  // Its pages, each from the first choice of its tab until the shop closes
  Weak<ShopActivityPanel> shopActivityPanel;
  Weak<ShopArenaPanel> shopArenaPanel;
  Weak<ShopBlackmarketPanel> shopBlackMarketPanel;
  Weak<ShopExchangePanel> shopExchangPanel;
  Weak<ShopGemPanel> shopGemPanel;
  Weak<ShopGiftPanel> shopGiftPanel;
  Weak<ShopPagodaPanel> shopPagodaPanel;
  Weak<ShopVipPanel> shopVipPanel;
  Weak<ShopWishingGiftPanel> shopWishingGiftPanel;

  // The shop and its pages
  void ShowShopPanel(NotifyArg& arg);
  void ShowCurrencyShop(NotifyArg& arg);
  void OnPanelTab(ShopTypeNew shopType, int id);
  void RefreshShopSubPanel(NotifyArg& arg);
  void RefreshShopPanel();
  void RefreshShopButtonRedDot();
  void OnShowDesc(const std::string& text);
  void CloseView();

  // A purchase, step by step
  void RequestCreateOrderOfSelectNum(
      ShopTypeNew shopTypeNew, int productId, int num, int costType, float cost);
  /// `cost` is the price of one.
  void RequestCreateOrder(
      ShopTypeNew shopTypeNew, int productId, int num, int costType, float cost, const std::string& name);
  /// Tells the player when it is not.
  bool isResEnough(int costType, float cost);
  void RelyCreateOrder(NotifyArg& arg);
  void RelyFulfilledOrder(NotifyArg& arg);

  void RequestVipClaim();
  void ShopVipClaimItem(NotifyArg& arg);
  void RequstRefreshBlackMarketShop();
  void RequestRefreshArenaShop();
  void RequestRefreshPagodaShop();

 protected:
  void OnRegister() override;

 private:
  void OnShopShown(ShopPanel& panel, const Value& wish);
  void wireShop(ShopPanel& panel);
  void openPage();
  template <class Page>
  void open(Weak<Page>& field);
  void enterPage();
  void wire(ShopActivityPanel& page);
  void wire(ShopArenaPanel& page);
  void wire(ShopBlackmarketPanel& page);
  void wire(ShopExchangePanel& page);
  void wire(ShopGemPanel& page);
  void wire(ShopGiftPanel& page);
  void wire(ShopPagodaPanel& page);
  void wire(ShopVipPanel& page);
  void wire(ShopWishingGiftPanel& page);

  void wireDialog(ShopBuyItemConfirmMsg& dialog);
  void tellShortage(int costType, float cost);
  void goToGems();

  Ref<AccountModel> accountModel;
  Ref<MallModel> mallModel;
  Ref<ShopPanel> shopPanel;
  Ref<MVCViewBase> crtView;
  Ref<TabPanels> tabs_;
  ShopTypeNew chosenShop_{};
  int chosenPack_ = 0;
  List<NotifyCallback> onLeft_;  // of whoever sent the player here for a currency

  /// The last order, when it costs real money: the tracking hears of those.
  struct MoneyOrder {
    std::string name;
    float price = 0;
    std::string orderId{};
  };
  Opt<MoneyOrder> forMoney_;
};

}  // namespace Kiv::Controllers
