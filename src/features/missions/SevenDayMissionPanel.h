#pragma once
#include "features/missions/MissionBindings.h"
#include "features/missions/SevenDayMissionModel.h"

namespace Kiv::UI {

/// The missions of a player's first days: a tab for each day, and the time that is left.
class SevenDayMissionPanel : public UI::View::UISevenDayMissionPanel {
 public:
  Action<const Ref<DAO7DayMission>&> onClaim, onGoto;
  Action<int> onUnlockTip;  ///< a day that is not open yet was tapped

  void Setup();
  /// Shows the latest open day.
  void ShowMission();
  void SetActiveDay(int day);
  void OnMissionUpdate(const Ref<DAO7DayMission>& mission);
  void SetCountDown(int64_t milliseconds);

 private:
  Task<> tickEverySecond();
  void Tick();
  void ResetMaxDay();
  void UpdateDayTog(int day);
  void SetToggleTags(int day, bool isLock, bool hasNew, bool isComplete);
  void OnScrollerItemInit(IUIScrollItem& item);
  List<Ref<DAO7DayMission>> missionsOf(int day) const;

  List<Ref<UIToggle>> toggles;  // by day, from 1
  Ref<ToggleMgr> togMgr;        // of the open days
  Ref<SevenDayMissionModel> model;
  int currentDay = 0, maxDay = 0;
};

/// A mission with the step that the player works on.
class SevenDayMissionItem : public UI::View::UISevenDayMissionItem {
 public:
  Ref<DAO7DayMission> data;  ///< none in an empty cell
  Action<const Ref<DAO7DayMission>&> onClaim, onGoto;

  void OnInitialize() override;
  void SetData(Value value) override;
  void RefreshView() override;
  /// The owner of the list gives the layout of the reward box.
  void ShowReward(const Ref<Object>& boxLayout);

 private:
  Ref<Object> boxLayout_;
  Cells<CommonItemBox> itemBox;
};

}  // namespace Kiv::UI
