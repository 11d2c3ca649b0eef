/*
 * Holds the player's missions, merges what the server sends and works out which are complete.
 * Server changes run through Sync and apply, while changes within the game arrive as a
 * notification and run through MissionUpdate; both write to the same records in gameAccount and
 * then notify the screens. LoginReset has to set the account before LoginResetComplete or Sync
 * runs, since these use it unchecked. The questions that go through allMissions find an empty list
 * before that.
 */
#include "features/missions/MissionModel.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/AccountPrefs.h"
#include "core/GameContext.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

using enum MissionType;

namespace {

/// None for a mission that the tables don't know.
Opt<Goal> goalOf(DAOMissionInfo& mission) {
  // Daily and story rows name their numbers differently; putting them into the same four places
  // lets the condition checks treat both alike.
  if (auto row = mission.DailyConfig())
    return Goal{row->target, {row->param1, row->param2, row->param3, row->param4}};
  if (auto row = mission.MainConfig()) return Goal{row->target, {row->tp1, row->tp2, row->tp3, row->tp4}};
  return {};
}

bool isKnown(DAOMissionInfo& mission) { return mission.DailyConfig() || mission.MainConfig(); }

bool isClaimable(DAOMissionInfo& mission) { return mission.complete && !mission.claimed && isKnown(mission); }

void setComplete(DAOMissionInfo& mission, bool complete) {
  // Leaving early keeps the first completion time, by which SortDaoMission orders complete
  // missions. A mission that falls back to incomplete loses its time.
  if (mission.complete == complete) return;
  mission.complete = complete;
  mission.completeTime = complete ? GameContext::Instance()->ServerTimeMills() : 0;
}

MissionModel::Missions sorted(MissionModel::Missions missions) {
  missions.sort([](const Ref<DAOMissionInfo>& a, const Ref<DAOMissionInfo>& b) {
    // The order is negative when a comes first, so "< 0" gives the strict comparison that sorting
    // needs; equal missions answer false both ways.
    return MissionModel::SortDaoMission(*a, *b) < 0;
  });
  return missions;
}

}  // namespace

void MissionModel::OnRegistered() {
  NetworkModel::OnRegistered();
  notifier->AddNotify(GameNotifyIds::Refresh_Tasks, {this, &MissionModel::MissionConditionUpdated});
}

// Keeping up with the server

void MissionModel::LoginResetComplete() {
  int loginDay = gameAccount->flags ? gameAccount->flags->loginDays : 0;
  // Clears the tracking record once per login day: with 4 stored and loginDays 5 it is cleared and
  // 5 is stored, and another login on that day leaves it alone.
  if (AccountPrefs::GetInt(DAILY_STATUS_DAY) != loginDay) {
    AccountPrefs::SetInt(DAILY_STATUS_DAY, loginDay);
    NSThirdSDK::TrackEventMission::ClearDailyMissionStatusRecord();
  }

  int64_t now = GameContext::Instance()->ServerTimeMills();
  bool completed = false;
  for (const Ref<DAOMissionInfo>& mission : gameAccount->missions) {
    if (!mission->complete && !mission->claimed) TrackMissionEvent(mission);
    // Missions that are already complete are not checked again here, so they stay complete even if
    // their condition has lapsed.
    if (!mission->complete && IsMissionComplete(*mission)) {
      mission->complete = completed = true;
      TrackMissionEvent(mission);
    }
    // All that are complete at login get the same time, so they tie with each other, and whatever
    // is completed later stands before them.
    if (mission->complete) mission->completeTime = now;
  }
  if (completed) notifier->SendNotify(GameNotifyIds::REDDOT_MISSION);
}

void MissionModel::Sync(const ChunkNode& chunk) {
  // Has to be counted before apply changes the list; the red dot is notified only when the number
  // differs afterwards.
  int waiting = redDotCount();
  auto mission = apply(chunk.op, read<Ref<DAOMissionInfo>>(chunk.data));
  // A claimed mission is left as it is, since its condition may no longer hold, and a deleted one
  // needs no verdict.
  if (chunk.op != ChunkOp::CHUNK_OPERATION_DELETE && !mission->claimed)
    setComplete(*mission, IsMissionComplete(*mission));
  TrackMissionEvent(mission);
  if (redDotCount() != waiting) notifier->SendNotify(GameNotifyIds::REDDOT_MISSION);
  notifier->SendNotify(GameNotifyIds::S2C_SYNC_MISSION, chunk.op, mission);
}

