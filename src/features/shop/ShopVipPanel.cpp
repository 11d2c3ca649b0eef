/*
 * Sells VIP time and shows either the daily reward to claim or the time until the next one.
 * Refresh() draws the state of the account, and OnUpdate() compares that picture with the current
 * state, redraws it when they differ, and keeps the countdown going.
 */
#include "features/shop/ShopVipPanel.h"

#include "assets/EffectLoader.h"
#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/ConfigConstants.h"
#include "core/GameContext.h"
#include "framework/mvc/IMVCViewManager.h"

namespace Kiv::UI {

void ShopVipPanel::OnInitialize() {
  configShopVip = GameConfigMgr::Instance()->GetConfigShopVip();
  // Leaves before the update hook and the taps are set up, because both lead to goods(), which
  // reads this row.
  if (!configShopVip) return viewManager()->CloseView(*this);  // nothing is sold to VIPs
  accountModel = mvc->Find<AccountModel>();
  EnableUpdateHook();
  OnTap(ButtonBuy, {this, &ShopVipPanel::OnBuyOnclick});
  OnTap(ButtonClaim, {this, &ShopVipPanel::OnClaimClick});
  OnTap(BtnDesc, {this, [this] { ShowDescMsg("SHOP_VIP_TIPS"); }});
  ShowPicture(Bg, "Background/vipBg");
  InitUI();
}

void ShopVipPanel::InitUI() {
  EffectParent->componentOrAdd<EffectLoader>()->Load("Effect/ui_vip_01");
  ShowPicture(PlayerIcon, "PlayerIcon/6");
  auto amount = [](int constant) { return ToMNumber(GameConfigMgr::Instance()->GlobalParam(constant)); };
  TextArenaEnergy->setText(amount(ConfigConstants::VIP_ARENA_ENERGY_INC));
  TextEnergy->setText(amount(ConfigConstants::VIP_ENERGY_INC));
  TextDungeon->setText(amount(ConfigConstants::VIP_ADD_DUNGEON_COUNT));
}

void ShopVipPanel::Refresh() {
  ShownPrice{TextBuyPice, ImageBuyType}.show(*mvc.lock(), goods());
  int64_t left = accountModel->GameAccount->flags->vipTime - ServerTimeMills();
  // A VIP sees the claim button while a reward waits and the countdown otherwise. Without VIP time
  // the inactive mark shows, and the text of the days left is hidden.
  bool isVip = left > 0;
  TextTimeLeft->setText(format(ToLang("SHOP_VIP_TIME_LEFT"), ShopRules::DaysLeft(left)));
  TextTimeLeft->node().setActive(isVip);
  ButtonClaim->node().setActive(rewardWaits());
  Timer->setActive(isVip && !rewardWaits());
  ImageInactive->setActive(!isVip);
}

void ShopVipPanel::OnUpdate() {
  // The nodes serve as the memory of what was drawn last, so no separate flags are needed. The
  // second check catches both a reward that has arrived and one that was claimed.
  bool hasRunOut = TextTimeLeft->node().active() && !accountModel->IsVip();
  bool isNewDay = ButtonClaim->node().active() != rewardWaits();
  if (hasRunOut || isNewDay) Refresh();
  if (rewardWaits()) return;
  auto server = GameContext::Instance();
  // 3725 seconds become "01:02:05": 3725 / 3600 is 1, 62 % 60 is 2, and 3725 % 60 is 5.
  int left = int(server->NextRefreshTime().msSince(server->ServerTime()) / 1000);
  TextTime->setText(
      format("{0}:{1}:{2}", unitformat(left / 3600), unitformat(left / 60 % 60), unitformat(left % 60)));
}

}  // namespace Kiv::UI
