#pragma once
#include "features/missions/AchievementModel.h"
#include "features/missions/MissionBindings.h"

namespace Kiv::UI {

/// The achievements, with a tab for each type, and what the score brings next.
class AchievementPopup : public UI::View::UIAchievementPopup {
 public:
  static constexpr const char* NULL_IMAGE = "null";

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
  /// Lets `content` fill a share of `parent`, from the left.
  static void SetProgress(const Ref<Node>& parent, const Ref<Image>& content, float progress);

  // They do nothing unless a script replaces them.
  void OnScrollerItemActived(IUIScrollItem&, bool) {}
  void SetAchievementList(const AchievementModel::Rows&) {}

 private:
  void OnToggleTriggered(const Ref<UIToggle>& toggle, int index);
  void OnScrollerItemInit(IUIScrollItem& item);
  void OnItemReciveReward(int achivId, int nextLevel) { onClaimAchievementReward(achivId, nextLevel); }
  void SetupScorePanel();
  static Ref<ConfigReward> SafeReward(const List<Ref<ConfigReward>>& rewards, int index);
  void SetReward(const Ref<ConfigReward>& reward, const Ref<Image>& image, const Ref<Text>& text);

  Ref<AchievementModel> model;
  List<Ref<UIToggle>> toggles;  // by type, from 1
  Ref<ToggleMgr> toggleMgr;
  AchievementModel::Rows currentAchievements;
};

/// An achievement with the level that comes next, or its last one.
class AchievementItem : public UI::View::UIAchievementItem {
 public:
  static constexpr int MAX_ICONS = 10;

  Ref<ConfigAchievement> achievement;
  Ref<DAOAchievement> dao;
  int nextLevelIndex = 0;
  Action<int, int> onAchievemtClaim;

  void OnInitialize() override;
  void SetData(Value value) override;
  void SetActive(bool value) override { ImgGlow->node().setActive(value); }
  Ref<ConfigAchievementLevel> nextLevel() const { return achievement->levels[nextLevelIndex]; }
  void SetProgressBar(int current, int target);
  void onBtnReciveClick() { onAchievemtClaim(achievement->id, nextLevelIndex); }

 private:
  void showLevel(const ConfigAchievementLevel& level);
  void showState();
};

/// The whole ladder of the score on one bar.
class AchievementInfoPopup : public UI::View::UIAchievementInfoPopup {
 public:
  // Below a marker
  static constexpr const char* SCORE_TEXT_PATH = "TxtScore";
  static constexpr const char* REWARD_PAENL_PATH = "RwdBg/Panel";

  Action<> onClose;

  void OnInitialize() override;

 private:
  void showRewards(const Ref<Node>& marker, const ConfigAchievementScore& row);
};

}  // namespace Kiv::UI
