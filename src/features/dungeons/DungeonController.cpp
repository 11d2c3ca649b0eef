/*
 * Opens the dungeon list on registration, then answers messages that ask for the list or for the
 * page of one dungeon. The view manager supplies both views, and their actions are assigned
 * through onStart, so a tap travels from the view back to this class and on as a shop, formation
 * or battle request. Formation and battle first pass through MeetConditions, which shows the
 * reason for a refusal. Changes of coins, items or day flags refresh whichever views are found.
 */
#include "features/dungeons/DungeonController.h"

#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"
#include "features/dungeons/DungeonPanel.h"
#include "features/dungeons/DungeonRules.h"
#include "features/dungeons/shared/SceneDungeon.h"
#include "features/shop/shared/OpenShop.h"
#include "features/teams/shared/ShowFormationArg.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"

ENGINE_CLASS(Kiv::Scene::View::SceneDungeon, (LumoSDK::Mvc::MVCScene), ())

namespace Kiv::Controllers {

using namespace GameNotifyIds;

void DungeonController::OnRegister() {
  // Has to be found before a level can be tapped: MeetConditions and OnFormation dereference it
  // without a test.
  accountModel = mvc->Find<AccountModel>();
  // The data messages at the end share one handler that redraws all the figures, so the views need
  // not know which of them changed.
  notifier->AddNotify(SHOW_DUNGEON_PANEL, {this, &DungeonController::EventShowDungeonPanel})
      .AddNotify(CONTINUE_SHOW_DUNGEON_PANDEL, {this, &DungeonController::BattleContinueShowPanel})
      .AddNotify(SHOW_DUNGEON, {this, &DungeonController::EventShowDungeonPanel})
      .AddNotify(SHOW_DUNGEON_SHOWINFOPANEL, {this, &DungeonController::EventShowDungeonInfoPanel})
      .AddNotify(S2C_COIN_MODIFY, {this, &DungeonController::refreshRes})
      .AddNotify(S2C_SYNC_ITEM, {this, &DungeonController::refreshRes})
      .AddNotify(GAME_ACCOUNT_DAYFLAGS_CHANGED, {this, &DungeonController::refreshRes});
  ShowDungeonPanel();
}

// The views

void DungeonController::ShowDungeonPanel() {
  // Sent on each path that opens the list, registration and messages included, not just after a
  // tap.
  notifier->SendNotify(TRACK_EVENT_UI_CLICK, "dungeon.panel", NSThirdSDK::TrackEventUiClick::EVERY_CLICK);
  viewManager->ShowOnce<DungeonPanel>()->onStart = {this, &DungeonController::wireList};
}

void DungeonController::wireList(DungeonPanel& panel) {
  panel.OnShowInfo = {this, &DungeonController::ShowDungeonShowInfoPanel};
  panel.OnAddEnergy = {this, &DungeonController::OnAddEnergy};
  panel.GotoHome = {this, &DungeonController::GotoHome};
}

void DungeonController::EventShowDungeonPanel(NotifyArg&) { ShowDungeonPanel(); }

void DungeonController::BattleContinueShowPanel(NotifyArg& arg) {
  // The order matters: the page is opened second so that it lies over the list. A null config
  // leaves the list alone on the screen.
  ShowDungeonPanel();
  ShowDungeonShowInfoPanel(arg.Params.to<Ref<ConfigDungeon>>());
}

void DungeonController::EventShowDungeonInfoPanel(NotifyArg& arg) {
  // The message carries an id. If the lookup yields null, nothing happens and a page that is
  // already open stays.
  ShowDungeonShowInfoPanel(GameConfigMgr::Instance()->FindDungeon(arg.As<int>()));
}

void DungeonController::ShowDungeonShowInfoPanel(const Ref<ConfigDungeon>& config) {
  // Tested before the old page is closed, so a null config does not cost the player the page in
  // view.
  if (!config) return;
  viewManager->CloseView<DungeonShowInfoPanel>();  // a page keeps the kind that it was made for
  auto request = viewManager->ShowOnce<DungeonShowInfoPanel>(config);
  request->onStart = {this, &DungeonController::wirePage};
}

void DungeonController::wirePage(DungeonShowInfoPanel& panel) {
  panel.OnGo = {this, &DungeonController::OnGoWar};
  panel.OnFormation = {this, &DungeonController::OnFormation};
  panel.OnAddEnergy = {this, &DungeonController::OnAddEnergy};
  panel.OnCloseView = {this, &DungeonController::CloseDungeonShowInfoPanel};
}

void DungeonController::refreshRes() {
  // Either view may be absent, so each is looked up anew and refreshed on its own.
  if (auto list = viewManager->FindView<DungeonPanel>()) list->RefreshRes();
  if (auto page = viewManager->FindView<DungeonShowInfoPanel>()) page->RefreshRes();
}

void DungeonController::OnAddEnergy() { OpenShop(ShopTypeNew::SHOP_BLACK_MARKET); }

// Into a battle

void DungeonController::OnGoWar(const Ref<ConfigDungeon>& config) {
  // The page has already tested the calendar and the level lock; energy, the required stage and
  // entries or keys are tested here. The config is that of the chosen level, so its id names the
  // level to fight.
  if (MeetConditions(config)) notifier->SendNotify(REQUEST_BATTLE_START, BattleType::DUNGEON, config->id);
}

void DungeonController::OnFormation(const Ref<ConfigDungeon>& config) {
  if (!MeetConditions(config)) return;
  // A formation needs two heroes: one is refused, two pass.
  if (accountModel->GameAccount->heros.size() < 2)
    return notifier->SendNotify(SHOW_POPUP_MSG, "TEXT_QUEST_DEPLOY_LIMIT");
  auto formation = make<ShowFormationArg>();
  formation->deployType = DeployType::DUNGEON;
  formation->ConfigId = config->id;
  notifier->SendNotify(SHOW_FORMATION, formation);
}

bool DungeonController::MeetConditions(const Ref<ConfigDungeon>& config) {
  // Holds the first obstacle found, so one tap brings at most one popup. An empty value means that
  // the player may enter.
  auto refusal = DungeonRefusal(*accountModel, *config);
  if (refusal) notifier->SendNotify(SHOW_POPUP_MSG, *refusal);
  return !refusal;
}

}  // namespace Kiv::Controllers
