/*
 * Keeps the achievement records of the account, decides which levels can be claimed, and counts
 * the red dots by type. Records change in two ways: Sync takes over what the server sends, and
 * MissionConditionUpdated measures again those whose goal belongs to the changed task module. Both
 * renew complete and the red dots and send notices, and counts kept by the client are reported
 * through sendCount. The records lie in the account that LoginReset picks up, so that has to come
 * first.
 */
#include "features/missions/AchievementModel.h"

#include "config/GameConfigMgr.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

#include <numeric>

namespace Kiv::Models {

namespace {

// The level must be an index of row.levels; both callers see to that before they ask.
Goal goalOf(const ConfigAchievement& row, int level) {
  const ConfigAchievementLevel& step = *row.levels[level];
  return {row.target, {step.param1, step.param2, step.param3, step.param4}};
}

}  // namespace

void AchievementModel::OnRegistered() {
  NetworkModel::OnRegistered();
  notifier->AddNotify(GameNotifyIds::Refresh_Tasks, {this, &AchievementModel::MissionConditionUpdated});
}

// Keeping up with the account

void AchievementModel::LoginReset(const Ref<DAOGameAccount>&) {
  gameAccount = mvc->Find<AccountModel>()->GameAccount;
}

/// Every achievement gets its record. That of the score comes from the server.
void AchievementModel::SetUpAchievement() {
  for (const Ref<ConfigAchievement>& row : allAchievement()) {
    auto record = GetAchievement(row->id);
    if (!record) {
      // Needs gameAccount, as the new record is stored there.
      record = gameAccount->achievements.add(make<DAOAchievement>());
      record->id = row->id;
      // -1 stands for nothing claimed, which makes level 0 the next one.
      record->claimedLevel = -1;
    }
    record->complete = CheckAchievementComplete(*record);
  }
  RefreshTypeRedDot();
}

void AchievementModel::Sync(const ChunkNode& chunk) {
  // Other operations leave the records alone, but the dots are still counted and announced.
  if (chunk.op == ChunkOp::CHUNK_OPERATION_ADD || chunk.op == ChunkOp::CHUNK_OPERATION_MODIFY)
    take(read<Ref<DAOAchievement>>(chunk.data));
  RefreshTypeRedDot();
  notifier->SendNotify(GameNotifyIds::REDDOT_ACHEIEVEMENT, redDotCount());
}

void AchievementModel::take(const Ref<DAOAchievement>& sent) {
  auto record = GetAchievement(sent->id);
  if (record) {
    record->claimedLevel = sent->claimedLevel;
    record->count = CountOf(record->id, record->count, sent->count);
  } else {
    record = gameAccount->achievements.add(sent);
  }
  // Comes after the level is taken over, because the goal is that of the level after the last
  // claimed one.
  record->complete = CheckAchievementComplete(*record);
  if (record->id == ACHIEVEMENT_SCORE_ID)
    notifier->SendNotify(GameNotifyIds::ACHIEVEMENT_SCORE_CHANGED);
  else
    notifier->SendNotify(GameNotifyIds::ACHIEVEMENT_CHANGED, record->id);
}

bool AchievementModel::CheckAchievementComplete(DAOAchievement& record) {
  auto row = GetAchievementConfig(record.id);
  int next = record.claimedLevel + 1;
  // With three levels and claimedLevel 1 the goal is that of level 2; with claimedLevel 2 there is
  // no level 3, and the answer is false.
  if (!row || !row->levels.hasIndex(next)) return false;
  Goal goal = goalOf(*row, next);
  // The check works on a copy that it may change; a difference from the record shows that there is
  // something to store and perhaps to report.
  int count = record.count;
  bool isMet = TaskService::Instance()->IsConditonMeet(goal.target, count, goal.args);
  if (count != record.count) {
    record.count = count;
    if (goal.isClientCounted()) sendCount(record);
  }
  return isMet;
}

/// The count of an achievement goes on after its last level.
void AchievementModel::MissionConditionUpdated(NotifyArg& arg) {
  auto module = arg.As<TaskModulesType>();
  auto service = TaskService::Instance();
  for (const Ref<ConfigAchievement>& row : allAchievement()) {
    if (row->levels.empty() || !service->CheckModules(row->target, module)) continue;
    auto record = GetAchievement(row->id);
    // Records are made by SetUpAchievement or come from the server; until then there is nothing to
    // count for this row.
    if (!record) continue;
    int next = record->claimedLevel + 1;
    bool isClaimed = next >= row->levels.size();
    // Once all is claimed, the last level's goal serves on: three levels with claimedLevel 2 give
    // next 3, so level 2 is measured again.
    Goal goal = goalOf(*row, isClaimed ? row->levels.size() - 1 : next);
    int count = record->count;
    bool isMet = service->UpdateCondition(goal.target, count, goal.args);
    // A fully claimed achievement is news only through its count, since complete is no longer
    // renewed for it.
    bool isNews = count != record->count || (!isClaimed && isMet != record->complete);
    if (!isClaimed) record->complete = isMet;
    if (!isNews) continue;
    // Has to be settled before the count is stored, or the two would be equal and nothing would be
    // sent.
    bool toServer = count != record->count && goal.isClientCounted();
    record->count = count;
    notifier->SendNotify(GameNotifyIds::ACHIEVEMENT_CHANGED, row->id);
    if (toServer) sendCount(*record);
  }
  // Compared type by type, not by the sum, so a dot that passes from one type to another is
  // announced too.
  auto before = redDotTypeCount;
  RefreshTypeRedDot();
  if (redDotTypeCount != before) notifier->SendNotify(GameNotifyIds::REDDOT_ACHEIEVEMENT, redDotCount());
}

// Red dots

void AchievementModel::RefreshTypeRedDot() {
  redDotTypeCount = {};
  for (const Ref<DAOAchievement>& record : achievementRecords()) {
    auto row = GetAchievementConfig(record->id);
    // The type becomes an array index, with type 1 in slot 0, so rows outside the range are left
    // out.
    if (row && row->type >= 1 && row->type <= MAX_ACHIEVEMENT_TYPE && CanClamAchievement(record, row))
      ++redDotTypeCount[size_t(row->type) - 1];
  }
}

int AchievementModel::redDotCount() const {
  return std::accumulate(redDotTypeCount.begin(), redDotTypeCount.end(), 0);
}

int AchievementModel::GetRedDotOfType(int type) const {
  return type >= 1 && type <= MAX_ACHIEVEMENT_TYPE ? redDotTypeCount[size_t(type) - 1] : 0;
}

bool AchievementModel::CanClamAchievement(
    const Ref<DAOAchievement>& record, const Ref<ConfigAchievement>& row) const {
  if (!record) return false;
  int next = record->claimedLevel + 1;
  // The score has a ladder of its own and is measured by its count against the next step. It uses
  // neither row nor complete, so row may be empty here.
  if (record->id == ACHIEVEMENT_SCORE_ID)
    return achievementScores().hasIndex(next) && record->count >= achievementScores()[next]->score;
  // Without a row, above MAX_CLAIMABLE_TYPE or past the last level there is nothing to claim, even
  // if complete is set.
  return row && row->type <= MAX_CLAIMABLE_TYPE && next < row->levels.size() && record->complete;
}

// Requests. The server answers both claims with the record's new level.

void AchievementModel::claim(int id, int level, Action<const JsonValue&> callback) {
  // Changes nothing in the record; claimedLevel moves when the server's record reaches take.
  Post(ProtocolIds::ACHIEVEMENT_REWARD,
       {"id", id, "level", level, "chunkType", int(ChunkType::CHUNK_TYPE_ACHIEVEMENT)}, std::move(callback));
}

void AchievementModel::RequestAchievementClaim(int id, int level, Action<const JsonValue&> callback) {
  claim(id, level, std::move(callback));
}

void AchievementModel::RequestAchievementScoreClaim(Action<const JsonValue&> callback) {
  claim(ACHIEVEMENT_SCORE_ID, claimedScoreLevel() + 1, std::move(callback));
}

void AchievementModel::sendCount(const DAOAchievement& record) {
  // The lambda holds the record and reads its count when the form is built, so a count that has
  // grown by then is the one sent.
  Report(ProtocolIds::ACHIEVE_COUNT, record.id, [record = Ref(&record)] {
    return KivForm{
        "achieveConfigId", record->id,  "count",
        record->count,     "chunkType", int(ChunkType::CHUNK_TYPE_ACHIEVEMENT)};
  });
}

// Questions

const AchievementModel::Records& AchievementModel::achievementRecords() const {
  // Static, so that the reference answered stays valid before an account is there.
  static const Records none;
  return gameAccount ? gameAccount->achievements : none;
}

const AchievementModel::Rows& AchievementModel::allAchievement() const {
  return GameConfigMgr::Instance()->achievements();
}

const List<Ref<ConfigAchievementScore>>& AchievementModel::achievementScores() const {
  return GameConfigMgr::Instance()->achievementScores();
}

Ref<DAOAchievement> AchievementModel::GetAchievement(int id) const {
  return achievementRecords().find([&](const Ref<DAOAchievement>& each) { return each->id == id; });
}

Ref<ConfigAchievement> AchievementModel::GetAchievementConfig(int id) const {
  return allAchievement().find([&](const Ref<ConfigAchievement>& each) { return each->id == id; });
}

AchievementModel::Rows AchievementModel::GetAchievementByType(int type) const {
  return allAchievement().where([&](const Ref<ConfigAchievement>& each) { return each->type == type; });
}

int AchievementModel::GetScore() const {
  auto score = GetAchievement(ACHIEVEMENT_SCORE_ID);
  return score ? score->count : 0;
}

int AchievementModel::claimedScoreLevel() const {
  auto score = GetAchievement(ACHIEVEMENT_SCORE_ID);
  // Without a score record the answer is -1, so the first claim asks for step 0.
  return score ? score->claimedLevel : -1;
}

}  // namespace Kiv::Models
