/*
 * Runs the chapter map and the ways out of it: into a battle, to the formation, the dungeons or
 * the shop. ShowQuestPanel requests the panel, and wirePanel connects its callbacks once it
 * starts. GoWar keeps the chosen stage in selectStage for the steps that follow, and ClaimBundle
 * keeps the chest's index for the effect that plays after the server's answer. Notifications
 * registered in OnRegister keep open views up to date.
 */
#include "features/stages/QuestController.h"

#include "assets/CommonEffectMgr.h"
#include "config/GameConfigMgr.h"
#include "core/GameCondition.h"
#include "core/IFunctionLocks.h"
#include "core/TaskService.h"
#include "features/dungeons/shared/SceneDungeon.h"
#include "features/home/shared/HomePopMenuId.h"
#include "features/shop/shared/OpenShop.h"
#include "features/stages/QuestPanel.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/stages/StageBuffDialog.h"
#include "features/stages/StageInfoPanel.h"
#include "features/stages/StageRules.h"
#include "features/teams/shared/ShowFormationArg.h"
#include "features/tracking/shared/BattleEvents.h"
#include "framework/messages/GameNotifyIds.h"
#include "ui/common.h"

namespace Kiv::Controllers {

using Scene::MapJump;
using Scene::SceneQuest;

constexpr int buffMissions = 1060;  // the jump point to where buffs are won

void QuestController::OnRegister() {
  questModel = mvc->Find<QuestModel>();
  accountModel = mvc->Find<AccountModel>();
  // QuestModel sends S2C_SYNC_STAGE after it has rebuilt its chapters, so OnStagesChanged already
  // reads the new state.
  notifier->AddNotify(GameNotifyIds::SHOW_QUEST, {this, &QuestController::ShowQuestPanel})
      .AddNotify(GameNotifyIds::REFRESH_PANEL, {this, &QuestController::RefreshPanel})
      .AddNotify(GameNotifyIds::S2C_COIN_MODIFY, {this, &QuestController::RefreshPanel})
      .AddNotify(GameNotifyIds::S2C_SYNC_STAGE, {this, &QuestController::OnStagesChanged})
      .AddNotify(GameNotifyIds::S2C_SYNC_ITEM, {this, &QuestController::refreshStage})
      .AddNotify(GameNotifyIds::GAME_ACCOUNT_DAYFLAGS_CHANGED, {this, &QuestController::refreshStage});
}

// The map

void QuestController::ShowPanel() { ShowQuestPanel(*make<NotifyArg>()); }

bool QuestController::IsMapLaid() const {
  // The loading check is needed too: before the panel starts, questPanel can be empty, and that
  // alone would count as laid. With no panel open or loading the answer is true.
  return !viewManager->FindLoading(typeid(QuestPanel)) && (!questPanel || questPanel->IsIslandLaid());
}

/// A jump point moves the map that is open.
void QuestController::ShowQuestPanel(NotifyArg& arg) {
  if (questPanel) {
    auto target = arg.Params.to<Ref<ConfigJumpPoint>>();
    return target ? questPanel->Follow(target) : void();
  }
  auto request = viewManager->ShowOnce<QuestPanel>();
  // The panel starts with the chapters of level, which stays EASY in this class; a jump point set
  // in wirePanel may name another difficulty.
  request->data = questModel->FindChapters(level);
  request->onStart = {this, &QuestController::wirePanel};
}

void QuestController::wirePanel(QuestPanel& panel) {
  questPanel = &panel;
  panel.OnClaimBundle = {this, &QuestController::ClaimBundle};
  panel.ShowBundle = {this, &QuestController::ShowBundle};
  panel.OnBack = {this, &QuestController::BackToPrevScene};
  panel.OnShowMissionPanel = {this, &QuestController::ShowMissionPanel};
  panel.AddEnergy = {this, &QuestController::AddEnergy};
  panel.GotoBattle = {this, &QuestController::GoWar};
  panel.GotoDeploy = {this, &QuestController::OnGotoDeploy};
  panel.GoDungeon = {this, &QuestController::gotoDungeons};
  panel.jump = GetJump();
  notifier->SendNotify(GameNotifyIds::SHOW_MISSION_SIDE_PANEL);
}

// Sources are tried in order: a jump point given to the scene, then the stage of the battle just
// left, and for battles entered from home the newest open easy stage.
Ref<ConfigJumpPoint> QuestController::GetJump() const {
  if (auto jump = SceneParams.to<Ref<ConfigJumpPoint>>()) return jump;
  auto battle = SceneParams.to<Ref<BattleInfo>>();
  if (!battle) return {};
  if (battle->battleFrom != &SceneOf(SceneRole::Home)) {
    auto wave = battle->waveInfo;
    return wave ? SceneQuest::JumpPoint(MapJump::Island, wave->level, wave->islandId, wave->stageId)
                : nullptr;
  }
  auto newest = questModel->FindLastNewUnlockStage(StageLevel::EASY);
  if (!newest) return {};
  auto row = newest->configStage;
  // A stage opens when its predecessor is won, but its chapter may also ask for hero levels or
  // stars, so the newest open stage can lie in a locked chapter.
  if (questModel->FindChapter(StageLevel::EASY, row->island)->Unlock)
    return SceneQuest::JumpPoint(MapJump::Island, row->level, row->island, row->stage);
  // Falls back to the last stage of the furthest open chapter. Stages count from 1, so a chapter
  // of 8 gives stage 8.
  auto reached = questModel->FindLastOpenChapter(StageLevel::EASY);
  return SceneQuest::JumpPoint(MapJump::Island, int(reached->Level), reached->Island, reached->Stages.size());
}

void QuestController::RefreshPanel(NotifyArg&) {
  if (questPanel) questPanel->RefreshRes();
}

void QuestController::OnStagesChanged() {
  if (!questPanel) return;
  questPanel->RefreshIslands();
  questPanel->ShowHomeBtn();
}

/// Attempts come back at midnight, and keys may be bought.
void QuestController::refreshStage() {
  if (auto stage = viewManager->FindView<StageInfoPanel>()) stage->Refresh();
}

void QuestController::RefreshMissionRed(NotifyArg&) {
  if (questPanel) questPanel->ShowMissionBtn();
}

void QuestController::ShowMissionPanel() { notifier->SendNotify(GameNotifyIds::SHOW_MISSION); }

void QuestController::AddEnergy() { OpenShop(ShopTypeNew::SHOP_BLACK_MARKET); }

/// As far as the menu at home leads there.
void QuestController::gotoDungeons() {
  auto entry = GameConfigMgr::Instance()->FindConfigHomePopMenuDefine(int(UI::HomePopMenuId::MENUID_DUNGEON));
  // A missing menu row counts as open. Otherwise the row's condition decides, and a refusal shows
  // the condition's text or, without one, the row's desc.
  if (!entry || TaskService::Instance()->IsConditonMeet(entry->id))
    return ChangeScene<Scene::View::SceneDungeon>();
  ShowPopupMsg(mvc->Find<GameCondition>()->GetConditionDesc(entry->id).orElse(entry->desc));
}

void QuestController::WarCallBack(const JsonValue&) { viewManager->CloseView<QuestPanel>(); }

// Into a battle

void QuestController::GoWar(const Ref<StageInfo>& stage) {
  // Must be set before the branches below: the boss dialog calls GoBattleC2S later without an
  // argument, and that reads selectStage.
  selectStage = stage;
  if (stage->IsHide) return GoHideLevelWar(stage);
  if (const char* refusal = StageRefusal(*accountModel->GameAccount, *stage->configStage, stage->Unlock))
    return ShowPopupMsg(refusal);
  // A boss with buffs does not start at once; the battle request then comes from the dialog's
  // OnBattle.
  if (!BossBuffs(*stage->configStage).empty()) return OnBossStage();
  GoBattleC2S();
}

void QuestController::GoHideLevelWar(const Ref<StageInfo>& info) {
  auto place = info->configStage;
  // For a hidden stage configStage only gives the place; the row to fight is found by island and
  // level.
  auto row = GameConfigMgr::Instance()->FindConfigQuestHiddenOfIslandIdAndLevel(place->island, place->level);
  if (CheckHideLevelWar(row))
    notifier->SendNotify(GameNotifyIds::REQUEST_BATTLE_START, BattleType::HIDELEVEL, row->id);
}

// Returns true when the player may enter. A refusal has already been shown as a message, so
// callers need not report it.
bool QuestController::CheckHideLevelWar(const Ref<ConfigQuestHidden>& config) {
  const char* refusal = HiddenStageRefusal(*accountModel, *config);
  if (refusal) ShowPopupMsg(refusal);
  return !refusal;
}

void QuestController::OnBossStage() {
  auto request = viewManager->ShowOnce<StageBuffDialog>(selectStage);
  request->onStart = {this, &QuestController::wireBuffDialog};
}

void QuestController::wireBuffDialog(StageBuffDialog& dialog) {
  dialog.OnBattle = {this, &QuestController::GoBattleC2S};
  dialog.OnObtain = {this, &QuestController::GoObtain};
}

void QuestController::GoBattleC2S() {
  notifier->SendNotify(GameNotifyIds::REQUEST_BATTLE_START, BattleType::PVE, selectStage->configStage->id);
}

// Closes the dialog and cancels the chosen stage before the jump, so neither stays open over the
// place it leads to.
void QuestController::GoObtain() {
  viewManager->CloseView<StageBuffDialog>();
  if (questPanel) questPanel->OnStageCancel();
  notifier->SendNotify(GameNotifyIds::JUMP_2_UI, buffMissions);
}

void QuestController::OnGotoDeploy(const Ref<StageInfo>& info) {
  if (mvc->Find<IFunctionLocks>()->IsFunctionLocked(FunctionID::FUNCTION_ID_IMPROVEMENT_FORMATION))
    return notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, "TEXT_QUEST_DEPLOY_LIMIT");
  auto row = info->configStage;

