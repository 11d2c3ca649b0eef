// Missions, seven-day missions and achievements. Clients find out when a goal is reached; the server keeps
// the records and gives the rewards.
#include "demo/server/features/missions.h"

#include <algorithm>
#include <optional>

#include "demo/server/features/clans.h"
#include "demo/server/features/gm.h"
#include "demo/server/features/mail.h"
#include "demo/server/features/progress.h"
#include "demo/server/features/rewards.h"
#include "demo/server/features/tower.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

constexpr int story = int(MissionType::MAIN), daily = int(MissionType::DAILY);  // types
constexpr int scoreRecord = 0;                                                  // of the achievements

// Missions

/// Of goals that no client can measure, and that may be reached before a mission asks for them.
std::optional<int64_t> measured(World& world, const Account& account, int64_t target) {
  enum { FloorOfTower = 1090, ClanJoined = 12020 };
  if (target == FloorOfTower) return bestFloor(account);
  if (target == ClanJoined) return Clan::of(world, account) ? 1 : 0;
  return {};
}

json::object mission(World& world, int64_t configId, int type, int64_t count = 0) {
  return {{"id", std::stoll(world.newId())}, {"configId", configId}, {"type", type}, {"targetCount", count},
          {"startTime", world.now()},        {"claimed", false}};
}

const json::object* dailyRow(int64_t id) {
  for (const json::value& group : table("DayMission").as_array())
    for (const json::value& row : group.at("infos").as_array())
      if (row.at("id") == id) return &row.as_object();
  return nullptr;
}

