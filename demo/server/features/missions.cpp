// Missions, seven-day missions and achievements. Clients find out when a goal is reached; the server keeps
// the records and gives the rewards.
#include "demo/server/features/missions.h"

#include <algorithm>

#include "demo/server/features/gm.h"
#include "demo/server/features/rewards.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

enum Type { Main = 1, Special = 2, Branch = 3, Daily = 4 };
constexpr int scoreRecord = 0;  // of the achievements
constexpr int vipChest = 2;
constexpr int lessonHad = 10013;  // a target: the lesson that a mission waits for

// Missions

json::object mission(World& world, int64_t configId, int type) {
  return {{"id", std::stoll(world.newId())}, {"configId", configId}, {"type", type}, {"targetCount", 0},
          {"startTime", world.now()},        {"claimed", false}};
}

const json::object* dailyRow(int64_t id) {
  for (const json::value& group : table("DayMission").as_array())
    for (const json::value& row : group.at("infos").as_array())
      if (row.at("id") == id) return &row.as_object();
  return nullptr;
}

/// The story begins with its first mission; side branches are all there.
const NewAccount story{[](Account& account, World& world) {
  json::array& missions = account.list("missions");
  for (auto& [key, row] : table("Mission").as_object()) {
    int type = int(whole(row.as_object(), "type"));
    bool isFirst = type == Main && !findBy(missions, "type", Main);
    if (isFirst || type == Special || type == Branch)
      missions.push_back(mission(world, whole(row.as_object(), "id"), type));
  }
}};

const NewDay today{[](Account& account, World& world) {
  json::array& missions = account.list("missions");
  json::array kept;
  for (json::value& each : missions)
    if (each.at("type") != Daily) kept.push_back(std::move(each));
  missions = std::move(kept);
  for (const json::value& group : table("DayMission").as_array())
    for (const json::value& row : group.at("infos").as_array())
      missions.push_back(mission(world, whole(row.as_object(), "id"), Daily));
}};

json::object& missionOf(Call& call, int64_t configId, bool isDaily) {
  for (json::value& each : call.account().list("missions"))
    if (each.at("configId") == configId && (each.at("type") == Daily) == isDaily) return each.as_object();
  throw Refusal{badRequest};
}

void tell(Call& call, const json::object& mission, ChunkOp op = ChunkOp::CHUNK_OPERATION_MODIFY) {
  call.sync(ChunkType::CHUNK_TYPE_MISSION, op, mission);
}

void beginNext(Call& call, int64_t claimed) {
  int64_t next = 0;
  for (auto& [key, row] : table("Mission").as_object()) {
    int64_t id = whole(row.as_object(), "id");
    if (whole(row.as_object(), "type") == Main && id > claimed && (next == 0 || id < next)) next = id;
  }
  if (next == 0) return;
  json::array& missions = call.account().list("missions");
  missions.push_back(mission(call.world, next, Main));
  tell(call, missions.back().as_object(), ChunkOp::CHUNK_OPERATION_ADD);
}

/// A chest that the score has reached waits for its player.
void earnDayScore(Call& call, int64_t score) {
  json::object& day = call.account().dayFlags();
  int64_t now = whole(day, "dayMissionScore") + score;
  day["dayMissionScore"] = now;
  json::value& chests = day["dayMissionScoreRewards"];
  if (!chests.is_array()) chests = json::array();
  for (const json::value& chest : table("MissionDayScore").as_array()) {
    int64_t id = whole(chest.as_object(), "id");
    if (whole(chest.as_object(), "score") <= now && !findBy(chests.as_array(), "id", id))
      chests.as_array().push_back({{"id", id}, {"isClaim", false}});
  }
  call.sync(ChunkType::CHUNK_TYPE_DAY_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, day);
}

json::value claimMission(Call& call) {
  int64_t id = call.number("id");
  bool isDaily = call.number("type") == Daily;
  json::object& claimed = missionOf(call, id, isDaily);
  const json::object* row = isDaily ? dailyRow(id) : findRow("Mission", id);
  if (!row || claimed.at("claimed").as_bool()) throw Refusal{badRequest};
  claimed["claimed"] = true;
  claimed["targetCount"] = whole(*row, isDaily ? "param4" : "tp4");
  tell(call, claimed);
  json::object reply{{"id", id}, {"type", call.number("type")}, {"score", whole(*row, "score")}};
  if (isDaily) {
    giveAll(call, *row);
    earnDayScore(call, whole(*row, "score"));
    return reply;
  }
  for (const json::value& reward : row->at("rewards").as_array())
    if (auto* given = findRow("Rewards", reward.as_int64()))
      give(call, whole(*given, "rewardType"), whole(*given, "rewardId"), whole(*given, "rewardAmount"));
  if (whole(*row, "type") == Main) beginNext(call, id);
  return reply;
}

