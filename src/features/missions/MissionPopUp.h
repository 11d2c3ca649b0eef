#pragma once
#include "core/AccountModel.h"
#include "engine/input.h"
#include "features/missions/MissionItems.h"
#include "features/missions/MissionModel.h"

namespace Kiv::UI {

/// Where the player reads and claims missions: a tab for the story with its side branches, and one for the
/// day with its score and chests. It sends nothing by itself.
class MissionPopUp : public Shows<Ref<ConfigJumpPoint>, UI::View::UIMissionPopUp> {
 public:
  static constexpr int MAIN_PANEL = 1, DAILY_PANEL = 2;
  static constexpr int HEART_CURRENCY = 16;
  const Ref<ConfigReward> NPC_HEART_REWAED = MissionFace::Points(HEART_CURRENCY, 1);

  Action<const Ref<DAOMissionInfo>&> onClaimMission, onGoto;
  Action<const Ref<ConfigDaiyMissionScore>&> OnClickDailyScoreChest;

  bool IsVIP() const { return accountModel->IsVip(); }

  void OnInitialize() override;
  /// Opens on the tab that a jump point names, else on the story.
  void SetViewData();
  /// Lists stand still until the pop-up does.
  void OnPopupDone() { allowScrolling(true); }

  void RefreshMission(ChunkOp op, const Ref<DAOMissionInfo>& mission);
  void RefreshRedDot();
  void SetDailyScoreProgress();

  // After a claim: shows it, then runs `complete`, also when the player closes the pop-up meanwhile.
  void OnClaimMainMissionSuccess(int missionId, Action<> complete);
  void OnClaimDailyMissionSuccess(int missionId, Action<> complete);
  /// The mission can still be claimed.
  void OnClaimFailed();

 private:
  void SetupScroller();
  void allowScrolling(bool isAllowed);
  Task<> SendLoadPanelMsg();
  void SwitchTable(int panel);
  int GetActivePanel() const;
  /// Runs `step`, or `instead` when the pop-up has been closed by then.
  Action<> unlessClosed(Action<> step, Action<> instead) const;
  void AnimateParticalEffect(Vec3 start, Vec3 end, Action<> complete);
  void AnimateProgressBar(Action<> complete);
  static Task<> fly(Vec3 start, Vec3 end, Action<> complete, GateHold closed);
  Task<> raiseBar(Action<> complete, GateHold closed);

  // The story
  void SetupMainMissionPanel();
  void SetupMainMissionItem();
  void SetMainItemActive(bool active);
  void OnMianScrollItemActive(IUIScrollItem& item, bool active);
  void RefreshMainScroller();
  void SetMissionInfo(const Ref<DAOMissionInfo>& mission);
  void showRewards(const CfgMission& row);
  void OnReceive();
  Ref<Image> faceOf(MissionType type) const;
  void showNext(MissionType type);

  // The day
  void SetupDailyMissionPanel();
  void OnDailyScrollItemInit(IUIScrollItem& item);
  void InitDailyPanel();
  void SetupDailyScoreReward(int index);
  void offerChest(const Ref<Node>& half, const Ref<ConfigDaiyMissionScore>& row);
  void UpdateDailyScoreReward(int index, int ordinaryState, int vipState);
  int ordinaryState(const Ref<ConfigDaiyMissionScore>& row) const;
  int vipState(const Ref<ConfigDaiyMissionScore>& row) const;
  void TweenChest(float) { SetDailyScoreProgress(); }
  float DailyProgressBarValue() const { return ImageProgress->fillAmount(); }
  void DailyProgressBarValue(float value);
  int dailyScore() const;

  Ref<MissionModel> missionModel;
  Ref<AccountModel> accountModel;
  Ref<DAOMissionInfo> currentMission;  // in the right panel of the story
  Cells<CommonItemBox> rewards;
  List<Ref<Node>> dailyScoreRewards;  // empty until the day was shown
  int maxDailyScore = 0;
};

}  // namespace Kiv::UI
