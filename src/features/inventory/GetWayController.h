#pragma once
#include "core/AccountModel.h"
#include "features/inventory/GetWayPanel.h"
#include "features/inventory/ShowLackPopup.h"
#include "features/shop/shared/OpenShop.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Helps a player who cannot pay: tells what is missing (SHOW_LACK_ITEM) and where it can be had
/// (SHOW_GETWAY), buys or combines it, or leads to where it drops. The callbacks of both run when he comes
/// back from there.
class GetWayController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  // The views
  void ShowGetWay(NotifyArg& arg) { showWays(arg.As<Ref<CombineNeedItemData>>(), arg.Callback); }
  void showWays(const Ref<CombineNeedItemData>& lack, NotifyCallback onBack = {});
  void ShowGetWayDone(GetWayPanel& panel);
  void RefreshPanel();
  void OnBack();
  void ShowLackItemPanel(NotifyArg& arg);
  void ShowLackItemPanelDone(ShowLackPopup& popup);
  void OnObtain(const Ref<CombineNeedItemData>& lack);
  void CloseLackItemPanel() { viewManager->CloseView<ShowLackPopup>(); }

  // Buying and making
  void Buy(const Ref<ObtainInfo>& offer);
  void OnBuyMultiResource(const List<int>& ids, const List<int>& orders, const List<int>& counts);
  void requestPurchase(const List<int>& ids, const List<int>& orders, const List<int>& counts);
  void OnBuyItemSuccess(const JsonValue& reply);
  void QuickCombine(const Ref<ConfigSubCombine>& recipe, int combineId);
  void OnQuickCombined(int itemId);

  // Other screens
  void GoQuest(const Ref<StageInfo>& stage);
  void GoDungeon(int difficulty, int dungeonId);
  void GoCombine();
  void GoResolve();
  void goToWorkshop(NotifyId screen, Value menu);
  void GotoCoinShop() { OpenShop(ShopTypeNew::SHOP_BLACK_MARKET); }
  void GotoGemShop() { OpenShop(ShopTypeNew::SHOP_RECHARGE); }
  void GotoEnergyShop() { OpenShop(ShopTypeNew::SHOP_BLACK_MARKET); }

  Ref<AccountModel> accountModel;
  NotifyCallback onBack_;      // of whoever asked for the ways
  NotifyCallback onLackLeft_;  // of whoever told what is missing, also above the ways
};

}  // namespace Kiv::Controllers
