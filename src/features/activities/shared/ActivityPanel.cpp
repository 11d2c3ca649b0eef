/*
 * Builds a tab for each activity that currently deserves one and keeps track of the chosen kind. A
 * tab reports its kind through OnChange, TabChange marks it and passes the kind on through
 * OnChangTab, whose receiver provides the view. Preferences remember which tabs were looked at,
 * under a key for each kind. The tabs find their own definition by id and run their own countdown.
 */
#include "features/activities/shared/ActivityPanel.h"

#include "core/ClassExtentions.h"
#include "core/FuncPanelType.h"
#include "features/activities/ActivityRules.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/ServerClock.h"

namespace Kiv::UI {

using enum ACTIVITY_TYPE;

namespace {

std::string titleOf(ACTIVITY_TYPE kind) {
  if (kind == WISH) return "Background/AD_wishing";
  return kind == CHEST ? "Background/AD_chest" : "Background/AD_daily_attendance";
}

// TabChange writes this key and ShowButtonsRedNum reads and removes it, so both must build it
// here.
std::string lookedAtKey(ACTIVITY_TYPE kind) {
  return ActivityPanel::ACTIVITY_BUTTON_RED_POINT + ActivityRules::TagOf(kind);
}

}  // namespace

// The panel

void ActivityPanel::OnInitialize() {
  OnTap(CloseBtn, {this, [this] { OnCloseView(); }});
  accountModel = mvc->Find<AccountModel>();
  checkInModel = mvc->Find<CheckInModel>();
  sevenDayMissionModel = mvc->Find<SevenDayMissionModel>();
  // Needed before the tabs are built, as hasTab reads it. It is taken once, so a mission that ends
  // later keeps its tab while the panel is open.
  sevenDayMissionTime = sevenDayMissionModel->EndTime - ServerTimeMills();
  InitActivityButton();
  ShowPicture(Bg, "Background/bg_attendance");
  // Needs the finished tabs to choose from. Data that is no number counts as 0.
  CurrentTabIndex = tabOf(Data().to<int>().orElse(0));
}

// Takes the wanted kind if it has a tab, otherwise the first tab. With no tabs at all, 0 becomes
// DAILY and another number is kept as it is.
ACTIVITY_TYPE ActivityPanel::tabOf(int kind) const {
  auto isWanted = [kind](const Ref<ActivityButton>& button) { return int(button->Kind()) == kind; };
  if (activityButtons.any(isWanted)) return ACTIVITY_TYPE(kind);
  if (!activityButtons.empty()) return activityButtons.first()->Kind();
  return kind == 0 ? DAILY : ACTIVITY_TYPE(kind);
}

void ActivityPanel::InitActivityButton() {
  SortConfigActivity();
  for (const Ref<ConfigActivity>& activity : *checkInModel->configActivities) {
    if (!hasTab(*activity)) continue;
    auto button =
        InstantiateViewComponent<ActivityButton>(GetDependency("UI/CheckIn/ActivityButton"), UnlockTab);
    // The tab looks up its definition by this id in its Refresh. Kind() needs that definition, and
    // so do tabOf and the dots.
    button->SetData(activity->id);
    button->OnChange = {this, &ActivityPanel::TabChange};
    activityButtons.add(button);
  }
}

void ActivityPanel::SortConfigActivity() {
  // Sorts the model's own list in place, so its other readers see the new order too.
  checkInModel->configActivities->sortBy([](const Ref<ConfigActivity>& activity) { return activity->sort; });
}

bool ActivityPanel::hasTab(const ConfigActivity& activity) const {
  // The seven days end by the mission's own clock; if time is left, the common rules below still
  // decide.
  if (ActivityRules::KindOf(activity) == SEVENDAYS && sevenDayMissionTime <= 0) return false;
  return ActivityRules::HasTab(
      activity, bool(checkInModel->FindDAOActivity(activity.id)),
      bool(checkInModel->FindCompleteDAOActivity(activity.id)), ServerTimeMills());
}

void ActivityPanel::Refresh() {
  TextCoin->setText(ToMNumber(accountModel->GameAccount->coin));
  TextGem->setText(ToMNumber(accountModel->GameAccount->gem));
  CheckCanReceive();
  // Chooses the current tab again, so every refresh also calls OnChangTab and marks the tab as
  // looked at.
  TabChange(int(CurrentTabIndex));
  UIActivityPanel::Refresh();
}

void ActivityPanel::OnShown() {
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::ACTIVITY_PANEL);
}

