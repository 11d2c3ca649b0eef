/*
 * Shows one cycle of daily rewards and either a day to collect or the time until the next.
 * RefreshView works out the cycle from the number of days done, and showDay puts the state of each
 * day into its widgets. The panel reads that state back from the widgets: an active ImageEffect
 * means that the day can be checked in. While there is none, the frame update counts down to the
 * stored refresh time and then has the model updated before it draws again.
 */
#include "features/activities/WeekCheckInPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ClassExtentions.h"
#include "core/GameContext.h"
#include "features/activities/ActivityRules.h"
#include "features/activities/CheckInModel.h"
#include "ui/widgets/Pulse.h"

namespace Kiv::UI {

WeekCheckInPanel::CheckInItemView::CheckInItemView(const Ref<Node>& slot)
    : slot(slot),
      ImageClip(slot->child("ImageClip")->component<Button>()),
      DoneCheckIn(slot->child("ImageClip/DoneCheckIn")),
      ImageEffect(slot->child("ImageClip/ImageEffect")),
      TextDay(slot->child("ImageClip/TextDay")->component<Text>()),
      TextNum(slot->child("ImageClip/ImageBg/TextNum")->component<Text>()),
      ImageItem(slot->child("ImageClip/ImageItem")->component<Image>()) {}

void WeekCheckInPanel::OnInitialize() {
  for (int day = 1; day <= ActivityRules::daysOfCycle; ++day)
    checkInItemViews.add(make<CheckInItemView>(Days->child(format("Day{0}", day))));
  OnTap(BtnDesc, {this, [this] { OnDescOnclick("TEXT_CHENCKIN_TIPS"); }});
  EnableUpdateHook();
}

bool WeekCheckInPanel::isCheckIn() const {
  // Depends on what showDay has set, so the answer is current only after a refresh.
  return checkInItemViews.any([](const Ref<CheckInItemView>& item) { return item->ImageEffect->active(); });
}

void WeekCheckInPanel::RefreshView() {
  auto model = mvc->Find<CheckInModel>();
  // Rounds down to whole cycles. With nine days done and seven to a cycle the start is 7, so the
  // cells stand for days 8 to 14 and the first two are done. With exactly seven done, a new cycle
  // is shown.
  int done = model->weekDay, cycleStart = done - done % ActivityRules::daysOfCycle;
  for (int day = 1; day <= checkInItemViews.size(); ++day) {
    const Ref<CheckInItemView>& item = checkInItemViews[day - 1];
    item->checkInDay = cycleStart + day;
    item->TextDay->setText(format(ToLang("TEXT_WEEK_CHECK_IN_DAY"), day));
    bool isDone = item->checkInDay <= done;
    // Rewards are found by the place in the cycle, 1 to 7, but checkInDay is compared by the
    // running count.
    showDay(item, GameConfigMgr::Instance()->FindWeekCheckIn(day, ActivityRules::PoolAfter(done)), isDone,
            !isDone && item->checkInDay == model->newWeekCheckInDay);
  }
  // Must follow the loop, which sets the effects that are read here.
  IsCheckIn = isCheckIn();
  TimeObj->setActive(!IsCheckIn);
  nextPresent_ = GameContext::Instance()->NextRefreshTime();
}

void WeekCheckInPanel::showDay(
    const Ref<CheckInItemView>& item, const Ref<ConfigCheckIn>& row, bool isDone, bool isOpen) {
  item->DoneCheckIn->setActive(isDone);
  item->ImageClip->node().component<Image>()->setEnabled(!isDone);
  ButtonExtentions::SetGray(item->ImageClip, isOpen);
  item->ImageEffect->setActive(isOpen);
  // A row without an icon falls back to the picture "-1"; without a row the name is empty.
  ShowPicture(item->ImageItem, row ? "Icon/" + (row->icon.empty() ? "-1" : row->icon) : "");
  item->ImageItem->node().componentOrAdd<Pulse>()->setEnabled(isOpen);
  item->TextNum->setText(row ? ToMNumber(row->rewardNum) : "");

  // The action holds the slot as a raw pointer and does not own it; the slot lives through its
  // entry in checkInItemViews. The row is held by the action itself.
  Action<> tapped{this, [this, slot = item.raw(), row] { ImageOnclick(slot, row); }};
  OnTap(item->ImageClip, tapped);
  OnTap(item->DoneCheckIn, tapped);
}

void WeekCheckInPanel::OnUpdate() {
  // With a day to collect TimeObj is hidden, so there is nothing to count.
  if (IsCheckIn) return;
  int64_t milliseconds = nextPresent_.msSince(GameContext::Instance()->ServerTime());
  if (milliseconds <= 0) {
    // The model comes first, as the refresh reads weekDay and newWeekCheckInDay from it.
    mvc->Find<CheckInModel>()->UpdateWeekCheckIn();
    return Refresh();
  }
  // Cuts to whole seconds: 3725 are shown as 01:02:05.
  int left = int(milliseconds / 1000);
  TextTime->setText(
      format("{0}:{1}:{2}", unitformat(left / 3600 % 24), unitformat(left / 60 % 60), unitformat(left % 60)));
}

std::string WeekCheckInPanel::unitformat(int field) {
  // Pads only 0 to 9; other numbers stay as they are.
  return (field >= 0 && field <= 9 ? "0" : "") + std::to_string(field);
}

void WeekCheckInPanel::ImageOnclick(const Ref<CheckInItemView>& item, const Ref<ConfigCheckIn>& row) {
  // An open day is checked in even when it has no row. Other days only show a tip about their
  // reward.
  if (item->ImageEffect->active()) return OnCheckIn(item->checkInDay);
  if (!row) return;
  ItemFace face = ItemFace::Of(row->rewardType, row->rewardId, row->rewardNum);
  ShowTips(face.tipType(), &item->ImageClip->node(), face.thing);
}

void WeekCheckInPanel::ShowTips(ShowTipType type, const Ref<Node>& icon, Value data) {
  ShowTipsData::For(type, std::move(data), icon->component<Image>())->Post();
}

}  // namespace Kiv::UI