json::value claimChest(Call& call) {
  int64_t id = call.number("missionDayScoreId");
  const json::object* row = findRow("MissionDayScore", id);
  json::object& day = call.account().dayFlags();
  auto* chests = day.if_contains("dayMissionScoreRewards");
  json::object* chest = row && chests ? findBy(chests->as_array(), "id", id) : nullptr;
  if (!chest || chest->at("isClaim").as_bool()) throw Refusal{badRequest};
  if (whole(*row, "rewardType") == vipChest && !call.account().isVip(call.world)) throw Refusal{badRequest};
  (*chest)["isClaim"] = true;
  call.sync(ChunkType::CHUNK_TYPE_DAY_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, day);
  return {{"awardList", give(call, RewardBundle, whole(*row, "rewardId"), 1)}};
}

json::value countMission(Call& call) {
  json::array& missions = call.account().list("missions");
  json::object* counted = findBy(missions, "configId", call.number("missionConfigId"));
  if (!counted) throw Refusal{badRequest};
  (*counted)["targetCount"] = call.number("count");
  tell(call, *counted);
  return {};
}

json::value giveMission(Call& call) {
  const json::object* row = findRow("Mission", call.number("p1"));
  json::array& missions = call.account().list("missions");
  if (!row || findBy(missions, "configId", call.number("p1"))) throw Refusal{badRequest};
  missions.push_back(mission(call.world, call.number("p1"), int(whole(*row, "type"))));
  tell(call, missions.back().as_object(), ChunkOp::CHUNK_OPERATION_ADD);
  return {};
}

json::value setMissionCount(Call& call, int64_t count) {
  json::object& counted = missionOf(call, call.number("p1"), !findRow("Mission", call.number("p1")));
  counted["targetCount"] = count;
  tell(call, counted);
  return {};
}

/// Clients would test the goal themselves: so it counts as claimed, without its rewards.
json::value finishMission(Call& call) {
  int64_t id = call.number("p1");
  json::object& finished = missionOf(call, id, !findRow("Mission", id));
  if (std::exchange(finished["claimed"], true) == true) throw Refusal{badRequest};
  tell(call, finished);
  if (finished.at("type") == Main) beginNext(call, id);
  return {};
}

const GmCommand missionCommands[] = {
    {GmCommand::GiveMission, giveMission},
    {GmCommand::FinishMission, finishMission},
    {GmCommand::CountMission, [](Call& call) { return setMissionCount(call, call.number("p2")); }}};

const Answer missionAnswers[] = {
    {ProtocolIds::MISSION_MAIN_REWARD, claimMission},
    {ProtocolIds::REQUEST_CLAIM_DAILY_SCORE_CHEST, claimChest},
    {ProtocolIds::MISSION_COUNT, countMission}};

// Achievements and seven-day missions: records with levels that are claimed one after another

struct Ladder {
  ChunkType chunk;
  const char* records;
  const char* table;
};
constexpr Ladder achievements{ChunkType::CHUNK_TYPE_ACHIEVEMENT, "achievements", "Achievements"};
constexpr Ladder sevenDays{ChunkType::CHUNK_TYPE_SEVEN_DAY_MISSION, "sevenDayMissions", "SevenDayMission"};

const Ladder& ladderOf(Call& call) {
  int64_t chunk = call.number("chunkType");
  for (const Ladder* each : {&achievements, &sevenDays})
    if (chunk == int(each->chunk)) return *each;
  throw Refusal{badRequest};
}

json::object& recordOf(Call& call, const Ladder& ladder, int64_t id) {
  json::array& records = call.account().list(ladder.records);
  if (auto* known = findBy(records, "id", id)) return *known;
  records.push_back({{"id", id}, {"count", 0}, {"claimedLevel", -1}});
  return records.back().as_object();
}