/// Answers the record that the change is about.
Ref<DAOMissionInfo> MissionModel::apply(ChunkOp op, const Ref<DAOMissionInfo>& sent) {
  Missions& missions = gameAccount->missions;
  int known = missions.indexWhere([&](const Ref<DAOMissionInfo>& each) { return each->id == sent->id; });
  if (op == ChunkOp::CHUNK_OPERATION_DELETE) {
    // A daily mission may have the row number of another one.
    bool isSame = known >= 0 && missions[known]->configId == sent->configId;
    // If id 7 is sent with configId 300 but the record with id 7 has configId 200, the record to
    // remove is looked up by configId 300 instead. When that finds nothing, the list stays
    // unchanged.
    if (!isSame)
      known = missions.indexWhere([&](const Ref<DAOMissionInfo>& each) {
        return each->configId == sent->configId;
      });
    if (known >= 0) missions.removeAt(known);
    return sent;
  }
  if (op == ChunkOp::CHUNK_OPERATION_ADD) return missions.add(sent);
  // A change to a record that is not in the list does not add it; Sync carries on with the sent
  // one.
  if (known < 0) return sent;

  Ref<DAOMissionInfo> mission = missions[known];
  if (mission->configId != sent->configId) {  // a record keeps its table row for good
    // The old verdict moves to the new record, so that setComplete in Sync acts only if the
    // verdict changes. Otherwise the completion time stays.
    sent->type = mission->type;
    sent->complete = mission->complete;
    sent->completeTime = mission->completeTime;
    return missions[known] = sent;
  }
  // The exchange stores the new start time and yields the old one for the comparison, so both
  // happen in one step.
  bool isSame = std::exchange(mission->startTime, sent->startTime) == sent->startTime;  // not begun anew
  // Local and sent counts are weighed against each other only within the same run. After a new
  // start the sent count stands alone: a local 5 gives way to a sent 0.
  mission->targetCount =
      isSame ? CountOf(mission->configId, mission->targetCount, sent->targetCount) : sent->targetCount;
  // The completion flag is not taken from the sent record, because Sync works it out next. The
  // known record is changed in place, so whoever holds it sees the new values.
  mission->claimed = sent->claimed;
  return mission;
}

/// Brings the count up to date too.
bool MissionModel::IsMissionComplete(DAOMissionInfo& mission) {
  auto goal = goalOf(mission);
  if (!goal) return false;
  // The check works on a copy and may change it. Only a real difference is written back, and it
  // goes to the server only for goals that the client counts.
  int count = mission.targetCount;
  bool isMet = TaskService::Instance()->IsConditonMeet(goal->target, count, goal->args);
  if (count != mission.targetCount) {
    mission.targetCount = count;
    if (goal->isClientCounted()) sendCount(mission);
  }
  return isMet;
}

void MissionModel::MissionUpdate(TaskModulesType module) {
  auto service = TaskService::Instance();
  bool completed = false;
  for (const Ref<DAOMissionInfo>& mission : allMissions()) {
    // Claimed missions get no goal, which makes the next line skip them just like those without a
    // table row.
    auto goal = mission->claimed ? Opt<Goal>() : goalOf(*mission);
    if (!goal || !service->CheckModules(goal->target, module)) continue;
    Ref<ITaskAction> action;
    if (!service->NeedLocalDacide(goal->target, action)) continue;  // the server counts these
    int count = mission->targetCount;
    bool isMet = action->Meet(count, goal->args);
    logInfo(format("new task update = {0}", isMet ? "True" : "False"));
    // Nothing moved, so neither the server nor the screens hear of it.
    if (count == mission->targetCount && isMet == mission->complete) continue;

    bool toServer = count != mission->targetCount && goal->isClientCounted();
    mission->targetCount = count;
    // For counts that the server must learn. A step from 2 to 3 of 5 sends the count and leaves
    // the mission incomplete; reaching 5 also completes and tracks it.
    if (toServer) {
      setComplete(*mission, isMet);
      if (isMet) TrackMissionEvent(mission);
      completed |= isMet;
      sendCount(*mission);
    }
    // Never entered after the branch above, which has already brought the flag in line. It serves
    // the goals whose count isn't sent, and also takes back a completion that no longer holds.
    if (mission->complete != isMet) {
      setComplete(*mission, isMet);
      if (isMet) notifier->SendNotify(GameNotifyIds::TRACK_EVENT_MISSION, mission);
      completed |= isMet;
    }
    // The same notification as in Sync, so listeners handle local progress and server changes
    // alike.
    notifier->SendNotify(GameNotifyIds::S2C_SYNC_MISSION, ChunkOp::CHUNK_OPERATION_MODIFY, mission);
  }
  // Sent once after the loop, however many missions were completed.
  if (completed) notifier->SendNotify(GameNotifyIds::REDDOT_MISSION);
}

