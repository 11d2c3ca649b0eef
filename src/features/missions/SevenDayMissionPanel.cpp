/*
 * Shows the seven-day missions as a row of day toggles over a list, with a countdown. Setup
 * collects the toggles and starts a timer; its ticks ask the model for the opening day, unlock
 * toggles when that grows, and redraw the time left. Choosing a day fills the list with that day's
 * missions, and a changed mission refreshes its toggle and, if its day is shown, its row. The
 * cells draw one mission each and pass taps to the handlers that the panel gave them, so those
 * must be set before the list is filled.
 */
#include "features/missions/SevenDayMissionPanel.h"

#include "assets/Addresses.h"
#include "core/ClassExtentions.h"
#include "core/GameContext.h"
#include "framework/GameSetting.h"

namespace Kiv::UI {

namespace {

void show(const Ref<UIToggle>& toggle, const char* child, bool value) {
  if (auto node = toggle->node().child(child)) node->setActive(value);
}

// The text may sit deeper than the named child; a toggle without the child or a text is left as it
// is.
void write(const Ref<UIToggle>& toggle, const char* child, const std::string& text) {
  auto node = toggle->node().child(child);
  if (auto label = node ? node->componentBelow<Text>() : nullptr) label->setText(text);
}

}  // namespace

// The panel

void SevenDayMissionPanel::Setup() {
  if (std::exchange(hasInitialized, true)) return;
  model = mvc->Find<SevenDayMissionModel>();
  Scroller->ItemPrototype<SevenDayMissionItem>();
  Scroller->ChangeItemTemplate(GetDependency("UI/CheckIn/SevenDayMissionItem"));
  Scroller->OnItemInit.set({this, &SevenDayMissionPanel::OnScrollerItemInit});
  for (int day = 1; day <= Toggles->children().size(); ++day) {
    auto place = Toggles->child(format("Tog ({0})", day));
    // Stopping at the first gap keeps the rule that the rest relies on: toggles[i] belongs to day
    // i + 1.
    if (!place) break;
    auto toggle = toggles.add(place->component<UIToggle>());
    std::string name = format(ToLang(LANGUAGE_DAY_KEY), day);
    write(toggle, "NormalLabel", name);
    write(toggle, "LockLabel", name);
  }
  togMgr = make<ToggleMgr>();
  togMgr->OnActive = {this, &SevenDayMissionPanel::OnTogActive};
  timer = LumoTimer::SetInterval(1, {this, &SevenDayMissionPanel::Tick});
}

void SevenDayMissionPanel::OnRemove() {
  // The timer calls into this panel, so it must not outlive it. There is none if Setup never ran.
  if (timer) timer->Stop();
}

void SevenDayMissionPanel::Tick() {
  // Comes first, because asking for the opening day is what makes the model work out EndTime.
  ResetMaxDay();
  SetCountDown(model->EndTime - GameContext::Instance()->ServerTimeMills());
}

void SevenDayMissionPanel::ShowMission() {
  Tick();
  // Tick has just raised maxDay to 1 at least, so the index is valid. The newest open day is the
  // one shown first.
  togMgr->Active(toggles[maxDay - 1]);
}

List<Ref<DAO7DayMission>> SevenDayMissionPanel::missionsOf(int day) const {
  auto missions = model->Missions().where([&](const Ref<DAO7DayMission>& each) {
    return each->Config() && each->Config()->day == day;
  });
  // The order must be the same at each call: OnMissionUpdate takes a row's index from a fresh list
  // and applies it to the one that Fill was given.
  missions.sortBy([](const Ref<DAO7DayMission>& each) { return each->id; });
  return missions;
}

void SevenDayMissionPanel::SetActiveDay(int day) {
  currentDay = day;
  Scroller->Fill(missionsOf(day));
}

void SevenDayMissionPanel::OnScrollerItemInit(IUIScrollItem& item) {
  auto& cell = static_cast<SevenDayMissionItem&>(item);
  cell.onClaim = onClaim;
  cell.onGoto = onGoto;
}

/// Days open while the panel does. The shown one stays.
void SevenDayMissionPanel::ResetMaxDay() {
  // After the last day the model returns more days than there are toggles, such as 9 for 7, so the
  // day is held between 1 and the toggle count.
  int day = std::max(1, std::min(model->CheckOpeningDay(), toggles.size()));
  // This runs on each tick; the rest is needed just when a day has opened.
  if (std::exchange(maxDay, day) == day) return;
  // With maxDay at 3, indexes 3 and up are days 4 and later, which answer with the tip; the
  // manager gets the first three.
  for (int i = maxDay; i < toggles.size(); ++i)
    toggles[i]->OnChange = {this, &SevenDayMissionPanel::OnLockedTog};
  togMgr->UpdateToggles(toggles.slice(0, maxDay));
  for (int each = 1; each <= toggles.size(); ++each) UpdateDayTog(each);
}

/// It springs back.
void SevenDayMissionPanel::OnLockedTog(UIToggle& toggle, bool) {
  toggle.Checked(false, false);
  onUnlockTip(toggles.indexOf(Ref(&toggle)) + 1);
}

/// A day is complete when nothing of it is left to claim, and new when something can be claimed now.
void SevenDayMissionPanel::UpdateDayTog(int day) {
  // A locked day shows neither mark, whatever its missions say.
  if (day > maxDay) return SetToggleTags(day, true, false, false);
  // A day without missions has nothing left to claim either, so it counts as complete.
  auto open = missionsOf(day).where([](const Ref<DAO7DayMission>& each) { return !each->IsFinish(); });
  bool hasNew = open.any([](const Ref<DAO7DayMission>& each) { return each->complete; });
  SetToggleTags(day, false, hasNew, open.empty());
}

void SevenDayMissionPanel::SetToggleTags(int day, bool isLock, bool hasNew, bool isComplete) {
  if (!toggles.hasIndex(day - 1)) return;
  const Ref<UIToggle>& toggle = toggles[day - 1];
  if (isLock) toggle->Checked(false, false);
  show(toggle, "LockLabel", isLock);
  show(toggle, "NormalLabel", !isLock);
  show(toggle, "Reddot", hasNew);
  show(toggle, "Complete", isComplete);
}

void SevenDayMissionPanel::OnMissionUpdate(const Ref<DAO7DayMission>& mission) {
  if (!mission || !mission->Config()) return;
  int day = mission->Config()->day;
  UpdateDayTog(day);
  // The toggle above is refreshed for whichever day changed, but the list holds rows of the shown
  // day alone.
  if (day == currentDay)
    Scroller->SetData(mission, missionsOf(day).indexWhere([&](const Ref<DAO7DayMission>& each) {
      return each->id == mission->id;
    }));
}

void SevenDayMissionPanel::SetCountDown(int64_t milliseconds) {
  // After the end the rest is negative and is held at 00:00:00. As an example, 93,784,000 ms are
  // 93,784 s, which gives 1 day, 2 hours, 3 minutes and 4 seconds.
  int64_t left = std::max<int64_t>(milliseconds, 0) / 1000;
  int64_t days = left / 86'400, hours = left / 3600 % 24, minutes = left / 60 % 60, seconds = left % 60;
  TxtTime->setText(
      days < 1 ? format("{0:00}:{1:00}:{2:00}", hours, minutes, seconds)
               : format(ToLang("TEXT_7_DAY_MISSION_COUNTDOWN"), days, hours, minutes, seconds));
}

// Its cells

void SevenDayMissionItem::OnInitialize() {
  OnTap(BtnClaim, {this, &SevenDayMissionItem::OnClaimClick});
  OnTap(BtnGo, {this, &SevenDayMissionItem::OnGotoClick});
}

void SevenDayMissionItem::SetData(Value value) {
  // Read before the value is moved on to the base class. A mission without a config is dropped on
  // the next line, so RefreshView can treat it like an empty cell.
  data = value.to<Ref<DAO7DayMission>>();
  if (data && !data->Config()) data = nullptr;
  UISevenDayMissionItem::SetData(std::move(value));
}

void SevenDayMissionItem::RefreshView() {
  auto step = data ? data->CurrentLevel() : nullptr;
  // An existing mission shows one of three things: the finished mark, the claim button or the go
  // button. Without a level all three are hidden and the texts are blank.
  bool isFinished = step && data->IsFinish(), isOpen = step && !isFinished;
  ImgComplete->node().setActive(isFinished);
  BtnClaim->node().setActive(isOpen && data->complete);
  BtnGo->node().setActive(isOpen && !data->complete);
  TxtProgress->node().setActive(isOpen);
  TxtTittle->setText(step ? data->Config()->tittle : "");
  TxtIndex->node().setActive(bool(step));
  TxtDesc->setText("");
  if (step) showStep(*step);
}

void SevenDayMissionItem::showStep(const ConfigSevenDayMissionLevel& step) {
  // claimedLevel counts from 0 and the player from 1, and the level in progress is the one after
  // it, hence + 2. With 3 levels, -1 gives 1/3 and 0 gives 2/3; once all are claimed, 2 would give
  // 4 and is held at 3/3.
  int steps = data->Config()->levels.size(), current = std::min(steps, data->claimedLevel + 2);
  TxtIndex->setText(format("({0}/{1})", current, steps));
  // The leading 0 fills place {0}, so that p1 to p4 land on {1} to {4} in the translated text.
  std::string desc = format(ToLang(step.desc), 0, step.p1, step.p2, step.p3, step.p4);
  TxtDesc->setText(
      GameSettingInstance::DevEnvironment ? format("({0}, {1})", data->id, current - 1) + desc : desc);
  // The goal to reach is p4, and its colour tells whether the level is complete.
  TxtProgress->setText(format(
      "<color={0}>{1}/</color><color={2}>{3}</color>", NOMORL_COLOR, data->count,
      data->complete ? COMPLETE_COLOR : GOING_COLOR, step.p4));
  // The cell shows just the first reward of the level; the full list appears after the claim.
  itemBox.Fill(*this, GetDependency(Addresses::CommonItemBox), RewardPanel, step.rewards.slice(0, 1));
}

}  // namespace Kiv::UI
