#pragma once
#include "features/missions/AchievementModel.h"
#include "features/missions/MissionBindings.h"

namespace Kiv::UI {

/// The achievements, with a tab for each type, and what the score brings next.
class AchievementPopup : public UI::View::UIAchievementPopup {
 public:
  Action<> onClose, onInfo, onClaimScoreReward;
  Action<int, int> onClaimAchievementReward;  ///< the achievement and its level, from 0

  void OnInitialize() override;
  /// The list stands still until the pop-up does.
  void OnPopupDone();
  void UpdateAchievement(int id);
  void UpdateAchievementScore() { SetupScorePanel(); }
  void SetTableRedDot(int type, bool active);

  /// Negative when a stands first: what can be claimed, then what is furthest.
  int SortAchievement(const ConfigAchievement& a, const ConfigAchievement& b) const;

 private:
  void showType(int index);
  void OnScrollerItemInit(IUIScrollItem& item);
  void SetupScorePanel();
  void SetReward(const Ref<ConfigReward>& reward, const Ref<Image>& image, const Ref<Text>& text);

  Ref<AchievementModel> model;
  Ref<ToggleMgr> toggleMgr;
  AchievementModel::Rows currentAchievements;
};

/// An achievement with the level that comes next, or its last one.
class AchievementItem : public UI::View::UIAchievementItem {
 public:
  static constexpr int MAX_ICONS = 10;

  Ref<ConfigAchievement> achievement;
  int nextLevelIndex = 0;
  Action<int, int> onAchievemtClaim;

  void OnInitialize() override;
  void SetData(Value value) override;
  void SetActive(bool value) override { ImgGlow->node().setActive(value); }

 private:
  void showLevel(const ConfigAchievementLevel& level);
  void showState(const DAOAchievement& record, const ConfigAchievementLevel& level);
};

/// The whole ladder of the score on one bar.
class AchievementInfoPopup : public UI::View::UIAchievementInfoPopup {
 public:
  Action<> onClose;
  void OnInitialize() override;

 private:
  void showRewards(const Ref<Node>& marker, const ConfigAchievementScore& row);
};

}  // namespace Kiv::UI