void MissionModel::TrackMissionEvent(const Ref<DAOMissionInfo>& mission) {
  if (auto event = NSThirdSDK::TrackEventMission::New(mission))
    notifier->SendNotify(GameNotifyIds::TRACK_EVENT, event);
}

// Requests

void MissionModel::sendCount(const DAOMissionInfo& mission) {
  // The form is built when the callback runs and reads the record then, so it carries the count of
  // that moment. The captured Ref keeps the record alive until then.
  Report(ProtocolIds::MISSION_COUNT, mission.configId, [mission = Ref(&mission)] {
    return KivForm{"missionConfigId", mission->configId, "count", mission->targetCount};
  });
}

void MissionModel::RequestClaim(
    const Ref<DAOMissionInfo>& info, Action<const JsonValue&> responseAction, Action<RequestEnd> onFinish) {
  // The "id" is that of the table row. Since a main and a daily mission may share it, the type has
  // to go along. Nothing is marked as claimed here; apply takes that from the server's record.
  Post(ProtocolIds::MISSION_MAIN_REWARD, {"id", info->configId, "type", int(info->type)},
       std::move(responseAction), std::move(onFinish));
}

void MissionModel::RequestClaimDaiyScoreChest(
    const Ref<ConfigDaiyMissionScore>& config, Action<const JsonValue&> responseAction) {
  Post(ProtocolIds::REQUEST_CLAIM_DAILY_SCORE_CHEST, {"missionDayScoreId", config->id},
       std::move(responseAction));
}

// Questions

const MissionModel::Missions& MissionModel::allMissions() const {
  // The function returns a reference, so the empty answer must outlive the call. Don't keep the
  // reference across a login, which replaces the account.
  static const Missions none;
  return gameAccount ? gameAccount->missions : none;
}

MissionModel::Missions MissionModel::mainMissions() const {
  return allMissions().where([](const Ref<DAOMissionInfo>& each) {
    return each->type == MAIN && !each->claimed;
  });
}

MissionModel::Missions MissionModel::GetMajorMissions() const {
  return sorted(allMissions().where([](const Ref<DAOMissionInfo>& each) {
    return !each->claimed && each->type != MAIN && each->type != DAILY && each->MainConfig();
  }));
}

MissionModel::Missions MissionModel::GetDailyMissions() const {
  // Claimed missions stay in the list and sort to its end.
  return sorted(allMissions().where([](const Ref<DAOMissionInfo>& each) {
    return each->type == DAILY && each->DailyConfig();
  }));
}

Ref<DAOMissionInfo> MissionModel::GetOngoingMainMission() const {
  Ref<DAOMissionInfo> next, last;
  for (const Ref<DAOMissionInfo>& each : allMissions()) {
    if (each->type != MAIN || !each->MainConfig()) continue;
    // With 101 and 102 claimed and 103 and 104 open, the answer is 103; once all are claimed it is
    // 104. Missions without a row were skipped, so callers may use MainConfig() of the result
    // unchecked.
    if (!each->claimed && (!next || each->configId < next->configId)) next = each;
    if (each->claimed && (!last || each->configId > last->configId)) last = each;
  }
  return next ? next : last;
}

int MissionModel::redDotCount() const {
  return allMissions().count([](const Ref<DAOMissionInfo>& each) { return isClaimable(*each); });
}

bool MissionModel::WantsHigher(int building) const {
  return allMissions().any([&](const Ref<DAOMissionInfo>& each) {
    auto goal = each->complete || each->claimed ? Opt<Goal>() : goalOf(*each);
    return goal && goal->target == MissionTarget::MISSION_TARGET_BUILD_UPGRADE && goal->args[0] == building;
  });
}

