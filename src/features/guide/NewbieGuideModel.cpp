#include "features/guide/NewbieGuideModel.h"

#include "config/GameConfigMgr.h"
#include "core/GameContext.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

using Moment = NewbieGuideTriggerTimeType;

constexpr const char* ownerKey = "newbietemp_owner";  // the account whose lessons the device keeps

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
  if (!CheckTriggerTimeEx(row) || !CheckTriggerCondition(row.triggerConds)) return false;
  if (trigger) TriggerNewbieGuide(row, GetStartIndexByTriggerTime(type, row));
  return true;
}

/// Of the first moment of this type, also when a later one has matched.
int NewbieGuideModel::GetStartIndexByTriggerTime(int type, const MainLine& row) const {
  auto time = row.triggerTimes.find([&](const Ref<Time>& each) {
    return each && int(each->triggerTimeType) == type;
  });
  return time ? time->step : 0;
}

void NewbieGuideModel::TriggerNewbieGuide(const MainLine& row, int startIndex) {
  currentNewbieGuideId = row.id;
  notifier->SendNotify(GameNotifyIds::NEWBIE_GUIDE_TRIGGER, row.id, startIndex);
}

// Saving and ending

void NewbieGuideModel::RequestSavePoint(NotifyArg& arg) {
  saveId = arg.As<int>(0);
  if (ids.contains(saveId)) {
    keepDeviceOnly({saveId});
    SaveNewbie();
    RefreshAllMainLine();
    return arg.Callback({});
  }
  logDebug(format("sync state to server:{0},{1}", saveId, clock().time));
  KivForm form{"id", saveId, "select", arg.As<int>(1), "clientCache", "[" + writeIds(completed()) + "]"};
  start(WaitOnePost(form, arg.Callback), EndWith{this});
}

/// What the player's last tap has asked of the server goes first.
Task<> NewbieGuideModel::WaitOnePost(KivForm form, NotifyCallback callback) {
  int id = saveId;
  co_await frameEnd();
  Post(ProtocolIds::NEWBIE_GUIDE_COMPLETE, form, callback,
       {this, [this, id](RequestEnd end) { onSaveEnded(id, end); }});
}

void NewbieGuideModel::onSaveEnded(int id, RequestEnd end) {
  if (end != RequestEnd::Success) SavePointFailed(id);
}

void NewbieGuideModel::RequestSyncState(NotifyArg& arg) {
  Relay(arg, ProtocolIds::NEWBIE_GUIDE_STATE_SYNC, {"id", "step"});
}

void NewbieGuideModel::NewbieGuideComplete(NotifyArg& arg) {
  int id = arg.As<int>();
  if (id != currentNewbieGuideId)
    return logError(
        format("id != currentNewbieGuideId,id:{0} currentNewbieGuideId:{1}", id, currentNewbieGuideId));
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
  if (kept.size() > completed().size())
    completed() = kept;  // the server has lost some
  else
    keepDeviceOnly(kept);
  RefreshAllMainLine();
}

void NewbieGuideModel::Sync(const ChunkNode& chunk) {
  std::string text = textOf(chunk.data);
  logDebug("sync newbie:" + text);
  logDebug("current state:" + writeIds(completed()));
  keepDeviceOnly(std::exchange(completed(), read<List<int>>(text)));
  SaveNewbie();
  RefreshAllMainLine();
  if (IsNewbieGuiding()) return;
  logDebug(format("服务器同步引导数据后,做一次引导的触发,{0}", saveId));
  CheckTriggerTime(int(Moment::PRE_NEWBIE_GUIDE_COMPLETE), {saveId});
}

/// The server's list holds, but for the lessons that it is not told of.
void NewbieGuideModel::keepDeviceOnly(const List<int>& known) {
  for (int id : known)
    if (ids.contains(id) && !completed().contains(id)) completed().add(id);
}

void NewbieGuideModel::RefreshAllMainLine() {
  allMainLine = GameConfigMgr::Instance()->GetNewbieGuideMainLine().where([&](const Ref<MainLine>& row) {
    return row && !completed().contains(row->id);
  });
}

void NewbieGuideModel::SaveNewbie() {
  preferences().set(key, writeIds(completed()));
  preferences().set(ownerKey, accountModel->GameAccount->accountId);
  preferences().save();
}

List<int> NewbieGuideModel::LoadNewbie() const {
  const std::string& player = accountModel->GameAccount->accountId;
  return preferences().text(ownerKey, player) == player ? readIds(preferences().text(key)) : List<int>();
}

void NewbieGuideModel::RemoveNewbie() {
  preferences().remove(key);
  preferences().remove(ownerKey);
}

}  // namespace Kiv::Models