  auto click = make<NSThirdSDK::BattleClickNotify>();
  click->chapter = row->island;
  click->stage = row->stage;
  click->level = row->level;
  click->button = "battle.deploy";
  notifier->SendNotify(GameNotifyIds::TRACEK_EVENT_BATTLE_CLICK, click);

  auto formation = make<ShowFormationArg>();
  formation->deployType = DeployType::PVE_POS;
  formation->IsHiddenStage = info->IsHide;
  // ConfigId has two meanings: the island for a hidden stage, the stage row's id otherwise. The
  // receiver needs IsHiddenStage to tell them apart.
  formation->ConfigId = info->IsHide ? row->island : row->id;
  formation->Level = row->level;
  notifier->SendNotify(GameNotifyIds::SHOW_FORMATION, formation);
}

// Star chests

void QuestController::ShowBundle(const Ref<ConfigRewardStarItem>& reward, int index) {
  auto request = viewManager->ShowOnce<ShowBundlePopUp>(reward);
  // The index is captured by value, because the popup may start after this call has returned.
  request->onStart = {this, [this, index](ShowBundlePopUp& popup) { wireBundle(popup, index); }};
}

void QuestController::wireBundle(ShowBundlePopUp& popup, int index) {
  popup.ChangeBox(index);
  popup.OnClose = {this, [this] { viewManager->CloseView<ShowBundlePopUp>(); }};
}

