/*
 * Connects the mission model with the hint on the home screen, the mission pop-up and the windows
 * that show rewards. Notifications open or refresh the views, and each view gets its handlers when
 * it starts. A claim runs from the pop-up through the model to the server; the answer is sorted by
 * mission type, the pop-up is told first if it is open, and then the reward is shown. Views are
 * looked up anew each time and may be gone when an answer arrives, so results are shown without
 * the pop-up too.
 */
#include "features/missions/MissionController.h"

#include "config/GameConfigMgr.h"
#include "core/Rewards.h"
#include "engine/core/class_tables.h"
#include "features/heroes/shared/NpcObtainTips.h"
#include "features/missions/MissionPopUp.h"
#include "features/missions/MissionSidePanel.h"
#include "framework/messages/GameNotifyIds.h"

ENGINE_CLASS(Kiv::Controllers::MissionController, (), ())
ENGINE_PROPERTIES(Kiv::Controllers::MissionController, ((IsVIP)))

namespace Kiv::Controllers {

using UI::CommRewardShowcase;
using UI::MissionPopUp;
using UI::MissionSidePanel;
using UI::NpcObtainTips;

namespace {

constexpr int npcJumpPoint = 1999;

}  // namespace

void MissionController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::S2C_SYNC_MISSION, {this, &MissionController::OnMissionUpdated})
      .AddNotify(GameNotifyIds::SHOW_MISSION, {this, &MissionController::OnShowMission})
      .AddNotify(GameNotifyIds::SHOW_MISSION_SIDE_PANEL, {this, &MissionController::OnShowMissionSidePanel})
      .AddNotify(GameNotifyIds::C2C_FUNCTIONS_UNLOCKED, {this, &MissionController::FunctionUnlock});
  // The handlers use these models without testing them, so they have to be registered before this
  // controller.
  model = mvc->Find<MissionModel>();
  accountModel = mvc->Find<AccountModel>();
  lockedFunctionModel = mvc->Find<LockedFunctionsModel>();
}

Ref<MissionPopUp> MissionController::missionPopup() const { return viewManager->FindView<MissionPopUp>(); }

// The hint on the home screen

void MissionController::OnShowMissionSidePanel() {
  auto mission = model->GetOngoingMainMission();
  auto anchor = findNode(ANCHOR_NAME);
  // There is no hint without an ongoing mission, without the node it hangs on, or while missions
  // are locked.
  if (!mission || !anchor || lockedFunctionModel->IsFunctionLocked(FunctionID::FUNCTION_ID_MISSION)) return;
  auto request = viewManager->ShowOnce<MissionSidePanel>();
  request->parent = anchor;
  request->onStart = {this, &MissionController::wireSidePanel};
}

void MissionController::wireSidePanel(MissionSidePanel& panel) {
  // The empty value means no jump target, so the pop-up opens without one.
  panel.onClick = {this, [this] { ShowMissionPopUp({}); }};
  refreshSidePanel(panel);
}

/// Behind the last mission of the story the others have their turn.
void MissionController::refreshSidePanel(MissionSidePanel& panel) {
  auto story = model->GetOngoingMainMission();
  // While the story mission is unclaimed the list stays empty and the story is shown. After that
  // the first major mission takes its place, and if there is none the story mission remains.
  auto others = story && !story->claimed ? MissionModel::Missions() : model->GetMajorMissions();
  panel.SetupWithMainMission(others.empty() ? story : others.first());
  panel.SetReddot(model->redDotCount());
}

void MissionController::FunctionUnlock() {
  constexpr auto function = FunctionID::FUNCTION_ID_MISSION;
  if (!lockedFunctionModel->IsFunctionNew(function)) return;
  // Marked first, because OnShowMissionSidePanel asks the same model whether the function is
  // locked.
  lockedFunctionModel->MarkFunctionUnLocked({function});
  OnShowMissionSidePanel();
}

// The pop-up

void MissionController::ShowMissionPopUp(const Value& data) {
  auto target = data.to<Ref<ConfigJumpPoint>>();
  if (auto popup = missionPopup()) {  // it only changes its tab
    // The same order as for a new pop-up, which gets its target with the request and SetViewData
    // at the end of wirePopUp.
    popup->SetData(target);
    return popup->SetViewData();
  }
  auto request = viewManager->ShowOnce<MissionPopUp>(target);
  request->onStart = {this, &MissionController::wirePopUp};
  request->onComplete = [](MissionPopUp& popup) { popup.OnPopupDone(); };
}

void MissionController::wirePopUp(MissionPopUp& popup) {
  popup.OnCloseClickHandler = {this, &MissionController::OnCloseMissionPopup};
  popup.onClaimMission = {this, &MissionController::OnMissionClaim};
  popup.onGoto = {this, &MissionController::OnMissionGoto};
  popup.OnClickDailyScoreChest = {this, &MissionController::OnClaimDailyScoreChest};
  // Comes last, so that the handlers are in place before anything can be tapped.
  popup.SetViewData();
}

void MissionController::OnMissionUpdated(NotifyArg& arg) {
  // The notification carries the kind of change at 0 and the mission at 1. The side panel is
  // refreshed even without a mission, since its dot counts them all.
  auto mission = arg.Params.items().at(1).to<Ref<DAOMissionInfo>>();
  if (auto popup = missionPopup(); popup && mission) popup->RefreshMission(arg.As<ChunkOp>(0), mission);
  if (auto panel = viewManager->FindView<MissionSidePanel>()) refreshSidePanel(*panel);
}

