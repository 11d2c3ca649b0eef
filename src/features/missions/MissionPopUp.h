#pragma once
#include "core/AccountModel.h"
#include "features/missions/MissionItems.h"
#include "features/missions/MissionModel.h"

namespace Kiv::UI {

/// Where the player reads and claims missions: a tab for the story with its side branches, and one for the
/// day with its score and chests. It sends nothing by itself.
class MissionPopUp : public UI::View::UIMissionPopUp {
 public:
  static constexpr int MAIN_PANEL = 1, DAILY_PANEL = 2;

  Action<const Ref<DAOMissionInfo>&> onClaimMission, onGoto;
  Action<const Ref<ConfigDaiyMissionScore>&> OnClickDailyScoreChest;

  void OnInitialize() override;
  /// Opens on the tab that a jump point names, else on the story.
  void SetViewData();
  /// Lists stand still until the pop-up does.
  void OnPopupDone();

  void RefreshMission(ChunkOp op, const Ref<DAOMissionInfo>& mission);
  void RefreshRedDot();
  void SetDailyScoreProgress();

  // After a claim: shows it, then runs `complete`, also when the player closes the pop-up meanwhile.
  void OnClaimMainMissionSuccess(int missionId, Action<> complete);
  void OnClaimDailyMissionSuccess(int missionId, Action<> complete);
  /// The mission can still be claimed.
  void OnClaimFailed();

 private:
  void SwitchTable(int panel);
  int GetActivePanel() const;
  static Task<> flyReward(Vec3 from, Vec3 to);

  // The story
  void SetupMainMissionPanel();
  void SetupMainMissionItem();
  void SetMainItemActive(bool active);
  void OnMianScrollItemActive(IUIScrollItem& item, bool active);
  void RefreshMainScroller();
  void refreshList(const DAOMissionInfo& mission);
  void SetMissionInfo(const Ref<DAOMissionInfo>& mission);
  void showRewards(const CfgMission& row);
  void OnReceive();
  Task<> celebrateMain(Ref<DAOMissionInfo> mission, Action<> complete);

  // The day
  void SetupDailyMissionPanel();
  void OnDailyScrollItemInit(IUIScrollItem& item);
  void InitDailyPanel();
  void SetupDailyScoreReward(const Ref<Node>& chest, const DailyScoreChest& row);
  void UpdateDailyScoreReward(const Ref<Node>& chest, int ordinaryState, int vipState);
  float DailyProgressBarValue() const { return ImageProgress->fillAmount(); }
  void DailyProgressBarValue(float value);
  float dailyShare() const;
  Task<> celebrateDaily(int missionId, Action<> complete);

  Ref<MissionModel> missionModel;
  Ref<AccountModel> accountModel;
  Ref<DAOMissionInfo> currentMission;  // in the right panel of the story
  Cells<CommonItemBox> rewards;
  List<Ref<Node>> dailyScoreRewards;  // empty until the day was shown
  int maxDailyScore = 0;
};

}  // namespace Kiv::UI
