/*
 * Keeps the player's week and month check-in state and the activity lists, and turns notices into
 * server requests. Check-in records live in the account; the week fields here are derived from
 * them, so a synced cycle record is followed by a recalculation. Replies either replace the lists
 * or travel on as another notice for listeners. Changes that can affect what is collectable end in
 * a red-dot notice carrying a fresh count, which needs the configurations and the running records
 * together.
 */
#include "features/activities/CheckInModel.h"

#include "core/GameContext.h"
#include "engine/core/class_tables.h"
#include "features/activities/ActivityRules.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/Demand.h"
#include "net/ProtocolIds.h"

ENGINE_ENUM(Kiv::Game::Enum::ACTIVITY_TYPE, (DAILY, CHEST, WISH, COMMUNITY, REDEMPTIONE_CODE, SEVENDAYS))
ENGINE_ENUM(Kiv::Game::Enum::COMMUNITY_TYPE, (FACEBOOK, DISCORD, INSTAGRAM, REDDIT))
ENGINE_CLASS(
    Kiv::Model::Dao::DAOActivity, (),
    (activityId, activeTime, activeLevel, status, process, completeTime, lastRewardTime, isNew, rewardList))
ENGINE_CLASS(Kiv::Models::CheckInModel, (), ())
ENGINE_PROPERTIES(Kiv::Models::CheckInModel, ((month), (monthDay), (lateCheckInCount), (redDotCount)))

