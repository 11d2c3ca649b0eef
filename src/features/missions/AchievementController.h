#pragma once
#include "features/missions/AchievementModel.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {
class AchievementPopup;
}

namespace Kiv::Controllers {

/// Opens the achievement screens, keeps them up to date, and shows what a claim brought.
class AchievementController : public MVCController {
 public:
  void OnShowAchievement(NotifyArg& arg);
  void OnShowAchievementInfo();
  void OnCliamAchievemtReward(int id, int level);
  void OnClaimScoreReward();

 protected:
  void OnRegister() override;

 private:
  Ref<UI::AchievementPopup> achievementView() const;
  void wire(UI::AchievementPopup& view);
  void OnRefresRedDot();

  Ref<AchievementModel> achievementModel;
};

}  // namespace Kiv::Controllers
