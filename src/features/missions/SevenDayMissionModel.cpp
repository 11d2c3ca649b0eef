/*
 * Keeps the seven-day missions of the account in step with the calendar, the server and the
 * player's progress. Asking for the opening day is what drives the calendar: when the day has
 * changed, missions are added, or cleared after the last day. Server records arrive through Sync
 * and game changes through OnGameConditionUpdate; both work out the count and completion anew,
 * then notify the panel and the red dots. The list itself belongs to the account, so nearly
 * everything here needs a loaded GameAccount.
 */
#include "features/missions/SevenDayMissionModel.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/GameContext.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

namespace {

constexpr int durationRow = 315;

Goal goalOf(const ConfigSevenDayMissionLevel& level) {
  return {level.target, {level.p1, level.p2, level.p3, level.p4}};
}

// The config test also serves RedDoutCountOfDay, which reads the config's day right after this
// without a check of its own.
bool isClaimable(const Ref<DAO7DayMission>& mission) {
  return mission->complete && mission->Config() && !mission->IsFinish();
}

}  // namespace

void SevenDayMissionModel::OnRegistered() {
  // Both this and the account must be set before CheckAllMissonStatus, which compares the opening
  // day with the duration.
  DURATION_DAY = GameConfigMgr::Instance()->GlobalParam(durationRow);
  NetworkModel::OnRegistered();
  account = mvc->Find<AccountModel>();
  CheckAllMissonStatus();
  notifier->AddNotify(GameNotifyIds::Refresh_Tasks, {this, &SevenDayMissionModel::OnGameConditionUpdate});
}

/// Another player registered at another time.
void SevenDayMissionModel::LoginReset(const Ref<DAOGameAccount>&) {
  // Real days start at 1, so 0 differs from each of them and makes the next CheckOpeningDay open
  // missions for the new account. The zero duration makes it measure the first day again.
  currentOpeningDay = 0;
  firstDayDuration = 0;
}

const List<Ref<DAO7DayMission>>& SevenDayMissionModel::Missions() const {
  // Static, so the returned reference stays valid while no account is loaded.
  static const List<Ref<DAO7DayMission>> none;
  return account->GameAccount ? account->GameAccount->sevenDayMissions : none;
}

const List<Ref<ConfigSevenDayMission>>& SevenDayMissionModel::Configs() const {
  return tables().SevenDayMission;
}

// Days

int SevenDayMissionModel::CheckOpeningDay() {
  int64_t registered = account->GameAccount->registerTime;
  if (firstDayDuration == 0) measureFirstDay(registered);
  int64_t later = GameContext::Instance()->ServerTimeMills() - registered - firstDayDuration;
  // Before the first midnight it is day 1; from then on whole days are counted from 2. With a
  // duration of 7, five full days later is day 7 and six is day 8, when all is over. The cap
  // applies before the cast, so a very old account can't overflow the int.
  int day = later < 0 ? 1 : int(std::min<int64_t>(later / DAY, DURATION_DAY)) + 2;
  // The new day is stored before openMissions runs, because that reads currentOpeningDay.
  if (std::exchange(currentOpeningDay, day) != day) openMissions();
  return day;
}

/// The first day ends at midnight where the server stands.
void SevenDayMissionModel::measureFirstDay(int64_t registered) {
  DateTime start = GameContext::Instance()->ServerTimeZone.at(registered);
  // Registering at 18:00 leaves a first day of six hours.
  firstDayDuration = DAY - start.msSince(start.date());
  // The first day is already counted, hence one less: with 7 days, the end is six full days after
  // the first midnight, just when CheckOpeningDay reaches 8.
  EndTime = registered + firstDayDuration + (DURATION_DAY - 1) * DAY;
}

void SevenDayMissionModel::openMissions() {
  auto& missions = account->GameAccount->sevenDayMissions;
  if (currentOpeningDay > DURATION_DAY) return missions.clear();
  for (const Ref<ConfigSevenDayMission>& row : Configs()) {
    bool isKnown = missions.any([&](const Ref<DAO7DayMission>& each) { return each->id == row->id; });
    // Rows of earlier days pass too, so a player who was away gets the missions of the days in
    // between. Known ones are skipped and keep their progress.
    if (row->day > currentOpeningDay || isKnown) continue;
    auto mission = missions.add(make<DAO7DayMission>());
    mission->id = row->id;
    // Nothing is claimed yet; the next level to claim is always claimedLevel + 1, here 0.
    mission->claimedLevel = -1;
    CheckMissionUpdated(mission);
  }
}

// Keeping up with the server and the game

void SevenDayMissionModel::CheckAllMissonStatus() {
  // The account is tested first because IsOpening reads it. IsOpening also opens or clears
  // missions when the day has changed.
  if (!account->GameAccount || !IsOpening()) return;
  int waiting = GetRedDotCount();
  for (const Ref<DAO7DayMission>& mission : Missions()) CheckMissionUpdated(mission);
  if (GetRedDotCount() != waiting) tellRedDots();
}

