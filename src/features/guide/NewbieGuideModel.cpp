/*
 * Decides which lesson begins and remembers which ones the account has had. Notifications about
 * moments in the game lead to CheckTriggerTime, which begins the first fitting lesson in
 * allMainLine. RequestSavePoint records a lesson on the device or through the server, and goes on
 * alone when the server is slow. The account's list, the stored copy and unheard_ have to agree,
 * so a change to them is followed by SaveNewbie and RefreshAllMainLine where a lesson is saved or
 * the server's list arrives.
 */
#include "features/guide/NewbieGuideModel.h"

#include "config/GameConfigMgr.h"
#include "core/GameContext.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

using Moment = NewbieGuideTriggerTimeType;

constexpr const char* ownerKey = "newbietemp_owner";      // the account whose lessons the device keeps
constexpr const char* unheardKey = "newbietemp_unheard";  // lesson, choice, lesson, choice, ...
constexpr float longestWait = 3;                          // seconds

void NewbieGuideModel::OnRegistered() {
  using namespace GameNotifyIds;
  notifier->AddNotify(NEWBIE_GUIDE_CHECK_TRIGGER_TIME, {this, &NewbieGuideModel::CheckTriggerTime})
      .AddNotify(C2S_NEWBIE_GUIDE_SAVE_POINT, {this, &NewbieGuideModel::RequestSavePoint})
      .AddNotify(NEWBIE_GUIDE_COMPLETE_INNER, {this, &NewbieGuideModel::NewbieGuideComplete})
      .AddNotify(S2C_LEVEL_MODIFY, {this, &NewbieGuideModel::AccountLevelUp})
      .AddNotify(PANEL_LOADING_COMPLETE, {this, &NewbieGuideModel::InPanelCheckTriggerTime});
}

bool NewbieGuideModel::NewbieGuideEnable() const { return !GameSettingInstance::SkipNewbieGuide(); }

// Beginning

void NewbieGuideModel::CheckTriggerTime(NotifyArg& arg) {
  if (auto moment = decode(arg, 5)) CheckTriggerTime(moment->type, moment->param);
}

void NewbieGuideModel::InPanelCheckTriggerTime(NotifyArg& arg) {
  CheckTriggerTime(int(Moment::IN_PANEL), {*parseNumber(arg.Params.text())});
}

void NewbieGuideModel::AccountLevelUp() {
  CheckTriggerTime(int(Moment::ACCOUNT_LEVEL_UP), {mvc->Find<AccountModel>()->GameAccount->level});
}

void NewbieGuideModel::HeroLevelUp(NotifyArg&) { logError("no lesson can wait for a hero's level yet"); }

bool NewbieGuideModel::CheckTriggerTime(int type, const List<int>& param) {
  if (!NewbieGuideEnable() || IsNewbieGuiding()) return false;
  // A lesson that fits the moment but whose conditions fail does not block the ones after it.
  for (const Ref<MainLine>& row : GetMainLineConfListByTriggerTimeType(type, param))
    if (CheckTrigger(type, *row, true)) return true;
  return false;
}

List<Ref<ConfigNewbieGuideMainLine>> NewbieGuideModel::GetMainLineConfListByTriggerTimeType(
    int type, const List<int>& param) const {
  return allMainLine.where([&](const Ref<MainLine>& row) {
    return IsContainsTriggerTimeType(*row, type, param);
  });
}

bool NewbieGuideModel::IsContainsTriggerTimeType(
    const MainLine& row, int type, const List<int>& param) const {
  return anyMatches(row.triggerTimes, type, param);
}

bool NewbieGuideModel::CheckTrigger(int type, const MainLine& row, bool trigger) {
  // With `trigger` false this just answers whether the lesson could begin.
  if (!CheckTriggerTimeEx(row) || !CheckTriggerCondition(row.triggerConds)) return false;
  if (trigger) TriggerNewbieGuide(row, GetStartIndexByTriggerTime(type, row));
  return true;
}

/// Of the first moment of this type, also when a later one has matched.
int NewbieGuideModel::GetStartIndexByTriggerTime(int type, const MainLine& row) const {
  // If two moments of the type have steps 2 and 5, the result is 2, even when the parameters
  // matched the second.
  auto time = row.triggerTimes.find([&](const Ref<Time>& each) {
    return each && int(each->triggerTimeType) == type;
  });
  return time ? time->step : 0;
}

