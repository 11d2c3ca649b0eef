/*
 * Counts down to the end of the black market's schedule. RefreshView() looks the schedule up and
 * starts the updates if time is left; otherwise it calls CloseBlackMarket.
 */
#include "features/shop/for_scripts/HomeBlackMarket.h"

#include "core/GameContext.h"
#include "core/UtilTools.h"

namespace Kiv::UI {

void HomeBlackMarket::OnInitialize() {
  OnTap(bg, {this, [this] { OnClick(); }});
}

void HomeBlackMarket::RefreshView() {
  schedule = GameContext::Instance()->Account()->FindSchedule(ScheduleTypes::SCHEDULE_TYPE_BLACK_SHOP);
  showChildren();
  if (showTime()) return EnableUpdateHook();
  DisableUpdateHook();
  CloseBlackMarket();
}

void HomeBlackMarket::OnUpdate() {
  if (showTime())
    showChildren();
  else
    CloseBlackMarket();
}

bool HomeBlackMarket::showTime() {
  // No schedule counts as over. With 500 ms left the text is "00:00:00", yet the result is still
  // true.
  int64_t left = schedule ? schedule->timeAt - ServerTimeMills() : 0;
  if (left > 0) TextTime->setText(UITools::formatUITimeHHMMSS(left / 1000));
  return left > 0;
}

void HomeBlackMarket::showChildren() {
  for (const Ref<Node>& child : node().children()) child->setActive(isShowing);
}

}  // namespace Kiv::UI
