/*
 * Links the seven-day panel with its model and the rest of the game by notifications. A request to
 * show finds the living panel or loads one under the activity panel, wires its handlers and then
 * decides whether it may be seen. Model updates are passed to the panel if it exists. Claims go
 * the other way, through the model to the server, and the reward is shown once the answer is back.
 */
#include "features/missions/SevenDayMissionController.h"

#include "core/ClassExtentions.h"
#include "features/activities/shared/ActivityPanel.h"
#include "features/missions/SevenDayMissionPanel.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {

using UI::SevenDayMissionPanel;

void SevenDayMissionController::OnRegister() {
  model = mvc->Find<SevenDayMissionModel>();
  notifier->AddNotify(GameNotifyIds::HIDE_7DAY_MISSION, {this, &SevenDayMissionController::HideMissionView})
      .AddNotify(GameNotifyIds::SHOW_7DAY_MISSION, {this, &SevenDayMissionController::ShowMissionView})
      .AddNotify(
          GameNotifyIds::SEVEN_DAYMISSIN_UPDATED, {this, &SevenDayMissionController::OnMissionUpdated});
}

void SevenDayMissionController::ShowMissionView() {
  // A panel that was only hidden is still wired, so its visibility is all that has to be decided.
  if (auto panel = viewManager->FindView<SevenDayMissionPanel>()) return showIfChosen(*panel);
  auto activities = viewManager->FindView<UI::ActivityPanel>();
  if (!activities) return logError("Activity Panel Not Found");
  auto request = viewManager->ShowOnce<SevenDayMissionPanel>();
  request->parent = activities->SubPanels;
  request->onStart = {this, &SevenDayMissionController::wire};
  request->onComplete = {this, &SevenDayMissionController::showIfChosen};
}

// The handlers must be set before ShowMission, which fills the list: the cells take copies of
// onClaim and onGoto when they are initialised. Setup comes before it too, as it finds the model
// and collects the toggles.
void SevenDayMissionController::wire(SevenDayMissionPanel& panel) {
  panel.onClaim = {this, &SevenDayMissionController::OnClaimMission};
  panel.onGoto = {this, &SevenDayMissionController::OnGotoMisison};
  panel.onUnlockTip = {this, &SevenDayMissionController::OnShowUnlockTip};
  panel.Setup();
  panel.ShowMission();
}

/// The player may have gone on to another tab while the panel was loading.
void SevenDayMissionController::showIfChosen(SevenDayMissionPanel& panel) {
  auto activities = viewManager->FindView<UI::ActivityPanel>();
  panel.SetActive(activities && activities->CurrentTabIndex == ACTIVITY_TYPE::SEVENDAYS);
}

/// Another tab only hides the panel.
void SevenDayMissionController::HideMissionView(NotifyArg& arg) {
  // True closes the panel, so the next request loads it anew; false keeps it for reuse.
  if (arg.As<bool>())
    viewManager->CloseView<SevenDayMissionPanel>();
  else if (auto panel = viewManager->FindView<SevenDayMissionPanel>())
    panel->SetActive(false);
}

void SevenDayMissionController::OnMissionUpdated(NotifyArg& arg) {
  if (auto panel = viewManager->FindView<SevenDayMissionPanel>())
    panel->OnMissionUpdate(arg.Params.items().at(1).to<Ref<DAO7DayMission>>());
}

void SevenDayMissionController::OnShowUnlockTip(int day) {
  notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, format(ToLang(LANGUAGE_UNLOCK_TIP), day));
}

void SevenDayMissionController::OnClaimMission(const Ref<DAO7DayMission>& mission) {
  // The callback holds its own reference, so the mission outlives the wait for the answer.
  model->RequestClaimMission(mission, {this, [this, mission] { showReward(*mission); }});
}

/// Of the level that the server has just marked as claimed.
void SevenDayMissionController::showReward(DAO7DayMission& mission) {
  // claimedLevel must already be the new one here. After the first claim it has gone from -1 to 0,
  // so levels[0] gives the rewards; the index check below covers a mission with nothing claimed.
  auto event = NSThirdSDK::TrackEventMission::SevenDayMissionEvent(mission.id, mission.claimedLevel);
  notifier->SendNotify(GameNotifyIds::TRACK_EVENT, event);
  auto row = mission.Config();
  if (row && row->levels.hasIndex(mission.claimedLevel))
    UI::CommRewardShowcase::Show(row->levels[mission.claimedLevel]->rewards);
}

void SevenDayMissionController::OnGotoMisison(const Ref<DAO7DayMission>& mission) {
  auto level = mission ? mission->CurrentLevel() : nullptr;
  // Without a level there is nowhere to jump, and the activity panel stays open.
  if (!level) return;
  notifier->SendNotify(GameNotifyIds::CLOSE_ACTIVITY_PANEL);
  notifier->SendNotify(GameNotifyIds::JUMP_2_UI, level->jumpPoint);
}

}  // namespace Kiv::Controllers
