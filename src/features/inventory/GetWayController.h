#pragma once
#include "core/Rewards.h"
#include "features/inventory/GetWayPanel.h"
#include "features/inventory/ShowLackPopup.h"
#include "features/shop/shared/ShopTypes.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/mvc/IMVCViewManager.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Helps a player who cannot pay: tells what is missing (SHOW_LACK_ITEM) and where it can be had
/// (SHOW_GETWAY), buys or combines it, or leads to where it drops.
class GetWayController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  void ShowGetWay(NotifyArg& arg) { ShowGetWay(arg.As<Ref<CombineNeedItemData>>()); }
  void ShowGetWay(const Ref<CombineNeedItemData>& lack);
  void ShowGetWayDone(GetWayPanel& panel);
  void ShowLackItemPanel(NotifyArg& arg);
  void ShowLackItemPanelDone(ShowLackPopup& popup);
  void closeLackPopup();
  void RefreshPanel();

  void Buy(const Ref<ObtainInfo>& offer);
  void OnBuyMultiResource(const List<int>& ids, const List<int>& orders, const List<int>& counts);
  void requestPurchase(const List<int>& ids, const List<int>& orders, const List<int>& counts);
  void OnBuyItemSuccess(const JsonValue& reply);
  void QuickCombine(const Ref<ConfigSubCombine>& recipe, int combineId);

  void GoQuest(const Ref<StageInfo>& stage);
  void GoDungeon();
  void goToWorkshop(NotifyId screen, Value menu);
  void goToShop(ShopTypeNew tab) { notifier->SendNotify(GameNotifyIds::SHOW_SHOP_PANEL, int(tab), 0); }

  Ref<AccountModel> accountModel;
  // On their way or open; none when they were closed here.
};

}  // namespace Kiv::Controllers
