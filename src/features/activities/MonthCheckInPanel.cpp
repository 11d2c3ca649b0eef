/*
 * Wraps the day cells of a calendar once and redraws them for the month of the server's date. The
 * view of day n lies at position n - 1 of the list. Each refresh takes the done days from
 * CheckInModel and the rewards from the config tables, and stores the day it drew, which the frame
 * update compares with the clock. Taps leave through OnCheckIn unfiltered.
 */
#include "features/activities/MonthCheckInPanel.h"

#include "config/GameConfigMgr.h"
#include "core/GameContext.h"
#include "features/activities/CheckInModel.h"
#include "framework/Languages.h"

namespace Kiv::UI {

constexpr int mostDays = 31;

MonthCheckInPanel::CheckInItemView::CheckInItemView(const Ref<Node>& cell)
    : cell(cell),
      ImageClip(cell->component<UIImageClip>()),
      DoneCheckIn(cell->child("DoneCheckIn")),
      ItemEffect(cell->child("ItemEffect")),
      IsFreeDay(cell->child("IsFreeDay")),
      Item(cell->child("Item")->component<Image>()),
      Num(cell->child("Num")->component<Text>()) {}

void MonthCheckInPanel::OnInitialize() {
  for (int day = 1; day <= mostDays; ++day) {
    auto item = checkInItemViews.add(make<CheckInItemView>(Days->child(format("Day{0}", day))));
    OnTap(item->ImageClip, {this, [this, day] { OnCheckIn(day); }});
  }
  EnableUpdateHook();
}

void MonthCheckInPanel::RefreshView() {
  auto model = mvc->Find<CheckInModel>();
  model->UpdateMonthCheckIn();
  DateTime now = GameContext::Instance()->ServerTime();
  int today = shownDay_ = now.day(), days = daysInMonth(now.year(), now.month()), firstOpen = 0;
  TextTitle->setText(ToLang(format("TITLE_MONTH_{0}", model->month())));
  for (int day = 1; day <= checkInItemViews.size(); ++day) {
    const CheckInItemView& item = *checkInItemViews[day - 1];
    // Days past the end of the month get no row and their cells are hidden, such as 29 to 31 in a
    // February of 28 days.
    auto row = day <= days ? GameConfigMgr::Instance()->FindMonthCheckIn(model->month(), day) : nullptr;
    item.cell->setActive(bool(row));
    if (!row) continue;
    bool isDone = model->IsDoneMonthCheckIn(day);
    // Needs the days in rising order. On the 10th with 1 to 7 done it settles on 8; if nothing is
    // open it stays 0, which matches no day.
    if (firstOpen == 0 && !isDone && day <= today) firstOpen = day;
    item.DoneCheckIn->setActive(isDone);
    item.ItemEffect->setActive(row->rewardType == RewardCategory::BUNDLE);
    item.IsFreeDay->setActive(day == firstOpen);
    // In that example 8 and 9 get the second picture, while the 10th and later days keep the
    // first.
    item.ImageClip->ChangeClipByIndex(!isDone && day < today ? 1 : 0);
    ShowPicture(item.Item, "Icon/" + row->icon);
    item.Num->setText(row->rewardNum > 1 ? format("x{0}", row->rewardNum) : "");
  }
}

/// Midnight may pass while it is open, and the month with it.
void MonthCheckInPanel::OnUpdate() {
  if (GameContext::Instance()->ServerTime().day() != shownDay_) Refresh();
}

}  // namespace Kiv::UI
