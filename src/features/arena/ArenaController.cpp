#include "features/arena/ArenaController.h"

#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "engine/data/records.h"
#include "features/arena/ArenaMatchPopup.h"
#include "features/arena/ArenaPanel.h"
#include "features/arena/ArenaRules.h"
#include "features/arena/ArenaTierRewardPanel.h"
#include "features/arena/DefenseLogPanel.h"
#include "features/arena/GlobalRankingPanel.h"
#include "features/arena/shared/CheckRankInfoPanel.h"
#include "features/heroes/shared/HeroSkillShowPanel.h"
#include "features/shop/shared/OpenShop.h"
#include "features/teams/shared/ShowFormationArg.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/dialogs/ArenaHelpPanel.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;

namespace {

const JsonValue& replyIn(const NotifyArg& arg) { return arg.As<Ref<Box<JsonValue>>>()->value; }

}  // namespace

void ArenaController::OnRegister() {
  notifier->AddNotify(SHOW_ARENA, {this, &ArenaController::ShowArenaPanel})
      .AddNotify(S2C_ARENE_RANK_INFOS, {this, &ArenaController::RelyRankInfos})
      .AddNotify(S2C_ARENE_CHECK_RANK_INFO, {this, &ArenaController::RelyCheckRankInfo})
      .AddNotify(S2C_ARENA_DEFENSE_LOG, {this, &ArenaController::RelyDefenseLog})
      .AddNotify(S2C_ARENA_BATTLE_READY, {this, &ArenaController::OnArenaBattleReady})
      .AddNotify(REFRESH_PANEL, {this, &ArenaController::OnRefreshPanel});
  heroModel = mvc->Find<HeroModel>();
  accountModel = mvc->Find<AccountModel>();
  arenaModel = mvc->Find<ArenaModel>();
  AddStartup(*mvc.lock(), this);
}

Task<> ArenaController::Startup() {
  auto request = viewManager->ShowOnce<ArenaPanel>();
  request->onStart = {this, &ArenaController::wire};
  co_await request->Done();
}

int ArenaController::GetTier(int points) const { return ArenaRules::Tier(points); }

// The panel

void ArenaController::ShowArenaPanel() {
  OnRefreshPanel();  // it may still stand behind whatever was open
  viewManager->ShowOnce<ArenaPanel>()->onStart = {this, &ArenaController::wire};
}

void ArenaController::wire(ArenaPanel& panel) {
  RereshArenaData();
  panel.OnBack = {this, &ArenaController::LeaveScene};
  panel.OnDefenseDeploy = {this, &ArenaController::GoDefenseDeploy};
  panel.OnAttackDeploy = {this, &ArenaController::GoAttackDeploy};
  panel.OnChangeSkill = {this, &ArenaController::ChangeSkill};
  panel.OnRequestEnergyRefresh = {this, &ArenaController::RequestEnergyRefresh};
  panel.AddEnergy = {this, &ArenaController::AddEnergy};
  panel.OnMatch = {this, &ArenaController::OnMatch};
  panel.OnShowShopPanel = {this, &ArenaController::ShowShopPanel};
  panel.OnShowDefenseLogPanel = {this, &ArenaController::ShowDefenseLogPanel};
  panel.OnShowRankPanel = {this, &ArenaController::ShowRankPanel};
  panel.OnShowRulePanel = {this, &ArenaController::ShowRulePanel};
  panel.OnShowTierRewardPanel = {this, &ArenaController::ShowTierRewardPanel};
}

void ArenaController::RereshArenaData() {
  arenaModel->RequestArenaDetailData({this, &ArenaController::updatePanel});
}

void ArenaController::RequestEnergyRefresh() {
  arenaModel->RequestEnergyRefresh({this, &ArenaController::updatePanel});
}

void ArenaController::updatePanel() {
  if (auto panel = viewManager->FindView<ArenaPanel>()) panel->UpdateBase();
}

void ArenaController::OnRefreshPanel() {
  if (auto panel = viewManager->FindView<ArenaPanel>()) panel->Refresh();
}

void ArenaController::AddEnergy() { notifier->SendNotify(SHOW_MAllPANEL_CURRENRY, Currency::ENERGY); }

void ArenaController::LeaveScene() {
  viewManager->CloseView<ArenaPanel>();
  notifier->SendNotify(REFRESH_REDDOT, int(BUILD_CATEGORY::ARENA));
  BackToPrevScene();
}

// Battles

void ArenaController::OnMatch() {
  int cost = GameConfigMgr::Instance()->GlobalParam(ConfigConstants::PVP_ENERGY_COST);
  if (accountModel->GameAccount->arenaEnergy < cost) return ShowPopupMsg("TEXT_ARENA_LESS_ENERGY");
  notifier->SendNotify(C2S_ARENA_MATCH);
}

