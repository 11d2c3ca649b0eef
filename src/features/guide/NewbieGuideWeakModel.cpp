/*
 * Keeps track of hints that can be on screen several at a time, unlike the lessons of
 * NewbieGuideModel. Points belong to groups, the weak main lines: a moment shows at most one point
 * of each group, while completion is judged for the group as a whole. triggerIds holds the points
 * now shown, triggerMainIds the groups that have begun, and completeIds the finished groups, which
 * the device stores. activeWeakPoints is derived from completeIds, so RefreshActiveWeakPoint has
 * to follow a change to them.
 */
#include "features/guide/NewbieGuideWeakModel.h"

#include "config/GameConfigMgr.h"
#include "core/FuncPanelType.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Models {

using Moment = NewbieGuideTriggerTimeType;
using Event = NewbieGuideWeakCompCondType;

namespace {

/// The moments of a point that lie on this screen.
List<Ref<ConfigNewbieGuideTriggerTimeItem>> timesOn(
    FuncPanelType panel, const ConfigNewbieGuideWeakPoint& point) {
  // Empty entries are dropped here, so callers can use the results without a null check.
  return point.triggerTimes.where([&](const auto& time) {
    return time && time->triggerTimeType == Moment::IN_PANEL && time->triggerTimeParam1 == int(panel);
  });
}

}  // namespace

void NewbieGuideWeakModel::OnRegistered() {
  using namespace GameNotifyIds;
  newbieGuideWeakMainLine = GameConfigMgr::Instance()->newbieGuideWeakMainLineDic();
  allWeakPoints = GameConfigMgr::Instance()->GetNewbieGuideWeakPointDic();
  notifier->AddNotify(NEWBIE_GUIDE_CHECK_TRIGGER_TIME, {this, &NewbieGuideWeakModel::CheckTriggerTime})
      .AddNotify(PANEL_LOADING_COMPLETE, {this, &NewbieGuideWeakModel::OnPanelLoadComp})
      .AddNotify(NEWBIE_GUIDE_WEAK_COMPLETE, {this, &NewbieGuideWeakModel::CheckCompConditiion});
}

void NewbieGuideWeakModel::LoginReset(const Ref<DAOGameAccount>& loginPack) {
  findModels();
  if (IsFirstLogin(*loginPack))
    RemoveNewbie();
  else
    completeIds = LoadNewbie();
  RefreshActiveWeakPoint();
}

bool NewbieGuideWeakModel::NewbieGuideWeakEnable() const {
  return !GameSettingInstance::SkipNewbieGuideWeak();
}

std::string NewbieGuideWeakModel::GetDebugInfo() const {
  return format(
      "执行引导ID:{0};  执行主线引导ID:{1};  完成主线引导ID:{2};  ", writeIds(triggerIds),
      writeIds(triggerMainIds), writeIds(completeIds));
}

// Showing

void NewbieGuideWeakModel::CheckTriggerTime(NotifyArg& arg) {
  if (auto moment = decode(arg, 5)) CheckTriggerTime(moment->type, moment->param);
}

void NewbieGuideWeakModel::OnPanelLoadComp(NotifyArg& arg) {
  int panel = *parseNumber(arg.Params.text());
  // Showing comes before completing, because a group can complete only once it has begun. A group
  // that waits for the same panel in both roles thus begins and ends in one call.
  CheckTriggerTime(int(Moment::IN_PANEL), {panel});
  CheckCompCondition(int(Event::IN_PANEL), {panel});
}

bool NewbieGuideWeakModel::CheckTriggerTime(int type, const List<int>& param) {
  if (!NewbieGuideWeakEnable()) return false;
  // Goes first, so that points ended here leave triggerIds and may be shown again by the same
  // moment.
  OnEnterCity2(type, param);
  bool shown = false;
  for (const Ref<Point>& point : GetConfListByTriggerTimeType(type, param))
    shown |= CheckTrigger(type, *point, true);
  return shown;
}

void NewbieGuideWeakModel::OnEnterCity2(int type, const List<int>& param) {
  if (Moment(type) == Moment::IN_PANEL && param.size() == 3) {  // the map shows another chapter
    // With parameters 2 and 5 after the panel, a quest point set for 2 and 5 stays, while one set
    // for 2 and 6 ends. One differing moment is enough to end a point that has several.
    auto isElsewhere = [&](const Ref<Time>& time) {
      return time->triggerTimeParam2 != param[1] || time->triggerTimeParam3 != param[2];
    };
    breakPoints([&](const Point& point) {
      return timesOn(FuncPanelType::QUEST_PANEL, point).any(isElsewhere);
    });
  }
  if (Moment(type) == Moment::ENTER_CITY_2)  // the menu of a building has closed
    breakPoints([](const Point& point) { return !timesOn(FuncPanelType::HOME_POP_MENU, point).empty(); });
}

void NewbieGuideWeakModel::breakPoints(const std::function<bool(const Point&)>& ends) {
  // Walks a copy, as breakPoint removes from triggerIds.
  for (int id : List<int>(triggerIds))
    if (ends(*GameConfigMgr::Instance()->GetNewbieGuideWeakPoint(id))) breakPoint(id);
}