namespace Kiv::Models {

using namespace GameNotifyIds;
using enum ACTIVITY_TYPE;
using NSThirdSDK::TrackEventConstants;

namespace {

// Both sides of the comparison are whole days: 172,799 seconds divide to day 1 and 172,800 to day
// 2, so a stamp turns old at the day boundary, not after 24 hours.
int64_t today() { return ActivityRules::DayOf(ServerTimeMills()); }
bool isBeforeToday(int64_t seconds) { return seconds / 86'400 < today(); }

template <class Record>
Ref<Record> firstWith(
    const Opt<List<Ref<Record>>>& records, std::string Record::*member, const std::string& text) {
  // An absent list gives null, just as a missing match does. Entries are dereferenced unchecked,
  // so the lists must hold no null records.
  if (!records) return {};
  return records->find([&](const Ref<Record>& record) { return *record.*member == text; });
}

/// A list that the server left out stays as it is.
template <class Record>
void take(Opt<List<Ref<Record>>>& records, Opt<const JsonValue&> sent) {
  // An empty array is not null, so it does replace the held list with an empty one.
  if (!sent || sent->is_null()) return;
  // Null entries are dropped here because the searches and counts dereference every element.
  records = read<List<Ref<Record>>>(*sent).where([](const Ref<Record>& record) { return bool(record); });
}

}  // namespace

void CheckInModel::OnRegistered() {
  // Both models must be found before the updates below, which read the account and may ask the
  // mission model for its red dots.
  account = mvc->Find<AccountModel>();
  sevenDayMissionModel = mvc->Find<SevenDayMissionModel>();
  notifier->AddNotify(REQUEST_ACTIVITY_LIST, {this, &CheckInModel::RequestActivityList})
      .AddNotify(REQUEST_ACTIVITY_REWORD, {this, &CheckInModel::RequestRewordChest})
      .AddNotify(ACTIVITY_UNLOCK_CHEST, {this, &CheckInModel::RequestUnlockChest})
      .AddNotify(REQUEST_COMPLETE_ACTIVITY_LIST, {this, &CheckInModel::RequestCompleteActivityList})
      .AddNotify(REQUEST_CLAIM_WISH_SCORE, {this, &CheckInModel::RequestWishItergral})
      .AddNotify(REQUEST_CLAIM_COMMUNITY_REWARDS, {this, &CheckInModel::RequestCommunity})
      .AddNotify(REQUEST_CLAIM_COMMLUMO_REWARDS, {this, &CheckInModel::RequestCommunity})
      .AddNotify(REQUEST_CLAIM_REDEMPTION_CODE, {this, &CheckInModel::RecevieRedemptionCode})
      .AddNotify(UPDATE_REDEMPTION_CODE, {this, &CheckInModel::UpdateRedemptionCode})
      .AddNotify(REDDOT_SEVEN_DAY_MISSION, {this, &CheckInModel::SevenDayMissonRedDot});
  UpdateMonthCheckIn();
  RegisterErrorHandler(ProtocolIds::ACTIVITY_LIST, {this, &CheckInModel::OnActieityListError});
  UpdateWeekCheckIn();
}

void CheckInModel::OnRemoved() {
  RemoveErrorHandler(ProtocolIds::ACTIVITY_LIST, {this, &CheckInModel::OnActieityListError});
}

// Check-ins

DAOWeekCheckIn& CheckInModel::cycleRecord() const {
  // The record is created inside the account when missing, so even this const getter can write
  // there. The reference points into the account's own record.
  auto& record = account->GameAccount->cycleCheckInFlag;
  if (!record) record = make<DAOWeekCheckIn>();
  return *record;
}

DAOMonthCheckIn& CheckInModel::monthRecord() const {
  auto& record = account->GameAccount->monthCheckInFlag;
  if (!record) record = make<DAOMonthCheckIn>();
  return *record;
}

bool CheckInModel::HasFreeMonthCheckIn() const { return isBeforeToday(monthRecord().updateAt); }

// With day 3 stamped yesterday, today's day is 4; once day 4 is stamped today, it stays 4 instead
// of moving on to 5.
void CheckInModel::UpdateWeekCheckIn() {
  weekDay = cycleRecord().day;
  hasDoneWeekCheckIn = !isBeforeToday(cycleRecord().updateAt);
  newWeekCheckInDay = hasDoneWeekCheckIn ? weekDay : weekDay + 1;
  tellRedDots();
}

void CheckInModel::UpdateMonthCheckIn() {
  int now = GameContext::Instance()->ServerTime().month();
  // A record of month 4 read in May is replaced by a blank one marked 5, which also discards its
  // day and late check-in count. Within the same month nothing changes.
  if (month() == now) return;
  account->GameAccount->monthCheckInFlag = make<DAOMonthCheckIn>();
  monthRecord().month = now;
}

void CheckInModel::WeekCheckin() {
  Post(ProtocolIds::CYCLE_CHECK_IN, {"day", newWeekCheckInDay}, {this, &CheckInModel::OnWeekCheckedIn});
}

void CheckInModel::OnWeekCheckedIn(const JsonValue& data) {
  // The reply must have its award list before listeners hear of it. The tracked day holds whether
  // or not the synced record came first: 3 + 1 before it, 4 after it.
  Demand(data, "awardList");
  notifier->SendNotify(S2C_WEEK_CHECK_IN, toValue(data));
  notifier->SendNotify(TRACK_EVENT_ACTIVITY, DAILY, TrackEventConstants::ACTION_CLAIM, newWeekCheckInDay);
}

void CheckInModel::MonthCheckIn(int day) {
  // The notice carries the requested day, captured by value, not anything from the reply. The
  // month record itself changes only through Sync.
  Post(ProtocolIds::MONTH_CHECK_IN, {"day", day, "month", month()},
       {this, [this, day] { notifier->SendNotify(S2C_MONTH_CHECK_IN, day); }});
}

bool CheckInModel::Syncable(ChunkType type) {
  return type == ChunkType::CHUNK_TYPE_WEEK_CHECK_IN || type == ChunkType::CHUNK_TYPE_MONTH_CHECK_IN ||
         type == ChunkType::CHUNK_CYCLE_CHECK_IN;
}

void CheckInModel::Sync(const ChunkNode& chunk) {
  if (chunk.chunk == ChunkType::CHUNK_TYPE_MONTH_CHECK_IN) {
    readInto(monthRecord(), chunk.data);
  } else {
    // The two other chunk types accepted by Syncable both land in the cycle record, and the
    // derived week fields must then be worked out again.
    readInto(cycleRecord(), chunk.data);
    UpdateWeekCheckIn();
  }
  tellRedDots();
}

// Activities

Ref<ConfigActivity> CheckInModel::FindActivity(const std::string& id) const {
  return firstWith(configActivities, &ConfigActivity::id, id);
}

Ref<ConfigActivity> CheckInModel::FindActivityOfTag(const std::string& tag) const {
  return firstWith(configActivities, &ConfigActivity::tag, tag);
}

Ref<DAOActivity> CheckInModel::FindDAOActivity(const std::string& id) const {
  return firstWith(dAOActivitys, &DAOActivity::activityId, id);
}

Ref<DAOActivity> CheckInModel::FindDAOActivityOfTag(const std::string& tag) const {
  // A tag leads to a configuration, whose id leads to the running record; null means that either
  // step found nothing.
  auto activity = FindActivityOfTag(tag);
  return activity ? FindDAOActivity(activity->id) : nullptr;
}

Ref<DAOActivity> CheckInModel::FindCompleteDAOActivity(const std::string& id) const {
  return firstWith(completeActivity, &DAOActivity::activityId, id);
}

bool CheckInModel::IsActivityUnlock(int kind) const {
  // Seven-day missions ask their own model. Other kinds count as unlocked when a configuration is
  // listed under the number as text, so kind 2 looks for tag "2".
  if (kind == int(SEVENDAYS)) return sevenDayMissionModel->IsOpening();
  return bool(FindActivityOfTag(std::to_string(kind)));
}

void CheckInModel::UpdateDAOActivity(const Ref<DAOActivity>& record) {
  if (!dAOActivitys) dAOActivitys.emplace();
  // Adding comes first so that the loop finds at least one entry; with duplicates of the id, each
  // is pointed at the new record. The record must not be null.
  if (!FindDAOActivity(record->activityId)) dAOActivitys->add(record);
  for (Ref<DAOActivity>& held : *dAOActivitys)
    if (held->activityId == record->activityId) held = record;
}

// Red dots

int CheckInModel::CheckCanReceive() const {
  // Until both lists exist the count is 0, even if the daily check-in is still free.
  if (!configActivities || !dAOActivitys) return 0;
  return configActivities->count([&](const Ref<ConfigActivity>& activity) { return CanReceive(*activity); });
}

bool CheckInModel::CanReceive(const ConfigActivity& activity) const {
  auto record = FindDAOActivityOfTag(activity.tag);
  switch (ActivityRules::KindOf(activity)) {
    case DAILY:
      return !hasDoneWeekCheckIn;
    case CHEST:  // completed chests have no running record either, and nothing left to unlock
      return ActivityRules::ChestWaits(
          activity, record ? record : FindCompleteDAOActivity(activity.id), ServerTimeMills());
    case WISH:
      return ActivityRules::WishRewardWaits(activity, record, account->GameAccount->score);
    case COMMUNITY:
      return ActivityRules::CommunityWaits(record);
    case SEVENDAYS:
      return sevenDayMissionModel->RedDotCount() > 0;
    case REDEMPTIONE_CODE:
      return false;
  }
  // Reached when the kind matches none of the cases; the activity is logged by its tag and adds no
  // red dot.
  logError(
      "CheckInModel.CheckCanReceive,活动红点检测，服务器下发数据configActivities[i].tag异常:" + activity.tag);
  return false;
}

int CheckInModel::ActivityRedDotCount() const {
  auto lookedAt = parseNumber<int64_t>(preferences().text(ACTIVITY_RED_COUNT_TIME));
  // A missing, unreadable or earlier-day time gives a single dot, whatever the lists hold.
  // Otherwise, three running activities with a preference stored for one of them give 2.
  if (!lookedAt || ActivityRules::DayOf(*lookedAt) < today()) return 1;
  if (!configActivities) return 0;
  return configActivities->count([](const Ref<ConfigActivity>& activity) {
    return ActivityRules::KindOf(*activity) != REDEMPTIONE_CODE &&
           ServerTimeMills() < ActivityRules::EndOf(*activity) &&
           preferences().text(ACTIVITY_BUTTON_RED_POINT + activity->tag).empty();
  });
}

void CheckInModel::tellRedDots() { notifier->SendNotify(REDDOT_ACTIVITY, redDotCount()); }

// Requests

KivForm CheckInModel::signedForm(const KivForm& fields) const {
  KivForm form{"accountId", account->GameAccount->uuid};
  form.Append(fields);
  return form;
}

Action<const JsonValue&> CheckInModel::passOn(NotifyId id) {
  auto tell = [this, id](const JsonValue& data) {
    // The id is required before the whole reply goes out under the given notice, so listeners can
    // rely on it.
    Demand(data, "activityId");
    notifier->SendNotify(id, toValue(data));
  };
  return {this, tell};
}

void CheckInModel::RequestActivityList() {
  isListAwaited = true;
  // Each request remembers its own number. If request 1 ends after request 2 was sent, 1 differs
  // from 2 and the flag stays set; when 2 ends, it clears.
  auto ended = [this, request = ++listRequests_] { isListAwaited &= request != listRequests_; };
  Post(ProtocolIds::ACTIVITY_LIST, signedForm(), {this, &CheckInModel::SyncctivityList}, {this, ended});
}

void CheckInModel::SyncctivityList(const JsonValue& data) {
  // Null data drops both lists, while a reply without "activities" leaves them as they were.
  if (data.is_null()) {
    configActivities.reset();
    dAOActivitys.reset();
    return;
  }
  if (!has(data, "activities")) return logError("活动服务器没有数据");
  take(dAOActivitys, find(data, "activities"));
  take(configActivities, find(data, "configs"));
  tellRedDots();
}

void CheckInModel::OnActieityListError(ProtocolValue& reply) {
  logInfo(format("OnActieityListError code {0}", reply.code));
}

void CheckInModel::RequestCompleteActivityList() {
  Post(ProtocolIds::REQUEST_COMPLETE_ACTIVITY_LIST, signedForm(),
       {this, &CheckInModel::SyncCompleteActivityList});
}

void CheckInModel::SyncCompleteActivityList(const JsonValue& data) {
  // Anything but an array, null included, forgets the completed list. A new one can alter the
  // chest dots, since chests fall back on completed records.
  if (!data.is_array()) return completeActivity.reset();
  take(completeActivity, data);
  tellRedDots();
}

void CheckInModel::RequestUnlockChest(NotifyArg& arg) {
  Post(ProtocolIds::ACTIVITY_UNLOCK_CHEST, signedForm({"configId", arg.Params.text()}),
       passOn(RELY_UNLOCK_CHEST));
}

void CheckInModel::RequestRewordChest(NotifyArg& arg) {
  Post(ProtocolIds::ACTIVITY_REWORD, signedForm({"configId", arg.Params.text()}),
       passOn(RELY_ACTIVITY_REWORD));
}

/// The server counts rewards from 1.
void CheckInModel::claimByIndex(const NotifyArg& arg) {
  Post(ProtocolIds::ACTIVITY_REWORD,
       signedForm({"configId", arg.As<Value>(0).text(), "index", arg.As<int>(1) + 1}),
       passOn(RELY_ACTIVITY_REWORD));
}

void CheckInModel::RecevieRedemptionCode(NotifyArg& arg) {
  // The code comes first in the arguments and the configuration id second, unlike claimByIndex,
  // where the id leads.
  Post(ProtocolIds::ACTIVITY_REWORD,
       signedForm({"code", arg.As<Value>(0).text(), "configId", arg.As<Value>(1).text()}),
       passOn(RELY_CLAIM_REDEMPTION_CODE));
}

void CheckInModel::UpdateRedemptionCode() { Post(ProtocolIds::UPDATE_REDEMPTION_CODE); }

}  // namespace Kiv::Models