bool MissionModel::hasNewMajorMission() const {
  return allMissions().any([](const Ref<DAOMissionInfo>& each) {
    // The main mission counts here, although GetMajorMissions leaves it out.
    return each->type != DAILY && isClaimable(*each);
  });
}

bool MissionModel::hasNewDailyMission() const {
  return allMissions().any([](const Ref<DAOMissionInfo>& each) {
    return each->type == DAILY && isClaimable(*each);
  });
}

bool MissionModel::IsMainDone(int configId) const {
  auto mission = allMissions().find([&](const Ref<DAOMissionInfo>& each) {
    // The type is checked because a daily mission may carry the same id. An id that isn't in the
    // list counts as not done.
    return each->configId == configId && each->type == MAIN;
  });
  return mission && mission->claimed;
}

bool MissionModel::IsMissionDone(int configId) const {
  auto mission = allMissions().find([&](const Ref<DAOMissionInfo>& each) {
    return each->configId == configId && each->type != DAILY;
  });
  return mission && mission->claimed;
}

bool MissionModel::IsMainMissionObtained(int configId) const {
  auto mission = allMissions().find([&](const Ref<DAOMissionInfo>& each) {
    return each->configId == configId;
  });
  return mission && mission->claimed;
}

/// What was claimed is over, even when its condition holds no more.
bool MissionModel::IsMissionGoingOn(int configId) const {
  auto mission = allMissions().find([&](const Ref<DAOMissionInfo>& each) {
    return each->configId == configId;
  });
  return mission && !mission->complete && !mission->claimed;
}

/// Complete missions stand by the time of their completion alone, unless one is of the story.
int MissionModel::SortDaoMission(const DAOMissionInfo& a, const DAOMissionInfo& b) {
  // Gives -1 when only a has the quality, 1 when only b has it and 0 on a tie, in which case the
  // next criterion decides.
  auto first = [](bool aIs, bool bIs) { return int(bIs) - int(aIs); };
  if (int order = first(!a.claimed, !b.claimed)) return order;
  if (int order = first(a.type == MAIN, b.type == MAIN)) return order;
  if (int order = first(a.complete, b.complete)) return order;
  // Both are complete at this point, and the later completion stands first.
  if (a.complete) return first(a.completeTime > b.completeTime, b.completeTime > a.completeTime);
  for (MissionType type : {SPECIAL, BRANCH})
    if (int order = first(a.type == type, b.type == type)) return order;
  return first(a.configId < b.configId, b.configId < a.configId);
}

const List<DailyScoreChest>& MissionModel::DailyScoreConfig() {
  if (_dailyScoreConfig) return *_dailyScoreConfig;
  auto& chests = _dailyScoreConfig.emplace();
  // Rows with the same score share a chest: an ordinary and a VIP row for 50 and an ordinary one
  // for 100 make two chests. The result is built once and then reused.
  for (const Ref<ConfigDaiyMissionScore>& row : tables().MissionDayScore) {
    int known = chests.indexWhere([&](const DailyScoreChest& each) { return each.score() == row->score; });
    // A new chest has score 0 until the row is put in just below, which is what lets later rows of
    // that score find it.
    DailyScoreChest& chest = known < 0 ? chests.add({}) : chests[known];
    (row->rewardType == DailyMissionScoreRewardType::VIP ? chest.vip : chest.ordinary) = row;
  }
  chests.sort([](const DailyScoreChest& a, const DailyScoreChest& b) { return a.score() < b.score(); });
  return chests;
}

Ref<MissionScoreReward> MissionModel::FindScoreReward(int chestId) const {
  if (!gameAccount->dayFlags) return nullptr;
  return gameAccount->dayFlags->dayMissionScoreRewards.find([&](auto& each) { return each->id == chestId; });
}

int MissionModel::GetMaxDailyScore() const {
  int most = 0;
  // The sum of the scores is raised to the highest ordinary chest if it falls short: missions
  // worth 80 with a chest at 100 give 100, missions worth 120 give 120. VIP chests don't count.
  for (const Ref<DAOMissionInfo>& mission : allMissions())
    if (auto row = mission->DailyConfig()) most += row->score;
  for (const Ref<ConfigDaiyMissionScore>& chest : tables().MissionDayScore)
    if (chest->rewardType == DailyMissionScoreRewardType::Ordinary) most = std::max(most, chest->score);
  return most;
}

}  // namespace Kiv::Models