void NewbieGuideWeakModel::breakPoint(int id) {
  // Just the point goes. Its group stays in triggerMainIds and can still be completed.
  triggerIds.remove(id);
  notifier->SendNotify(GameNotifyIds::NEWBIE_GUIDE_WEAK_BREAK, id);
}

List<Ref<ConfigNewbieGuideWeakPoint>> NewbieGuideWeakModel::GetConfListByTriggerTimeType(
    int type, const List<int>& param) const {
  auto waits = [&](const Ref<Point>& point) { return IsContainsTriggerTimeType(*point, type, param); };
  List<Ref<Point>> found;
  for (const auto& [_, points] : activeWeakPoints)
    if (auto first = points.find(waits)) found.add(first);
  return found;
}

bool NewbieGuideWeakModel::IsContainsTriggerTimeType(
    const Point& point, int type, const List<int>& param) const {
  return anyMatches(point.triggerTimes, type, param);
}

bool NewbieGuideWeakModel::CheckTrigger(int, const Point& point, bool trigger) {
  auto group = newbieGuideWeakMainLine.find(point.mainLineId);
  // The conditions belong to the group, so a point whose group is not in the table is not shown.
  if (!CheckTriggerTimeEx(point) || !group || !CheckTriggerCondition(group->triggerConds)) return false;
  if (trigger) TriggerNewbieGuideWeak(point);
  return true;
}

void NewbieGuideWeakModel::TriggerNewbieGuideWeak(const Point& point) {
  // A moment can recur while its point is still on screen; the point is then not announced a
  // second time.
  if (triggerIds.contains(point.id)) return logDebug(format("already trigger id:{0},ignore", point.id));
  triggerIds.add(point.id);
  // Outlasts the point itself, since CheckCompCondition accepts just groups that have begun.
  if (!triggerMainIds.contains(point.mainLineId)) triggerMainIds.add(point.mainLineId);
  notifier->SendNotify(GameNotifyIds::NEWBIE_GUIDE_WEAK_TRIGGER, point.id);
}

// Completing

void NewbieGuideWeakModel::CompOnePoint(int id, bool triggerComp) {
  // Removed first, so that completing the group below sends no break for a point that has already
  // finished. With `triggerComp` false the group is not checked.
  triggerIds.remove(id);
  if (triggerComp) CheckCompCondition(int(Event::CHILD_POINT_COMP), {id});
}

void NewbieGuideWeakModel::CheckCompConditiion(NotifyArg& arg) {
  if (auto event = decode(arg, 3)) CheckCompCondition(event->type, event->param);
}

void NewbieGuideWeakModel::CheckCompCondition(int type, const List<int>& param) {
  if (!NewbieGuideWeakEnable()) return;
  // The finished groups are collected before any is completed, then stored and taken out of
  // activeWeakPoints in one go.
  auto done = activeWeakPoints.keys().where([&](int id) { return CheckCompCondition(id, type, param); });
  if (done.empty()) return;
  for (int id : done) CompWeakNewbieGuide(id);
  SaveNewbie();
  RefreshActiveWeakPoint();
}

bool NewbieGuideWeakModel::CheckCompCondition(int mainLineId, int type, const List<int>& param) const {
  auto group = newbieGuideWeakMainLine.find(mainLineId);
  if (!group || !triggerMainIds.contains(mainLineId) || int(group->compCondType) != type) return false;
  int first = group->compCondParam1, second = group->compCondParam2;
  if (first == 0) return true;
  // 3 and 0 in the table match an event with 3 alone or with 3 and 0, but not 3 and 5; 3 and 4
  // match just that pair. A first value of 0 has already accepted any event of the type.
  return param == List<int>{first, second} || (second == 0 && param == List<int>{first});
}

void NewbieGuideWeakModel::CompWeakNewbieGuide(int mainId) {
  CheckWeakScriptBreak(mainId);
  triggerMainIds.remove(mainId);
  completeIds.add(mainId);
}

void NewbieGuideWeakModel::CheckWeakScriptBreak(int mainId) {
  auto belongs = [mainId](int id) {
    return GameConfigMgr::Instance()->GetNewbieGuideWeakPoint(id)->mainLineId == mainId;
  };
  // The index is negative when no point of the group is on screen, and then no break is sent.
  if (int first = triggerIds.indexWhere(belongs); first >= 0) breakPoint(triggerIds[first]);
}

void NewbieGuideWeakModel::RefreshActiveWeakPoint() {
  // Starts from the full table, so the result depends on completeIds alone and not on what was
  // active before.
  activeWeakPoints = allWeakPoints;
  for (int id : completeIds) activeWeakPoints.remove(id);
}

// What the device keeps

std::string NewbieGuideWeakModel::Key() const { return format(key, accountModel->GameAccount->accountId); }

void NewbieGuideWeakModel::SaveNewbie() {
  preferences().set(Key(), writeIds(completeIds));
  preferences().save();
}

List<int> NewbieGuideWeakModel::LoadNewbie() const { return readIds(preferences().text(Key())); }

void NewbieGuideWeakModel::RemoveNewbie() { preferences().remove(Key()); }

}  // namespace Kiv::Models