void NewbieGuideModel::TriggerNewbieGuide(const MainLine& row, int startIndex) {
  // Set before the notification: the controller may give the lesson up while handling it, and an
  // id set afterwards would block later lessons.
  currentNewbieGuideId = row.id;
  notifier->SendNotify(GameNotifyIds::NEWBIE_GUIDE_TRIGGER, row.id, startIndex);
}

// Saving and ending

void NewbieGuideModel::RequestSavePoint(NotifyArg& arg) {
  saveId = arg.As<int>(0);
  // Lessons in `ids`, such as 111, make no request of their own. They enter the account's list at
  // once and reach the server in the clientCache of a later save.
  if (ids.contains(saveId)) {
    keepDeviceOnly({saveId});
    SaveNewbie();
    RefreshAllMainLine();
    return arg.Callback({});
  }
  logDebug(format("sync state to server:{0},{1}", saveId, clock().time));
  choice_ = arg.As<int>(1);
  start(WaitOnePost(saveForm(saveId, choice_), arg.Callback), EndWith{this});
}

KivForm NewbieGuideModel::saveForm(int id, int choice) const {
  // Leaves out lessons that the server has not confirmed: of 1, 2 and 9 with 9 in unheard_, it
  // lists 1 and 2. Those left out are reported one by one through tellUnheard.
  List<int> heard = completed().where([this](int each) { return !unheard_.has(each); });
  return {"id", id, "select", choice, "clientCache", "[" + writeIds(heard) + "]"};
}

/// What the player's last tap has asked of the server goes first.
Task<> NewbieGuideModel::WaitOnePost(KivForm form, NotifyCallback callback) {
  // Copied before the first wait, since another save or goOnWithout may change the members
  // meanwhile.
  int id = awaited_ = saveId, choice = choice_;
  co_await frameEnd();
  auto ended = [this, id, choice, callback](RequestEnd end) {
    // Without an answer the lesson counts and is reported later; a refusal instead goes to the
    // controller, which stops waiting. When the 3 seconds had already passed, goOnWithout does
    // nothing here, but the report is still needed.
    if (end == RequestEnd::NoAnswer) {
      goOnWithout(id, choice, callback);
      tellUnheard(id, choice);
    } else if (end != RequestEnd::Success) {
      SavePointFailed(id);
    }
    // Another lesson may be awaited by now; its mark has to stay.
    if (awaited_ == id) awaited_ = 0;
  };
  Post(ProtocolIds::NEWBIE_GUIDE_COMPLETE, form, callback, {this, ended});
  co_await seconds(longestWait);
  // An answer after 1 second has set awaited_ to 0, so this does nothing. With none after 3
  // seconds, the player goes on here.
  goOnWithout(id, choice, callback);
}

/// Who has learnt something waits for no server. It hears of the lesson, and gives what belongs to it, as
/// soon as it answers again.
void NewbieGuideModel::goOnWithout(int id, int choice, const NotifyCallback& callback) {
  if (awaited_ != id) return;
  awaited_ = 0;
  // Has to come before keepDeviceOnly, which takes in just the lessons found in `ids` or unheard_.
  unheard_.set(id, choice);
  keepDeviceOnly({id});
  SaveNewbie();
  RefreshAllMainLine();
  saveId = 0;  // its late answer begins no other lesson
  callback({});
}

void NewbieGuideModel::tellUnheard(int id, int choice) {
  // The form is built when Report asks for it, so its clientCache reflects the lists at that time.
  Report(ProtocolIds::NEWBIE_GUIDE_COMPLETE, id, [this, id, choice] { return saveForm(id, choice); });
}

void NewbieGuideModel::RequestSyncState(NotifyArg& arg) {
  Relay(arg, ProtocolIds::NEWBIE_GUIDE_STATE_SYNC, {"id", "step"});
}

