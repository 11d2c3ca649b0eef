#pragma once
#include "features/activities/MonthCheckInPanel.h"
#include "features/activities/WeekCheckInPanel.h"

namespace Kiv::UI {

/// The daily tab of the activities: a frame that shows the week, or the month.
class CheckInPopup : public UI::View::UICheckInPopup {
 public:
  Action<const std::string&> OnShowDesc;      ///< with the key of a text
  Action<int> OnWeekCheckIn, OnMonthCheckIn;  ///< with the day
  Ref<WeekCheckInPanel> weekCheckPanel;       ///< none while the other one shows
  Ref<MonthCheckInPanel> monthCheckPanel;

  void OnInitialize() override;
  void RefreshView() override;
  void OnClose() override { viewManager()->CloseView(view); }

  void OnToggleChange(const Ref<UIToggle>& toggle, int index);
  void OnWeekCheckInPanelInit(WeekCheckInPanel& panel);
  void OnMonthCheckInPanelInit(MonthCheckInPanel& panel);

 private:
  template <class Panel>
  void show(const Ref<UIToggle>& toggle, Action<Panel&> init);

  Ref<ToggleMgr> toggleMgr;
  Ref<MVCViewBase> view;
};

}  // namespace Kiv::UI
