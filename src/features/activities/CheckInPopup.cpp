#include "features/activities/CheckInPopup.h"

namespace Kiv::UI {

/// A panel that arrives after the player has gone back to the other tab is closed at once.
template <class Panel>
void CheckInPopup::show(const Ref<UIToggle>& toggle, Action<Panel&> init) {
  auto request = viewManager()->ShowOnce<Panel>();
  request->parent = root();
  request->onStart = {
      this, [this, toggle, init](Panel& panel) {
        if (toggleMgr->Actived() != toggle) return viewManager()->CloseView(panel);
        init(panel);
        view = &panel;
      }};
}

void CheckInPopup::OnInitialize() {
  OnTap(CloseButton, {this, &CheckInPopup::OnCloseClick});
  toggleMgr = make<ToggleMgr>(List<Ref<UIToggle>>{BtnWeekCheckIn, BtnMonthCheckIn});
  toggleMgr->OnActive = {this, &CheckInPopup::OnToggleChange};
  toggleMgr->Active(0);
  OnToggleChange(nullptr, 0);
}

/// A new day may have begun while another tab was shown.
void CheckInPopup::RefreshView() {
  if (view) view->Refresh();
}

void CheckInPopup::OnToggleChange(const Ref<UIToggle>&, int index) {
  viewManager()->CloseView(view);
  if (index == 0)
    show<WeekCheckInPanel>(BtnWeekCheckIn, {this, &CheckInPopup::OnWeekCheckInPanelInit});
  else
    show<MonthCheckInPanel>(BtnMonthCheckIn, {this, &CheckInPopup::OnMonthCheckInPanelInit});
}

void CheckInPopup::OnWeekCheckInPanelInit(WeekCheckInPanel& panel) {
  weekCheckPanel = &panel;
  panel.OnCheckIn = {this, [this](int day) { OnWeekCheckIn(day); }};
  panel.OnDescOnclick = {this, [this](const std::string& key) { OnShowDesc(key); }};
}

void CheckInPopup::OnMonthCheckInPanelInit(MonthCheckInPanel& panel) {
  monthCheckPanel = &panel;
  panel.OnCheckIn = {this, [this](int day) { OnMonthCheckIn(day); }};
}

}  // namespace Kiv::UI