void NewbieGuideModel::NewbieGuideComplete(NotifyArg& arg) {
  int id = arg.As<int>();
  if (id != currentNewbieGuideId)
    return logError(
        format("id != currentNewbieGuideId,id:{0} currentNewbieGuideId:{1}", id, currentNewbieGuideId));
  // Cleared before the check below, because CheckTriggerTime begins nothing while a lesson is
  // current. The check lets lessons that wait for this one follow it.
  currentNewbieGuideId = 0;
  prevNewbieGuideId = id;
  notifier->SendNotify(GameNotifyIds::NEWBIE_GUIDE_COMPLETE, id);
  CheckTriggerTime(int(Moment::PRE_NEWBIE_GUIDE_COMPLETE), {id});
}

// What the player has had

void NewbieGuideModel::LoginReset(const Ref<DAOGameAccount>& loginPack) {
  findModels();
  if (IsFirstLogin(*loginPack)) RemoveNewbie();
  List<int> kept = LoadNewbie();
  // Has to run before the account's list is replaced: the kept list contains the unheard lessons
  // too, so loadUnheard would take them for known to the server and drop them.
  loadUnheard();
  // The longer list wins: 5 kept against 3 from the server restores the 5. Otherwise just device
  // lessons and unheard ones are added to the server's.
  if (kept.size() > completed().size())
    completed() = kept;  // the server has lost some
  else
    keepDeviceOnly(kept);
  RefreshAllMainLine();
  // Goes over a copy, so that a change to unheard_ during a report cannot disturb the loop.
  for (auto [id, choice] : Map(unheard_)) tellUnheard(id, choice);
}

void NewbieGuideModel::Sync(const ChunkNode& chunk) {
  std::string text = textOf(chunk.data);
  logDebug("sync newbie:" + text);
  logDebug("current state:" + writeIds(completed()));
  // The server's list replaces the old one, which then serves to restore exceptions: with 1, 2 and
  // 106 known and 1 and 3 received, 106 returns and 2 is gone unless it is in unheard_.
  List<int> known = std::exchange(completed(), read<List<int>>(text));
  for (int id : completed()) unheard_.remove(id);
  keepDeviceOnly(known);
  SaveNewbie();
  RefreshAllMainLine();
  if (IsNewbieGuiding()) return;
  logDebug(format("服务器同步引导数据后,做一次引导的触发,{0}", saveId));
  CheckTriggerTime(int(Moment::PRE_NEWBIE_GUIDE_COMPLETE), {saveId});
}

/// The server's list holds, but for the lessons that it is not told of.
void NewbieGuideModel::keepDeviceOnly(const List<int>& known) {
  for (int id : known)
    if ((ids.contains(id) || unheard_.has(id)) && !completed().contains(id)) completed().add(id);
}

void NewbieGuideModel::RefreshAllMainLine() {
  // Starts from the whole table, so a lesson that has left the account's list can begin again.
  allMainLine = GameConfigMgr::Instance()->GetNewbieGuideMainLine().where([&](const Ref<MainLine>& row) {
    return row && !completed().contains(row->id);
  });
}

void NewbieGuideModel::SaveNewbie() {
  preferences().set(key, writeIds(completed()));
  preferences().set(ownerKey, accountModel->GameAccount->accountId);
  List<int> unheard;
  // Flattened to pairs: lesson 7 with choice 1 and lesson 9 with choice 0 become 7, 1, 9, 0.
  for (auto [id, choice] : unheard_) unheard.addAll(List{id, choice});
  preferences().set(unheardKey, writeIds(unheard));
  preferences().save();
}

List<int> NewbieGuideModel::LoadNewbie() const {
  return isOwner() ? readIds(preferences().text(key)) : List<int>();
}

void NewbieGuideModel::loadUnheard() {
  unheard_.clear();
  List<int> kept = isOwner() ? readIds(preferences().text(unheardKey)) : List<int>();
  // Reads whole pairs, so a single number left at the end is ignored. Lessons already in the
  // account's list need no report.
  for (int i = 0; i + 1 < kept.size(); i += 2)
    if (!completed().contains(kept[i])) unheard_.set(kept[i], kept[i + 1]);
}

bool NewbieGuideModel::isOwner() const {
  const std::string& player = accountModel->GameAccount->accountId;
  // With no owner stored, the current player is the default and so counts as the owner.
  return preferences().text(ownerKey, player) == player;
}

void NewbieGuideModel::RemoveNewbie() {
  preferences().remove(key);
  preferences().remove(ownerKey);
  preferences().remove(unheardKey);
}

}  // namespace Kiv::Models