void SevenDayMissionModel::CheckMissionUpdated(const Ref<DAO7DayMission>& mission) {
  auto level = mission && !mission->IsFinish() ? mission->CurrentLevel() : nullptr;
  if (!level) return;
  Goal goal = goalOf(*level);
  // The service works on a copy of the count. Comparing it with the stored one afterwards shows
  // whether there is anything to report to the server.
  int count = mission->count;
  mission->complete = TaskService::Instance()->IsConditonMeet(goal.target, count, goal.args);
  if (std::exchange(mission->count, count) != count && goal.isClientCounted()) sendCount(*mission);
}

/// The kind of change doesn't matter: a record is new when it isn't known.
void SevenDayMissionModel::Sync(const ChunkNode& chunk) {
  auto sent = read<Ref<DAO7DayMission>>(chunk.data);
  auto& missions = account->GameAccount->sevenDayMissions;
  auto mission = missions.find([&](const Ref<DAO7DayMission>& each) { return each->id == sent->id; });
  // Taken before the record changes, or there would be nothing to compare with at the end.
  bool isNew = !mission, wasClaimable = mission && isClaimable(mission);
  if (isNew) {
    mission = missions.add(sent);
  } else {
    // A known record is changed in place, so whoever holds a reference to it, such as a list cell,
    // sees the new state.
    mission->claimedLevel = sent->claimedLevel;
    mission->count = CountOf(mission->id, mission->count, sent->count);
  }
  CheckMissionUpdated(mission);
  notifier->SendNotify(
      GameNotifyIds::SEVEN_DAYMISSIN_UPDATED,
      isNew ? ChunkOp::CHUNK_OPERATION_ADD : ChunkOp::CHUNK_OPERATION_MODIFY, mission);
  if (isClaimable(mission) != wasClaimable) tellRedDots();
}

void SevenDayMissionModel::OnGameConditionUpdate(NotifyArg& arg) {
  auto module = arg.As<TaskModulesType>();
  // The list is also empty without an account, so this test keeps IsOpening from reading a missing
  // one.
  if (Missions().empty() || !IsOpening()) return;
  auto service = TaskService::Instance();
  int change = 0;
  for (const Ref<DAO7DayMission>& mission : Missions()) {
    auto level = mission->IsFinish() ? nullptr : mission->CurrentLevel();
    // Missions whose goal has nothing to do with the changed module are passed over.
    if (!level || !service->CheckModules(level->target, module)) continue;
    Goal goal = goalOf(*level);
    int count = mission->count;
    bool isMet = service->UpdateCondition(goal.target, count, goal.args);
    bool isCounted = std::exchange(mission->count, count) != count;
    bool wasMet = std::exchange(mission->complete, isMet);
    if (isCounted && goal.isClientCounted()) sendCount(*mission);
    if (isCounted || isMet != wasMet)
      notifier->SendNotify(GameNotifyIds::SEVEN_DAYMISSIN_UPDATED, ChunkOp::CHUNK_OPERATION_MODIFY, mission);
    // Adds up to the change in claimable missions: one newly met and one no longer met give 0, and
    // the red dots needn't be told.
    change += int(isMet) - int(wasMet);
  }
  if (change != 0) tellRedDots();
}

void SevenDayMissionModel::tellRedDots() {
  notifier->SendNotify(GameNotifyIds::REDDOT_SEVEN_DAY_MISSION, GetRedDotCount());
}

int SevenDayMissionModel::GetRedDotCount() const { return Missions().count(isClaimable); }

int SevenDayMissionModel::RedDoutCountOfDay(int day) const {
  return Missions().count([&](const Ref<DAO7DayMission>& each) {
    return isClaimable(each) && each->Config()->day == day;
  });
}

// Requests

void SevenDayMissionModel::RequestClaimMission(
    const Ref<DAO7DayMission>& mission, Action<const JsonValue&> callback) {
  // Asks for the level after the last claimed one, so -1 asks for level 0. claimedLevel itself
  // isn't touched here; it changes in Sync.
  Post(ProtocolIds::ACHIEVEMENT_REWARD,
       {"id", mission->id, "level", mission->claimedLevel + 1, "chunkType",
        int(ChunkType::CHUNK_TYPE_SEVEN_DAY_MISSION)},
       std::move(callback));
}

void SevenDayMissionModel::sendCount(const DAO7DayMission& mission) {
  // The count is read when the form is built, not when this is called, and the captured reference
  // keeps the mission alive until then.
  Report(ProtocolIds::ACHIEVE_COUNT, mission.id, [mission = Ref(&mission)] {
    return KivForm{
        "achieveConfigId", mission->id, "count",
        mission->count,    "chunkType", int(ChunkType::CHUNK_TYPE_SEVEN_DAY_MISSION)};
  });
}

}  // namespace Kiv::Models