void ActivityPanel::TabChange(int kind) {
  // Set before OnChangTab runs, so that a receiver who reads it finds the new kind.
  CurrentTabIndex = ACTIVITY_TYPE(kind);
  for (const Ref<ActivityButton>& button : activityButtons)
    button->SetCheckState(button->Kind() == CurrentTabIndex);
  OnChangTab(CurrentTabIndex);
  ImageTitle->node().setActive(CurrentTabIndex != COMMUNITY && CurrentTabIndex != SEVENDAYS);
  ShowPicture(ImageTitle, titleOf(CurrentTabIndex));
  preferences().set(lookedAtKey(CurrentTabIndex), "1");
}

// Uses the same dot as ShowButtonsRedNum, so whichever ran last decides what is seen.
void ActivityPanel::CheckCanReceive() {
  for (const Ref<ActivityButton>& button : activityButtons)
    button->ShowRedNum(checkInModel->CanReceive(*button->configActivity));
}

void ActivityPanel::ShowButtonsRedNum() {
  int64_t now = ServerTimeMills();
  // The old time must be read before it is overwritten at the end. If there is none, each tab gets
  // a dot.
  auto before = parseNumber<int64_t>(preferences().text(ACTIVITY_RED_COUNT_TIME));
  bool isNewDay = before && ActivityRules::DayOf(*before) < ActivityRules::DayOf(now);
  for (const Ref<ActivityButton>& button : activityButtons) {
    std::string key = lookedAtKey(button->Kind());
    // Goes before the key is read: on a new day the tabs looked at yesterday get their dot back,
    // while on the same day only those without a key have one.
    if (isNewDay) preferences().remove(key);
    button->ShowRedNum(!before || preferences().text(key).empty());
  }
  preferences().set(ACTIVITY_RED_COUNT_TIME, std::to_string(now));
}

// Its tabs

ACTIVITY_TYPE ActivityButton::Kind() const { return ActivityRules::KindOf(*configActivity); }

void ActivityButton::OnInitialize() {
  checkInModel = mvc->Find<CheckInModel>();
  sevenDayMissionModel = mvc->Find<SevenDayMissionModel>();
  EnableUpdateHook();
  OnTap(ImageActivity, {this, &ActivityButton::Onchange});
}

void ActivityButton::Refresh() {
  configId = Data().text();
  auto activity = checkInModel->FindActivity(configId);
  // An unknown id leaves the tab with the definition and texts it had.
  if (!activity) return;
  configActivity = activity;
  // SEVENDAYS counts down whatever its hideType, COMMUNITY never does, and the others do when
  // hideType is 0.
  bool countsDown = Kind() == SEVENDAYS || (activity->hideType == 0 && Kind() != COMMUNITY);
  TextTime->node().setActive(countsDown);
  TextName->node().setActive(!countsDown);
  std::string name = format("TEXT_ACTIVITY_NAME_{0}", activity->tag);
  TextName->setText(name);
  // TextTimeName lies below TextTime and so shows only with the countdown. Both labels get the
  // name, and one of them is visible.
  TextTimeName->setText(name);
}

void ActivityButton::OnUpdate() {
  if (!configActivity || !TextTime->node().active()) return;
  int64_t end = Kind() == SEVENDAYS ? sevenDayMissionModel->EndTime : ActivityRules::EndOf(*configActivity);
  // Without a countdown text the last one stays.
  if (auto left = ActivityRules::CountdownText(end - ServerTimeMills())) TextTime->setText(*left);
}

void ActivityButton::SetLockState() {
  ImageActivity->node().setActive(false);
  LockBtn->node().setActive(true);
}

}  // namespace Kiv::UI