void ArenaController::OnArenaBattleReady(NotifyArg& arg) {
  viewManager->CloseView<ArenaMatchPopup>();  // the server knows only the newest match
  viewManager->ShowView<ArenaMatchPopup>()->data = arg.Params;
}

void ArenaController::OnSpar(const Ref<CheckRankingData>& data) {
  notifier->SendNotify(C2S_ARENA_BATTLE_SPAR, data);
}

void ArenaController::OnRevebge(const std::string& attacker, const std::string& entryId) {
  notifier->SendNotify(C2S_ARENA_BATTLE_REVENGE, attacker, entryId);
}

// Other players

void ArenaController::ShowRankPanel() { notifier->SendNotify(C2S_ARENE_RANK_INFOS); }

void ArenaController::RelyRankInfos(NotifyArg& arg) {
  auto rows = read<List<Ref<GlobalRankingItemData>>>(member(replyIn(arg), "rankList"));
  rows.removeWhere([](const Ref<GlobalRankingItemData>& row) { return !row; });
  auto request = viewManager->ShowOnce<GlobalRankingPanel>(rows);
  request->onStart = {this, &ArenaController::wireRanking};
}

void ArenaController::wireRanking(GlobalRankingPanel& panel) {
  panel.OnCheck = {this, &ArenaController::RequestCheckRankInfo};
  panel.OnCloseClickHandler = {this, &ArenaController::OnPopUpClose};
}

void ArenaController::RequestCheckRankInfo(const std::string& uuid) {
  notifier->SendNotify(C2S_ARENE_CHECK_RANK_INFO, uuid);
}

void ArenaController::RelyCheckRankInfo(NotifyArg& arg) {
  auto card = CheckRankingData::FromProfile(replyIn(arg));
  auto request = viewManager->ShowOnce<CheckRankInfoPanel>(card);
  request->onStart = {
      this, [this](CheckRankInfoPanel& panel) {
        panel.OnSpar = {this, &ArenaController::OnSpar};
      }};
}

void ArenaController::RequestDefenseLog() {
  notifier->SendNotify(C2S_ARENA_DEFENSE_LOG, accountModel->GameAccount->uuid);
}

void ArenaController::RelyDefenseLog(NotifyArg& arg) {
  const JsonValue& reply = replyIn(arg);
  Value entries = reply.is_array() ? Value(read<List<Ref<DefenseLogData>>>(reply)) : Value();
  auto request = viewManager->ShowOnce<DefenseLogPanel>();
  request->data = entries;
  request->onStart = {
      this, [this](DefenseLogPanel& log) {
        log.OnRevebge = {this, &ArenaController::OnRevebge};
      }};
}

// The rest of the menu

void ArenaController::ShowTierRewardPanel() {
  viewManager->ShowOnce<ArenaTierRewardPanel>()->onStart = {this, &ArenaController::wireTiers};
}

void ArenaController::wireTiers(ArenaTierRewardPanel& panel) {
  panel.Tier = GetTier(arenaModel->DetailData()->arenaPanelScore);
  panel.OnBack = {this, [this] { viewManager->CloseView<ArenaTierRewardPanel>(); }};
}

void ArenaController::ShowRulePanel() {
  Action<> close{this, [this] { viewManager->CloseView<ArenaHelpPanel>(); }};
  viewManager->ShowOnce<ArenaHelpPanel>()->onStart = {
      this, [close](ArenaHelpPanel& rules) { rules.OnCloseWindow = close; }};
}

void ArenaController::ShowShopPanel() { OpenShop(ShopTypeNew::SHOP_ARENA); }

// Teams

void ArenaController::showFormation(DeployType team) {
  auto wish = make<ShowFormationArg>();
  wish->deployType = team;
  notifier->SendNotify(SHOW_FORMATION, wish);
}

void ArenaController::ChangeSkill(const std::string& heroId, DeployType team) {
  HeroSkillShowPanel::deployType = team;
  auto request = viewManager->ShowOnce<HeroSkillShowPanel>(heroModel->FindHero(heroId));
  request->onStart = {this, &ArenaController::wireSkills};
}

void ArenaController::wireSkills(HeroSkillShowPanel& panel) {
  panel.OnChangeHeroSkill = {this, &ArenaController::OnChangeHeroSkill};
}

void ArenaController::OnChangeHeroSkill(
    const std::string& heroId, int skillId, int position, int type, HeroJob job, DeployType team) {
  NotifyCallback done{this, &ArenaController::OnChangeSkillSuccess};
  notifier->SendNotify(C2S_SKILL_CHANGE, done, heroId, skillId, position, type, job, team);
}

void ArenaController::OnChangeSkillSuccess() {
  if (auto panel = viewManager->FindView<HeroSkillShowPanel>()) panel->ReSelectCurrHeroCall();
}

}  // namespace Kiv::Controllers
