/*
 * Opens the achievement pop-ups and passes news and claims between them and AchievementModel.
 * achievementView is set when the main pop-up starts and emptied when it is closed, so the
 * handlers of model notices check it first. Claims go the other way: an action of the pop-up
 * becomes a request, and the rewards are shown from its callback.
 */
#include "features/missions/AchievementController.h"

#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {

using namespace GameNotifyIds;
using Self = AchievementController;

void AchievementController::OnRegister() {
  achievementModel = mvc->Find<AchievementModel>();
  notifier->AddNotify(SHOW_ACHIEVEMENT, {this, &Self::OnShowAchievement})
      .AddNotify(ACHIEVEMENT_CHANGED, {this, &Self::OnAchievementChanged})
      .AddNotify(ACHIEVEMENT_SCORE_CHANGED, {this, &Self::OnScoreChanged})
      .AddNotify(REDDOT_ACHEIEVEMENT, {this, &Self::OnRefresRedDot});
}

// The pop-ups

void AchievementController::OnShowAchievement(NotifyArg& arg) {
  auto request = viewManager->ShowOnce<AchievementPopup>();
  request->data = arg.Params;
  // The view is known from its start, but its actions are wired only when showing is complete.
  request->onStart = {this, [this](AchievementPopup& view) { achievementView = &view; }};
  request->onComplete = {this, &Self::OnAchievementPopupShowDone};
}

void AchievementController::OnAchievementPopupShowDone(AchievementPopup& view) {
  view.onClose = {this, &Self::OnCloseAchievementView};
  view.onInfo = {this, &Self::OnShowAchievementInfo};
  view.onClaimScoreReward = {this, &Self::OnClaimScoreReward};
  view.onClaimAchievementReward = {this, &Self::OnCliamAchievemtReward};
  // The notice for red dots comes with changes, not with opening, so a new pop-up gets them here.
  OnRefresRedDot();
  view.OnPopupDone();
}

void AchievementController::OnCloseAchievementView() {
  // std::exchange empties achievementView before CloseView runs, so a notice that arrives during
  // the closing finds no view.
  viewManager->CloseView(std::exchange(achievementView, nullptr));
}

void AchievementController::OnShowAchievementInfo() {
  viewManager->ShowOnce<AchievementInfoPopup>()->onStart = {this, &Self::OnInfoPopupShown};
}

void AchievementController::OnInfoPopupShown(AchievementInfoPopup& view) {
  view.onClose = {this, [this] { viewManager->CloseView<AchievementInfoPopup>(); }};
}

void AchievementController::OnAchievementChanged(NotifyArg& arg) {
  if (achievementView) achievementView->UpdateAchievement(arg.As<int>());
}

void AchievementController::OnScoreChanged() {
  if (achievementView) achievementView->UpdateAchievementScore();
}

void AchievementController::OnRefresRedDot() {
  if (!achievementView) return;
  for (int type = 1; type <= AchievementModel::MAX_ACHIEVEMENT_TYPE; ++type)
    achievementView->SetTableRedDot(type, achievementModel->GetRedDotOfType(type) > 0);
}

// Claims

void AchievementController::OnCliamAchievemtReward(int id, int level) {
  achievementModel->RequestAchievementClaim(id, level, {this, [=, this] { showLevelReward(id, level); }});
}

void AchievementController::showLevelReward(int id, int level) {
  auto row = achievementModel->GetAchievementConfig(id);
  // Levels are indexes from 0. An unknown id, a level out of range or one without rewards shows
  // nothing and is not tracked either.
  if (!row || !row->levels.hasIndex(level) || row->levels[level]->rewards.empty()) return;
  CommRewardShowcase::Show(row->levels[level]->rewards);
  notifier->SendNotify(TRACK_EVENT, NSThirdSDK::TrackEventMission::AchievementEvent(id, level));
}

/// The answer moves the ladder on, so its step is remembered here.
void AchievementController::OnClaimScoreReward() {
  // With level 2 claimed this keeps 3; worked out after the record has moved on, it would be 4.
  // With nothing claimed, -1 gives step 0.
  int level = achievementModel->claimedScoreLevel() + 1;
  achievementModel->RequestAchievementScoreClaim({this, [this, level] { showScoreReward(level); }});
}

void AchievementController::showScoreReward(int level) {
  const auto& rows = achievementModel->achievementScores();
  if (rows.hasIndex(level) && !rows[level]->rewards.empty()) CommRewardShowcase::Show(rows[level]->rewards);
}

}  // namespace Kiv::Controllers