/// Side missions may wait for something, as targets do.
bool isDue(Account& account, const json::object& row) {
  using enum MissionTarget;
  int64_t first = whole(row, "dp1"), second = whole(row, "dp2"), amount = whole(row, "dp4");
  switch (MissionTarget(whole(row, "dispatch"))) {
    case MISSION_TARGET_PEV_STAGE_COUNT:
      return passedStage(account, 10'000 * (whole(row, "dp3") + 1) + 100 * first + second);
    case MISSION_TARGET_BUILD_UPGRADE: {
      auto* build = findBy(account.list("builds"), "configId", first);
      return build && whole(*build, "level") >= amount;
    }
    case MISSION_TARGET_ACCOUNT_LV:
      return account.number("level") >= amount;
    case MISSION_TARGET_FINISH_NEWBEE:
      return std::ranges::count(account.list("newbieGuideMainLine"), json::value(first)) > 0;
    default:
      return true;
  }
}

/// The story has one mission at a time, in the order of their numbers.
bool isNextOfStory(Account& account, int64_t id) {
  return std::ranges::all_of(account.list("missions"), [&](const json::value& each) {
    return each.at("type") != story || (each.at("claimed") == true && each.at("configId").as_int64() < id);
  });
}

/// Answers how many there are. Also finds those that the tables have got since the player's last visit.
size_t beginWhatIsDue(Account& account, World& world) {
  std::map<int64_t, const json::object*> rows;
  for (auto& [key, row] : table("Mission").as_object()) rows[row.at("id").as_int64()] = &row.as_object();
  json::array& missions = account.list("missions");
  size_t before = missions.size();
  for (auto [id, row] : rows) {
    int type = int(whole(*row, "type"));
    bool isNew = std::ranges::none_of(missions, [&](const json::value& each) {
      return each.at("configId") == id && each.at("type") != daily;
    });
    if (!isNew || !(type == story ? isNextOfStory(account, id) : isDue(account, *row))) continue;
    missions.push_back(mission(world, id, type, measured(world, account, whole(*row, "target")).value_or(0)));
  }
  return missions.size() - before;
}

const NewDay today{[](Account& account, World& world) {
  json::array& missions = account.list("missions");
  json::array kept;
  for (json::value& each : missions)
    if (each.at("type") != daily) kept.push_back(std::move(each));
  missions = std::move(kept);
  beginWhatIsDue(account, world);
  for (const json::value& group : table("DayMission").as_array())
    for (const json::value& row : group.at("infos").as_array())
      missions.push_back(mission(world, whole(row.as_object(), "id"), daily));
}};

json::object& missionOf(Call& call, int64_t configId, bool isDaily) {
  for (json::value& each : call.account().list("missions"))
    if (each.at("configId") == configId && (each.at("type") == daily) == isDaily) return each.as_object();
  throw Refusal{badRequest};
}

void tell(Call& call, const json::object& mission, ChunkOp op = ChunkOp::CHUNK_OPERATION_MODIFY) {
  call.sync(ChunkType::CHUNK_TYPE_MISSION, op, mission);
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
  bool isDaily = call.number("type") == daily;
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
      give(call, RewardCategory(whole(*given, "rewardType")), whole(*given, "rewardId"),
           whole(*given, "rewardAmount"));
  beginMissions(call);
  return reply;
}

bool isForVips(const json::object& chest) {
  return whole(chest, "rewardType") == int(DailyMissionScoreRewardType::VIP);
}

json::value claimChest(Call& call) {
  int64_t id = call.number("missionDayScoreId");
  const json::object* row = findRow("MissionDayScore", id);
  json::object& day = call.account().dayFlags();
  auto* chests = day.if_contains("dayMissionScoreRewards");
  json::object* chest = row && chests ? findBy(chests->as_array(), "id", id) : nullptr;
  if (!chest || chest->at("isClaim").as_bool()) throw Refusal{badRequest};
  if (isForVips(*row) && !call.account().isVip(call.world)) throw Refusal{badRequest};
  (*chest)["isClaim"] = true;
  call.sync(ChunkType::CHUNK_TYPE_DAY_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, day);
  return {{"awardList", give(call, RewardCategory::BUNDLE, whole(*row, "rewardId"), 1)}};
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
  beginMissions(call);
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

}  // namespace

void beginMissions(Call& call) {
  json::array& missions = call.account().list("missions");
  for (size_t begun = beginWhatIsDue(call.account(), call.world); begun > 0; --begun)
    tell(call, missions[missions.size() - begun].as_object(), ChunkOp::CHUNK_OPERATION_ADD);
}

void measureGoals(Call& call) {
  for (json::value& each : call.account().list("missions")) {
    json::object& counted = each.as_object();
    if (counted.at("type") == daily || counted.at("claimed") == true) continue;
    const json::object* row = findRow("Mission", whole(counted, "configId"));
    auto count = row ? measured(call.world, call.account(), whole(*row, "target")) : std::nullopt;
    if (!count || *count <= whole(counted, "targetCount")) continue;
    counted["targetCount"] = *count;
    tell(call, counted);
  }
}

void sendLeftChests(Account& account, World& world, int64_t lastDay) {
  auto* chests = account.dayFlags().if_contains("dayMissionScoreRewards");
  if (!chests) return;
  bool wasVip = whole(account.flags(), "vipTime") > lastDay * day;
  Letter letter{.subject = "Your unopened chests", .text = "MAIL_TEXT_ACTIVITY", .joins = true};
  for (const json::value& chest : chests->as_array()) {
    const json::object* row = findRow("MissionDayScore", chest.at("id").as_int64());
    if (!row || chest.at("isClaim").as_bool() || (isForVips(*row) && !wasVip)) continue;
    for (const Gift& gift : giftsOf(whole(*row, "rewardId"))) letter.gifts.push_back(gift);
  }
  if (!letter.gifts.empty()) sendMail(world, account, letter);
}

void countGoal(Call& call, MissionTarget goal, int64_t amount) {
  int target = int(goal);
  for (json::value& each : call.account().list("missions")) {
    json::object& counted = each.as_object();
    int64_t id = whole(counted, "configId");
    const json::object* row = counted.at("type") == daily ? dailyRow(id) : findRow("Mission", id);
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
