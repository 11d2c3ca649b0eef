/*
 * Declares the go-between of the achievement pop-ups and their model. The public methods open and
 * close pop-ups and start claims; the private ones answer notices, wire the pop-ups and show
 * rewards.
 */
#pragma once
#include "features/missions/AchievementModel.h"
#include "features/missions/AchievementPopup.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Controllers {

/// Opens the achievement screens, keeps them up to date, and shows what a claim brought.
class AchievementController : public MVCController {
 public:
  void OnShowAchievement(NotifyArg& arg);
  void OnCloseAchievementView();
  void OnShowAchievementInfo();
  void OnCliamAchievemtReward(int id, int level);
  void OnClaimScoreReward();

 protected:
  void OnRegister() override;

 private:
  void OnAchievementPopupShowDone(AchievementPopup& view);
  void OnInfoPopupShown(AchievementInfoPopup& view);
  void OnAchievementChanged(NotifyArg& arg);
  void OnScoreChanged();
  void OnRefresRedDot();
  void showLevelReward(int id, int level);
  void showScoreReward(int level);

  Ref<AchievementModel> achievementModel;
  // Empty while the pop-up is closed, so it needs a check before use.
  Ref<AchievementPopup> achievementView;
};

}  // namespace Kiv::Controllers
