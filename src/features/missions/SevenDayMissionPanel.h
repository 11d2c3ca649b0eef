#pragma once
#include "features/missions/MissionBindings.h"
#include "features/missions/SevenDayMissionModel.h"
#include "framework/LumoTimer.h"

namespace Kiv::UI {

/// The missions of a player's first days: a tab for each day, and the time that is left.
class SevenDayMissionPanel : public UI::View::UISevenDayMissionPanel {
 public:
  static constexpr const char* LANGUAGE_DAY_KEY = "TEXT_DAY_INDEX";

  Action<const Ref<DAO7DayMission>&> onClaim, onGoto;
  Action<int> onUnlockTip;  ///< a day that is not open yet was tapped

  void Setup();
  /// Shows the latest open day.
  void ShowMission();
  void SetActiveDay(int day);
  void OnMissionUpdate(const Ref<DAO7DayMission>& mission);
  void SetCountDown(int64_t milliseconds);
  void OnRemove() override;

  // For scripts
  void ResetTogglseInfo(int) {}

 private:
  void Tick();
  void OnTogActive(const Ref<UIToggle>&, int index) { SetActiveDay(index + 1); }
  void OnLockedTog(UIToggle& toggle, bool);
  void ResetMaxDay();
  void UpdateDayTog(int day);
  void SetToggleTags(int day, bool isLock, bool hasNew, bool isComplete);
  void OnScrollerItemInit(IUIScrollItem& item);
  List<Ref<DAO7DayMission>> missionsOf(int day) const;

  List<Ref<UIToggle>> toggles;  // by day, from 1
  Ref<ToggleMgr> togMgr;        // of the open days
  Ref<SevenDayMissionModel> model;
  Ref<LumoTimer> timer;
  int currentDay = 0, maxDay = 0;
  bool hasInitialized = false;
};

/// A mission with the step that the player works on.
class SevenDayMissionItem : public UI::View::UISevenDayMissionItem {
 public:
  // Of the count, and of the goal when it is reached and when it is not
  static constexpr const char *NOMORL_COLOR = "#FFFFFF", *COMPLETE_COLOR = "#08EF55",
                              *GOING_COLOR = "#FF0000";

  Ref<DAO7DayMission> data;  ///< none in an empty cell
  Action<const Ref<DAO7DayMission>&> onClaim, onGoto;

  void OnInitialize() override;
  void SetData(Value value) override;
  void RefreshView() override;
  void OnClaimClick() { onClaim(data); }
  void OnGotoClick() { onGoto(data); }

 private:
  void showStep(const ConfigSevenDayMissionLevel& step);

  Cells<CommonItemBox> itemBox;
};

}  // namespace Kiv::UI
