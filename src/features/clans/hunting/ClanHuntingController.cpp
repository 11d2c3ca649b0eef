/*
 * Opens the hunting screen and carries what the player does there to the clan model, to other
 * screens or to the choice of a formation. OnRegister subscribes to the notices; the panel's own
 * callbacks are attached later, in OnShowClanHuntingPanelComplete, when the panel exists. News
 * about the clan goes the other way: the controller looks for an open panel and refreshes it, or
 * closes it if the clan is gone.
 */
#include "features/clans/hunting/ClanHuntingController.h"

#include "features/clans/ClanLook.h"
#include "features/clans/hunting/ClanHuntingPanel.h"
#include "features/clans/hunting/ClanHuntingRankingPanel.h"
#include "features/teams/shared/ShowFormationArg.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {

void ClanHuntingController::OnRegister() {
  clanModel = mvc->Find<ClanModel>();
  notifier->AddNotify(GameNotifyIds::SHOW_CLANHOLLOWHUNT, {this, &ClanHuntingController::OnShowClanHunting})
      .AddNotify(GameNotifyIds::S2C_CLAN_MONSTER_CHANGED, {this, &ClanHuntingController::OnMonsterUpdate})
      .AddNotify(GameNotifyIds::UPDATE_CLANDATA, {this, &ClanHuntingController::followClan})
      .AddNotify(GameNotifyIds::GAME_ACCOUNT_DAYFLAGS_CHANGED, {this, &ClanHuntingController::followClan});
}

// The screen

void ClanHuntingController::OnShowClanHunting(NotifyArg& arg) {
  if (!HasClanOrTell(*clanModel)) return;
  // Asks for a newer record while the panel is being loaded. It may show that the clan is gone,
  // which is why the same check is made again when the panel is complete.
  clanModel->CallMyClanData();
  auto request = viewManager->ShowOnce<ClanHuntingPanel>(arg.As<Ref<ConfigJumpPoint>>());
  request->onStart = {this, &ClanHuntingController::OnShowClanHuntingPanelComplete};
}

void ClanHuntingController::OnShowClanHuntingPanelComplete(ClanHuntingPanel& panel) {
  if (!HasClanOrTell(*clanModel))
    return viewManager->CloseView(panel);  // the reply was faster than the layout
  panel.onPublicHuntingRankingClick = {this, &ClanHuntingController::OpenRankingPanel};
  panel.onRulesClick = {this, &ClanHuntingController::OpenRulesPanel};
  panel.onUpgradeHuntingGroundClick = {this, &ClanHuntingController::OpenHuntingGroundUpgradePanel};
  panel.privateHuntingPanel->onChallenageMonster = {this, &ClanHuntingController::OnChallengePrivateMonster};

  ClanHuntingPublicPanel& together = *panel.publicHuntingPanel;
  together.onRecommandMonster = {this, &ClanHuntingController::OnRecommandMonster};
  together.onChallengeMonster = {this, &ClanHuntingController::OnChallengeMonster};
  together.onOpenMonster = {this, &ClanHuntingController::OnOpenMonster};
  together.onRefreshMonsterData = {this, &ClanHuntingController::OnRefreshMonsterData};
  together.onFeedingMonster = {this, &ClanHuntingController::OnFeedingMonster};
}

void ClanHuntingController::OnMonsterUpdate(NotifyArg&) {
  // Only the public hunt is refreshed here. Without an open panel there is nothing to do.
  if (auto panel = viewManager->FindView<ClanHuntingPanel>()) panel->publicHuntingPanel->RefreshMonsterInfo();
}

/// The hunting ground may have grown, the clan be gone, or a new day have begun.
void ClanHuntingController::followClan() {
  auto panel = viewManager->FindView<ClanHuntingPanel>();
  if (!panel) return;
  if (!clanModel->GetMyClanData()) {
    // The ranking is a view of its own, opened separately, so it has to be closed as well.
    viewManager->CloseView<ClanHuntingRankingPanel>();
    return viewManager->CloseView(*panel);
  }
  panel->publicHuntingPanel->RefreshMonsterInfo();
  panel->privateHuntingPanel->SetupActions();
}

// Its buttons

void ClanHuntingController::OpenRankingPanel() {
  clanModel->RequestClanHuntingRankingData({this, &ClanHuntingController::showRanking});
}

void ClanHuntingController::showRanking(const List<Ref<DAOClanHuntingRank>>& ranks) {
  // The ranks go to the request and not to the panel, which may not be loaded yet.
  viewManager->ShowOnce<ClanHuntingRankingPanel>()->data = ranks;
}

void ClanHuntingController::OpenRulesPanel(ClanHuntingType type) {
  // Each kind of hunt has its own text; None matches neither test and shows nothing.
  if (type == ClanHuntingType::Public)
    notifier->SendNotify(GameNotifyIds::SHOW_CLANRULE, "CLAN_HUNTING_ROLES");
  if (type == ClanHuntingType::Private)
    notifier->SendNotify(GameNotifyIds::SHOW_CLANRULE, "CLAN_HUNTING_PRIVATE_ROLES");
}

void ClanHuntingController::OpenHuntingGroundUpgradePanel(ClanHuntingType type) {
  ShowClanUpgrade(ClanMainBuildId::HOLLOWHUNT, type);
}

// Hunting

void ClanHuntingController::OnOpenMonster(const Ref<ConfigClanHunting>& row) {
  clanModel->RequestOpenClanHuntingMonster(row);
}

void ClanHuntingController::OnFeedingMonster(const Ref<ConfigClanHunting>& row) {
  clanModel->RequestFeedingClanBoss(row);
}

/// One at a time: on a slow line, polls must not pile up in front of what the player asks for.
void ClanHuntingController::OnRefreshMonsterData(const Ref<ConfigClanHunting>& row) {
  if (poll_) return;
  auto underWay = make<Object>();
  poll_ = underWay;
  // Nothing here sets poll_ back, so the check above relies on poll_ not keeping the object alive
  // itself. The callback does nothing when called; it only holds underWay, and the mark lasts as
  // long as a request keeps the callback. If no poll is wanted, the object goes when this method
  // returns, and the next call can try again.
  Action<> held{this, [underWay] {}};
  // Read once, so that both tests below judge the same offer and at most one request is sent.
  HuntOffer::Poll wanted = clanModel->OfferFor(row).poll;
  if (wanted == HuntOffer::Poll::Feed) clanModel->RequestGetClanHuntingBossFeedingAmount(row, held);
  if (wanted == HuntOffer::Poll::Health) clanModel->RequestGetClanHuntingBossHP(row, held);
}

void ClanHuntingController::OnChallengeMonster(const Ref<ConfigClanHunting>& row) {
  showFormation(row->id, false);
}

void ClanHuntingController::OnChallengePrivateMonster(const Ref<ConfigClanPrivateHunting>& row) {
  showFormation(row->id, true);
}

void ClanHuntingController::showFormation(int configId, bool isPrivate) {
  auto fight = make<ShowFormationArg>();
  fight->deployType = DeployType::CLAN_HUNTING;
  fight->ConfigId = configId;
  // Public and private rows come from different tables, so ConfigId alone does not say which row
  // is meant. This flag is what tells the two apart in the argument.
  fight->IsHiddenStage = isPrivate;
  notifier->SendNotify(GameNotifyIds::SHOW_FORMATION, fight);
}

}  // namespace Kiv::Controllers
