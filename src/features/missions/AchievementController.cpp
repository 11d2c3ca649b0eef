#include "features/missions/AchievementController.h"

#include "features/missions/AchievementPopup.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {

using UI::AchievementInfoPopup;
using UI::AchievementPopup;

void AchievementController::OnRegister() {
  achievementModel = mvc->Find<AchievementModel>();
  auto changed = [this](NotifyArg& arg) {
    if (auto view = achievementView()) view->UpdateAchievement(arg.As<int>());
  };
  auto scored = [this] {
    if (auto view = achievementView()) view->UpdateAchievementScore();
  };
  notifier->AddNotify(GameNotifyIds::SHOW_ACHIEVEMENT, {this, &AchievementController::OnShowAchievement})
      .AddNotify(GameNotifyIds::ACHIEVEMENT_CHANGED, {this, changed})
      .AddNotify(GameNotifyIds::ACHIEVEMENT_SCORE_CHANGED, {this, scored})
      .AddNotify(GameNotifyIds::REDDOT_ACHEIEVEMENT, {this, &AchievementController::OnRefresRedDot});
}

Ref<AchievementPopup> AchievementController::achievementView() const {
  return viewManager->FindView<AchievementPopup>();
}

void AchievementController::OnShowAchievement(NotifyArg& arg) {
  auto request = viewManager->ShowOnce<AchievementPopup>();
  request->data = arg.Params;
  request->onStart = {this, &AchievementController::wire};
  request->onComplete = [](AchievementPopup& view) { view.OnPopupDone(); };
}

void AchievementController::wire(AchievementPopup& view) {
  view.onClose = {this, [this] { viewManager->CloseView<AchievementPopup>(); }};
  view.onInfo = {this, &AchievementController::OnShowAchievementInfo};
  view.onClaimScoreReward = {this, &AchievementController::OnClaimScoreReward};
  view.onClaimAchievementReward = {this, &AchievementController::OnCliamAchievemtReward};
  OnRefresRedDot();
}

void AchievementController::OnRefresRedDot() {
  auto view = achievementView();
  if (!view) return;
  for (int type = 1; type <= AchievementModel::MAX_ACHIEVEMENT_TYPE; ++type)
    view->SetTableRedDot(type, achievementModel->GetRedDotOfType(type) > 0);
}

void AchievementController::OnShowAchievementInfo() {
  viewManager->ShowView<AchievementInfoPopup>()->onStart = {
      this, [this](AchievementInfoPopup& view) {
        view.onClose = {this, [this] { viewManager->CloseView<AchievementInfoPopup>(); }};
      }};
}

void AchievementController::OnCliamAchievemtReward(int id, int level) {
  auto showReward = [this, id, level] {
    auto row = achievementModel->GetAchievementConfig(id);
    if (!row || !row->levels.hasIndex(level) || row->levels[level]->rewards.empty()) return;
    UI::CommRewardShowcase::Show(row->levels[level]->rewards);
    notifier->SendNotify(
        GameNotifyIds::TRACK_EVENT, NSThirdSDK::TrackEventMission::AchievementEvent(id, level));
  };
  achievementModel->RequestAchievementClaim(id, level, {this, showReward});
}

/// The answer moves the ladder on, so its step is remembered here.
void AchievementController::OnClaimScoreReward() {
  int level = achievementModel->claimedScoreLevel() + 1;
  achievementModel->RequestAchievementScoreClaim(
      {this, [this, level] {
         const auto& rows = achievementModel->achievementScores();
         if (rows.hasIndex(level) && !rows[level]->rewards.empty())
           UI::CommRewardShowcase::Show(rows[level]->rewards);
       }});
}

}  // namespace Kiv::Controllers