void QuestController::ClaimBundle(int index, int bundleId) {
  logDebug(format("获取奖励组[{0}]", bundleId));
  // The parameter hides the field, hence this->. ShowRewardView needs the index once the claim has
  // succeeded.
  this->index = index;
  notifier->SendNotify(
      GameNotifyIds::C2S_STARREWARD_CLAIM, NotifyCallback{this, &QuestController::OnClaimStarRewardSuccess},
      bundleId);
}

void QuestController::OnClaimStarRewardSuccess(const JsonValue& json) {
  int id = *parseNumber<int>(textOf(member(json, "Id")));
  start(ShowRewardView(GameConfigMgr::Instance()->FindConfigBundle(id)), EndWith{this});
}

// Takes config by value: a coroutine keeps its own copy across co_await, while a reference could
// outlive the caller's object.
Task<> QuestController::ShowRewardView(Ref<ConfigBundle> config) {
  constexpr float untilOpen = 0.7f;
  if (questPanel) questPanel->Zhezhao->setActive(true);
  // Effect names count chests from 1, so index 0 plays "Effect/ui-treasurechest01_all".
  co_await CommonEffectMgr::Instance()->Play(
      format("Effect/ui-treasurechest0{0}_all", index + 1), viewManager->GetLayer(UILayerName::PanelLayer),
      {0, -185, 0}, untilOpen, {this, [this, config] { showRewards(config); }});
  // The panel may have closed during the wait, so it is checked again before Zhezhao is switched
  // off and the chests are redrawn.
  if (!questPanel) co_return;
  questPanel->Zhezhao->setActive(false);
  questPanel->RefreshBundleState();
}

/// Above the chest.
void QuestController::showRewards(const Ref<ConfigBundle>& config) {
  auto request = viewManager->ShowView<CommRewardShowcase>();
  request->data = config;
  request->onStart = [](CommRewardShowcase& view) { view.node().setLocalPosition({0, 74, 0}); };
}

}  // namespace Kiv::Controllers