void tell(Call& call, const Ladder& ladder, const json::object& record) {
  call.sync(ladder.chunk, ChunkOp::CHUNK_OPERATION_MODIFY, record);
}

void claimScore(Call& call, json::object& record, int64_t level) {
  const json::array& steps = table("AchievementScores").as_array();
  if (size_t(level) >= steps.size()) throw Refusal{badRequest};
  const json::object& step = steps[size_t(level)].as_object();
  if (whole(record, "count") < whole(step, "score")) throw Refusal{badRequest};
  giveAll(call, step);
}

void earnAchievementScore(Call& call, int64_t score) {
  json::object& record = recordOf(call, achievements, scoreRecord);
  record["count"] = whole(record, "count") + score;
  tell(call, achievements, record);
}

json::value claimLevel(Call& call) {
  const Ladder& ladder = ladderOf(call);
  int64_t id = call.number("id"), level = call.number("level"), score = 0;
  json::object& record = recordOf(call, ladder, id);
  if (level != whole(record, "claimedLevel") + 1) throw Refusal{badRequest};
  if (&ladder == &achievements && id == scoreRecord) {
    claimScore(call, record, level);
  } else {
    const json::object* row = findRow(ladder.table, id);
    if (!row || size_t(level) >= row->at("levels").as_array().size()) throw Refusal{badRequest};
    const json::object& step = row->at("levels").at(size_t(level)).as_object();
    giveAll(call, step);
    score = whole(step, "score");
  }
  record["claimedLevel"] = level;
  tell(call, ladder, record);
  if (score > 0) earnAchievementScore(call, score);
  return {};
}

json::value countLevel(Call& call) {
  const Ladder& ladder = ladderOf(call);
  json::object& record = recordOf(call, ladder, call.number("achieveConfigId"));
  record["count"] = call.number("count");
  tell(call, ladder, record);
  return {};
}

const Answer ladderAnswers[] = {
    {ProtocolIds::ACHIEVEMENT_REWARD, claimLevel}, {ProtocolIds::ACHIEVE_COUNT, countLevel}};

int64_t lessonBefore(const json::object& row) {
  return whole(row, "dispatch") == lessonHad ? whole(row, "dp1") : 0;
}

}  // namespace

void keepMissionsBack(Account& account) {
  json::array& missions = account.list("missions");
  auto waits = [](const json::value& each) {
    const json::object* row = findRow("Mission", each.at("configId").as_int64());
    return each.at("type") != Daily && row && lessonBefore(*row) > 0;
  };
  missions.erase(std::ranges::remove_if(missions, waits).begin(), missions.end());
}

void beginMissionsAfter(Call& call, int64_t lesson) {
  json::array& missions = call.account().list("missions");
  for (auto& [key, row] : table("Mission").as_object()) {
    int64_t id = whole(row.as_object(), "id");
    if (lessonBefore(row.as_object()) != lesson || findBy(missions, "configId", id)) continue;
    missions.push_back(mission(call.world, id, int(whole(row.as_object(), "type"))));
    tell(call, missions.back().as_object(), ChunkOp::CHUNK_OPERATION_ADD);
  }
}

void countGoal(Call& call, int64_t target, int64_t amount) {
  for (json::value& each : call.account().list("missions")) {
    json::object& counted = each.as_object();
    int64_t id = whole(counted, "configId");
    const json::object* row = counted.at("type") == Daily ? dailyRow(id) : findRow("Mission", id);
    if (!row || whole(*row, "target") != target || counted.at("claimed").as_bool()) continue;
    counted["targetCount"] = whole(counted, "targetCount") + amount;
    tell(call, counted);
  }
  for (const json::value& row : table("Achievements").as_array()) {
    if (row.at("target") != target) continue;
    json::object& record = recordOf(call, achievements, whole(row.as_object(), "id"));
    record["count"] = whole(record, "count") + amount;
    tell(call, achievements, record);
  }
  int64_t today = (call.world.now() - call.account().number("registerTime")) / day + 1;
  for (const json::value& row : table("SevenDayMission").as_array()) {
    if (row.at("levels").at(0).at("target") != target || whole(row.as_object(), "day") > today) continue;
    json::object& record = recordOf(call, sevenDays, whole(row.as_object(), "id"));
    record["count"] = whole(record, "count") + amount;
    tell(call, sevenDays, record);
  }
}

}  // namespace demo
