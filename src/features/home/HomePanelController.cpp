/*
 * Links the account to the header of the home screen. Registering finds the model, subscribes to
 * the notices that concern the header and then asks for the panel, whose buttons are connected
 * once it has started. From then on control runs both ways: notices make the panel show the
 * account again, and taps on the panel come back here and lead to a shop, the settings or the
 * social binding.
 */
#include "features/home/HomePanelController.h"

#include "features/home/HomePanel.h"
#include "features/services/shared/SocialBinding.h"
#include "features/shop/shared/OpenShop.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/Ask.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;

void HomePanelController::OnRegister() {
  MVCController::OnRegister();
  accountModel = mvc->Find<AccountModel>();
  notifier->AddNotify(S2C_SYNC_BASIC, {this, &HomePanelController::OnSyncBasic})
      .AddNotify(ENERGY_AUTO_RELY_PANEL_OPENL, {this, &HomePanelController::OpenHomePanelTimer})
      .AddNotify(SOCIAL_ACCOUNT_CHANGED, {this, &HomePanelController::RefreHomePanel})
      .AddNotify(REFRESH_PANEL, {this, &HomePanelController::RefreHomePanel});
  auto request = viewManager->ShowView<HomePanel>();
  request->data = accountModel->GameAccount;
  // The handlers need a panel to be attached to, so they wait for its start; the account already
  // goes along in data.
  request->onStart = {this, &HomePanelController::OnPanelShowDone};
}

void HomePanelController::OnPanelShowDone(HomePanel& panel) {
  panel.OnGotoSetting = {this, &HomePanelController::GotoSettings};
  panel.OnGotoCoinShop = {this, &HomePanelController::GotoCoinShop};
  panel.OnGotoGemShop = {this, &HomePanelController::GotoGemShop};
  panel.OnGotoEnergyShop = {this, &HomePanelController::GotoEnergyShop};
  panel.OnCompleteTimer = {this, &HomePanelController::SetAccountOpenTimer};
  panel.OnFaceBook = {this, &HomePanelController::OnFacebookConnet};
  panel.SetGameAccount(accountModel->GameAccount);
  panel.UpdatePlayerHud(accountModel->GameAccount);
}

// Looks the panel up at each call instead of keeping it. The result may be null, so the handlers
// of notices test it before use.
Ref<HomePanel> HomePanelController::panel() const { return viewManager->FindView<HomePanel>(); }

void HomePanelController::OnSyncBasic() {
  if (auto shown = panel()) shown->UpdatePlayerHud(accountModel->GameAccount);
}

void HomePanelController::OpenHomePanelTimer() {
  auto shown = panel();
  if (!shown) return;
  shown->SetOpenTimer(true);
  shown->UpdatePlayerHud(accountModel->GameAccount);
}

void HomePanelController::RefreHomePanel() {
  if (auto shown = panel()) shown->Refresh();
}

void HomePanelController::OnFacebookConnet() { SocialBinding::Bind(accountModel); }

void HomePanelController::SetAccountOpenTimer() { accountModel->IsOPenAutoRely(false); }

// Ways

void HomePanelController::GotoCoinShop() { OpenShop(ShopTypeNew::SHOP_BLACK_MARKET); }
void HomePanelController::GotoGemShop() { OpenShop(ShopTypeNew::SHOP_RECHARGE); }
// Energy opens the same shop type as coins; only gems lead to the recharge shop.
void HomePanelController::GotoEnergyShop() { OpenShop(ShopTypeNew::SHOP_BLACK_MARKET); }
void HomePanelController::GotoSettings() { notifier->SendNotify(SHOW_SETTING); }
void HomePanelController::GotoClan() { Ask::Tell("COMMON_TIP_COMING_SOON"); }

}  // namespace Kiv::Controllers
