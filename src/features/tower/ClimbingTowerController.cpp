#include "features/tower/ClimbingTowerController.h"

#include "assets/CommonEffectMgr.h"
#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"
#include "features/arena/shared/CheckRankInfoPanel.h"
#include "features/shop/shared/OpenShop.h"
#include "features/teams/shared/ShowFormationArg.h"
#include "features/tower/ClimbingTowerChooseBuffPop.h"
#include "features/tower/ClimbingTowerPanel.h"
#include "features/tower/PagodaRankingPanel.h"
#include "features/tower/shared/ScenePagoda.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/common.h"
#include "ui/dialogs/ArenaHelpPanel.h"

ENGINE_CLASS(Kiv::Scene::View::ScenePagoda, (LumoSDK::Mvc::MVCScene), ())

namespace Kiv::Controllers {

using namespace GameNotifyIds;

void ClimbingTowerController::OnRegister() {
  climbingTowerModel = mvc->Find<ClimbingTowerModel>();
  notifier->AddNotify(RELY_CLIMBING_TOWER_RANKING, {this, &ClimbingTowerController::RelyClimbingTowerRanking})
      .AddNotify(RELY_CLIMBING_TOWER_REWARD, {this, &ClimbingTowerController::RelyReviceReward})
      .AddNotify(S2C_TOWER_CHECK_RANK_INFO, {this, &ClimbingTowerController::RelyCheckRankInfo})
      .AddNotify(REFRESH_PANEL, {this, &ClimbingTowerController::RefreshPanel})
      .AddNotify(S2C_COIN_MODIFY, {this, &ClimbingTowerController::RefreshPanel});
  askForTower();
}

/// The answer opens the screen, anew if need be.
void ClimbingTowerController::askForTower() { climbingTowerModel->RequestData(); }

void ClimbingTowerController::OnDataRefused() {
  constexpr float toReadTheReason = 2;  // seconds
  if (!climbingTowerPanel) timer(this, toReadTheReason, {this, &ClimbingTowerController::BackToPrevScene});
}

// The screen

/// It shows the tower as it was when it opened, so a new one takes the place of the last: behind the team or
/// the shop, if the player is there.
void ClimbingTowerController::ShowClimbingTowerPanel() {
  CloseChooseBuffPanel();
  viewManager->CloseView<ClimbingTowerPanel>();
  auto request = viewManager->ShowOnce<ClimbingTowerPanel>();
  request->onStart = {this, &ClimbingTowerController::wirePanel};
  request->onComplete = [](ClimbingTowerPanel& panel) { panel.node().moveToBack(); };
}

void ClimbingTowerController::wirePanel(ClimbingTowerPanel& panel) {
  climbingTowerPanel = &panel;
  panel.OnShowChooseBuffPanel = {this, &ClimbingTowerController::ShowChooseBuffPanel};
  panel.OnClimbEnd = {this, &ClimbingTowerController::askForTower};
  panel.OnGotoHome = {this, &ClimbingTowerController::BackToPrevScene};
  panel.OnRevice = {this, &ClimbingTowerController::OnReviceReward};
  panel.OnGotoRule = {this, &ClimbingTowerController::OnGotoRule};
  panel.OnGotoShop = {this, &ClimbingTowerController::GotoShop};
  panel.OnGotoRank = {this, &ClimbingTowerController::GotoRank};
  panel.GotoTeam = {this, &ClimbingTowerController::GotoTeam};
  panel.GotoGemShop = {this, &ClimbingTowerController::GotoGemShop};
}

void ClimbingTowerController::RefreshPanel(NotifyArg&) {
  if (climbingTowerPanel) climbingTowerPanel->Refresh();
}

void ClimbingTowerController::GotoTeam() {
  auto formation = make<ShowFormationArg>();
  formation->deployType = DeployType::PVE_CLIMB_TOWER;
  notifier->SendNotify(SHOW_FORMATION, formation);
}

void ClimbingTowerController::OnRequestClimbingTowerBattleFight(int /*configId*/) {
  climbingTowerModel->RequestFight();
}

void ClimbingTowerController::GotoShop() { OpenShop(ShopTypeNew::SHOP_PAGODA); }
void ClimbingTowerController::GotoGemShop() { OpenShop(ShopTypeNew::SHOP_RECHARGE); }
void ClimbingTowerController::OnGotoRule() { ArenaHelpPanel::Show("TEXT_QUEST_TOWER_RULES_DESC"); }

// The choice of a buff

void ClimbingTowerController::ShowChooseBuffPanel() {
  if (isOfferRefused_) return;
  viewManager->ShowOnce<ClimbingTowerChooseBuffPop>()->onStart = {
      this, &ClimbingTowerController::wireBuffChoice};
}

void ClimbingTowerController::wireBuffChoice(ClimbingTowerChooseBuffPop& popup) {
  climbingTowerChooseBuffPop = &popup;
  popup.OnChoose = {this, &ClimbingTowerController::OnBuffRevice};
}

void ClimbingTowerController::OnBuffRevice(int buffId) {
  auto cleared = GameConfigMgr::Instance()->FindConfigPagodaByLevel(
      climbingTowerModel->ClimbingTowerData()->currentLevel);
  if (cleared) return climbingTowerModel->RequestBuff(cleared->id, buffId);
  logWarning(format("buff {0} is chosen after no floor of the tower", buffId));
  OnBuffRefused();
}

/// The offer has ended with its day. One that still stands waits for the player's next visit: he could never
/// leave it here.
void ClimbingTowerController::OnBuffRefused() {
  isOfferRefused_ = true;
  CloseChooseBuffPanel();
  askForTower();
}

void ClimbingTowerController::CloseChooseBuffPanel() {
  climbingTowerChooseBuffPop = nullptr;
  viewManager->CloseView<ClimbingTowerChooseBuffPop>();  // also one that is on its way
}

// The ranking

void ClimbingTowerController::OnRequestClimbingTowerRanking() { climbingTowerModel->RequestRanking(); }

void ClimbingTowerController::RelyClimbingTowerRanking(NotifyArg& arg) {
  auto request = viewManager->ShowOnce<PagodaRankingPanel>(arg.As<List<Ref<DAOPagodaRankDetail>>>());
  request->onStart = {this, &ClimbingTowerController::wireRanking};
}

void ClimbingTowerController::wireRanking(PagodaRankingPanel& panel) {
  panel.OnCheck = {this, &ClimbingTowerController::RequestCheckRankInfo};
}

void ClimbingTowerController::RequestCheckRankInfo(const std::string& uuid) {
  climbingTowerModel->RequestProfile(uuid);
}

void ClimbingTowerController::RelyCheckRankInfo(NotifyArg& arg) {
  auto request = viewManager->ShowOnce<CheckRankInfoPanel>(
      CheckRankingData::FromProfile(arg.As<Ref<Box<JsonValue>>>()->value));
  request->onStart = [](CheckRankInfoPanel& card) { card.UIType = UIPlayerInfoType::Pagoda; };
}

// Rewards of floors

void ClimbingTowerController::OnReviceReward(int /*id*/) { climbingTowerModel->RequestReward(); }

void ClimbingTowerController::RelyReviceReward(NotifyArg& arg) {
  climbingTowerPanel->BtnRevice->node().setActive(false);
  start(openChest(arg.Params), EndWith{climbingTowerPanel});
}

Task<> ClimbingTowerController::openChest(Value rewards) {
  co_await CommonEffectMgr::Instance()->Play(
      "Effect/ui-treasurechest03_all", viewManager->GetLayer(UILayerName::PanelLayer), Vec3(0));
  CommRewardShowcase::Show(rewards);
  climbingTowerPanel->Refresh();
}

}  // namespace Kiv::Controllers