void MissionController::OnMissionGoto(const Ref<DAOMissionInfo>& info) {
  auto daily = info->DailyConfig();
  auto main = info->MainConfig();
  // A mission is either daily or main, and 0 stands for nowhere to go: the pop-up then stays open.
  int jumpPoint = daily ? daily->jumpPoint : main ? main->jumpPoint : 0;
  if (jumpPoint == 0) return;
  viewManager->CloseView<MissionPopUp>();
  notifier->SendNotify(GameNotifyIds::JUMP_2_UI, jumpPoint);
}

// Claims. What the server changed is in the records when its answer gets here.

void MissionController::OnMissionClaim(const Ref<DAOMissionInfo>& info) {
  if (!info) return;
  model->RequestClaim(
      info, {this, &MissionController::OnClaimComplete}, {this, &MissionController::OnClaimEnded});
}

void MissionController::OnClaimEnded(RequestEnd end) {
  // Success is left to OnClaimComplete; any other end is reported so that the pop-up can react.
  if (auto popup = missionPopup(); popup && end != RequestEnd::Success) popup->OnClaimFailed();
}

void MissionController::OnClaimComplete(const JsonValue& data) {
  int id = read<int>(member(data, "id"));
  // The id alone is not enough, as daily and main missions are looked up in separate tables.
  if (read<MissionType>(member(data, "type")) == MissionType::DAILY)
    OnDailyClaimed(id);
  else
    OnMainClaimed(id);
}

void MissionController::OnDailyClaimed(int id) {
  auto row = GameConfigMgr::Instance()->FindDailyMission(id);
  if (!row) return;
  Action<> show{this, [this, row] { ShowRewardView(row->rewards); }};
  // The open pop-up is handed the reward window as an action and runs it in its own time. Without
  // a pop-up it is shown at once.
  if (auto popup = missionPopup()) return popup->OnClaimDailyMissionSuccess(id, show);
  show();
}

void MissionController::OnMainClaimed(int id) {
  auto row = GameConfigMgr::Instance()->FindMission(id);
  // The row is not tested here but in ShowMainMissionReward, so the pop-up hears of the claim even
  // when no row is found.
  Action<> show{this, [this, row] { ShowMainMissionReward(row); }};
  if (auto popup = missionPopup()) return popup->OnClaimMainMissionSuccess(id, show);
  show();
}

void MissionController::ShowRewardView(const Value& rewards) {
  if (!rewards.items().empty()) CommRewardShowcase::Show(rewards);
}

void MissionController::ShowMainMissionReward(const Ref<CfgMission>& row) {
  if (!row) return;
  if (row->rewards.empty()) return ShowNPCCheckout(row);
  // The character's window waits until the showcase calls back, so the two do not compete for the
  // screen.
  CommRewardShowcase::Show(row->rewards, {this, [this, row] { ShowNPCCheckout(row); }});
}

/// When this mission gave its character the last heart.
void MissionController::ShowNPCCheckout(const Ref<CfgMission>& row) {
  // npcID 0 means that no character is involved. With npcHeartMax 3 only a mission whose npcHeart
  // is 2 passes, as 3 == 2 + 1.
  if (row->npcID == 0 || row->npcHeartMax != row->npcHeart + 1) return;
  auto request =
      viewManager->ShowView<NpcObtainTips>(GameConfigMgr::Instance()->FindConfigNPCInfo(row->npcID));
  request->onStart = {this, &MissionController::wireNpcTips};
  // The mission pop-up stays open behind the tips until they have fully appeared.
  request->onComplete = {this, [this] { viewManager->CloseView<MissionPopUp>(); }};
}

void MissionController::wireNpcTips(NpcObtainTips& tips) {
  tips.onClose = {this, [this] { viewManager->CloseView<NpcObtainTips>(); }};
  tips.onConfirm = {this, &MissionController::goToNpc};
}

void MissionController::goToNpc() {
  // Closed before the jump, in the same order as OnMissionGoto.
  viewManager->CloseView<NpcObtainTips>();
  notifier->SendNotify(GameNotifyIds::JUMP_2_UI, npcJumpPoint);
}

// Chests of the day

void MissionController::OnClaimDailyScoreChest(const Ref<ConfigDaiyMissionScore>& config) {
  auto flags = accountModel->GameAccount->dayFlags;
  auto tell = [this](const char* key) { notifier->SendNotify(GameNotifyIds::SCENE_SHOWPOPMSG, key); };
  // Missing day flags count as too low a score. With a chest at 60 and a score of 40 the player
  // gets this message.
  if (!flags || flags->dayMissionScore < config->score) return tell("MISSION_TIPS_SCORE_NOT_ENOUTH");
  auto offered = model->FindScoreReward(config->id);
  // A chest already claimed is passed over in silence, and before the VIP test, so it brings no
  // message about VIP either.
  if (offered && offered->isClaim) return;
  if (config->rewardType == DailyMissionScoreRewardType::VIP && !IsVIP()) return tell("COMMON_TIPS_NOT_VIP");
  // The request goes out only if the model has a record for this chest.
  if (offered) model->RequestClaimDaiyScoreChest(config, {this, &MissionController::OnChestClaimed});
}

void MissionController::OnChestClaimed(const JsonValue& data) {
  // The progress is drawn again even when the answer lists no awards.
  if (auto popup = missionPopup()) popup->SetDailyScoreProgress();
  if (auto awards = find(data, "awardList")) ShowRewardView(read<List<Ref<RewardItem>>>(*awards));
}

}  // namespace Kiv::Controllers
