// Missions, seven-day missions and achievements without their screens, and a server that only listens.
#include "config/GameConfigMgr.h"
#include "core/GameCondition.h"
#include "core/GameContext.h"
#include "engine/data.h"
#include "engine/net.h"
#include "features/missions/AchievementModel.h"
#include "features/missions/MissionModel.h"
#include "features/missions/SevenDayMissionModel.h"
#include "tests/support/battle/FoughtBattle.h"
#include "tests/support/net/NetTest.h"

namespace Kiv {
namespace {

namespace Ids = GameNotifyIds;
using enum ChunkOp;

// Account levels are counted anew by the client, 3020 only by the server, and 20036 only here.
constexpr auto smallTables = R"({
  "ConfigInitArgs": {"315": {"id": 315, "value": 7}},
  "Mission": {
    "1": {"id": 1, "type": 1, "target": 10010, "tp4": 3},
    "2": {"id": 2, "type": 1, "target": 10010, "tp4": 5},
    "11": {"id": 11, "type": 3, "target": 3020, "tp4": 2},
    "12": {"id": 12, "type": 3, "target": 20036, "tp4": 5},
    "13": {"id": 13, "type": 2, "target": 3020, "tp4": 2}},
  "DayMission": [{"group": 1, "infos": [{"id": 1, "target": 3020, "param4": 1, "score": 60}]}],
  "MissionDayScore": [{"id": 3, "score": 80, "rewardType": 1}, {"id": 1, "score": 40, "rewardType": 1},
                      {"id": 2, "score": 40, "rewardType": 2}],
  "GameCondition": {"1": {"id": 1, "condition": 14020, "p1": 1, "p4": 1}, "2": {"id": 2, "condition": 10011, "p1": 2},
                    "3": {"id": 3, "condition": 14010, "p1": 11, "p4": 1}},
  "SevenDayMission": [
    {"id": 1, "day": 1, "levels": [{"target": 10010, "p4": 2}, {"target": 10010, "p4": 4}]},
    {"id": 3, "day": 3, "levels": [{"target": 20036, "p4": 1}]}],
  "Achievements": [
    {"id": 1, "target": 10010, "type": 1, "levels": [{"param4": 2}, {"param4": 4}]},
    {"id": 2, "target": 20036, "type": 2, "levels": [{"param4": 5}]},
    {"id": 5, "target": 10010, "type": 5, "levels": [{"param4": 1}]}],
  "AchievementScores": [{"score": 10}, {"score": 30}]
})";

// Sets up a client that thinks it is connected: requests are answered on the spot, and the notices
// the tests ask about are tallied. A test logs a model in with an account given as JSON, then
// drives it by records from the server (sync) or by changes in the account (changed), and reads
// the model, the tally or the bodies sent.
struct GoalsTest : NetTest {
  GoalsTest() {
    GameConfigMgr::Instance()->Load(smallTables);
    answerRequests([this](const WebRequest& request) {
      // Bodies of POST requests are kept for isSent; the fixed answer of code 0 brings no data
      // back, so whatever a test sees change after a request did not come from the server.
      if (request.method == "POST") sent.add(request.body);
      return WebAnswer{.status = 200, .body = request.method == "POST" ? R"({"code": 0})" : "0"};
    });
    // The tally has to start before Connect, because the wait below reads the count of
    // NETWORK_CONNECTED from it.
    for (NotifyId id :
         {Ids::S2C_SYNC_MISSION, Ids::REDDOT_MISSION, Ids::SEVEN_DAYMISSIN_UPDATED,
          Ids::REDDOT_SEVEN_DAY_MISSION, Ids::ACHIEVEMENT_CHANGED, Ids::ACHIEVEMENT_SCORE_CHANGED,
          Ids::REDDOT_ACHEIEVEMENT, Ids::NETWORK_CONNECTED})
      count(id);
    http()->Connect("demo", 0, false);
    waitFor([&] { return told(Ids::NETWORK_CONNECTED) > 0; });
    // Comes before any login, so completion times and opening days are reckoned from this moment
    // unless a test sets another.
    SyncServerTime(now);
    mvc().Register<AccountModel>();
    clock.frame();
  }
  // The handler holds this fixture's pointer, so it is replaced once the connection is down;
  // otherwise a later request would write into a destroyed list.
  ~GoalsTest() override {
    http()->Disconnect();
    answerRequests({});
  }

  // Puts the account in place first, since the model is reset from it. The frame after Register
  // lets the model be found, and the last one delivers what the login has set off. The account
  // stays shared: a test that later writes to account() changes what the model counts from.
  template <class Model>
  Ref<Model> logIn(const std::string& account) {
    mvc().Find<AccountModel>()->GameAccount = read<Ref<DAOGameAccount>>(account);
    mvc().Register<Model>();
    clock.frame();
    auto model = mvc().Find<Model>();
    model->LoginReset(this->account());
    model->LoginResetComplete();
    clock.frame();
    return model;
  }
  Ref<DAOGameAccount> account() { return mvc().Find<AccountModel>()->GameAccount; }
  // Plays one record as the server would send it, then runs a frame so that its notices are in the
  // tally when the test goes on.
  template <class Model>
  void sync(const Ref<Model>& model, ChunkOp op, const std::string& record) {
    model->Sync({ChunkType::NONE, op, parseJson(record).value});
    clock.frame();
  }
  // Writing to the account tells nobody, so a test calls this afterwards. It runs more than one
  // frame, so a model that kept repeating its notice would show in the tally.
  void changed(TaskModulesType module) {
    messages().Send(Ids::Refresh_Tasks, make<NotifyArg>(Value(module)));
    clock.frames(3);
  }
  /// Whether the server was told of it.
  bool isSent(const std::string& form) {
    // Requests may still be under way, so the list is searched once the connection has nothing
    // left to do.
    waitFor([&] { return http()->IsIdle(); });
    return sent.any([&](const std::string& each) { return each.find(form) != std::string::npos; });
  }
  // Counts from the fixture's start, login included, and not from the last question.
  int told(NotifyId id) { return (*heard)[id]; }

  // In milliseconds. It falls on 08:00 UTC, so cutting it down to whole days gives a midnight
  // eight hours earlier.
  static constexpr int64_t now = 1'800'000'000'000;
  List<std::string> sent;
};

// Joins the ids in list order, so one string comparison checks both which missions are there and
// how they are sorted.
std::string idsOf(const MissionModel::Missions& missions) {
  return join(missions.map([](const Ref<DAOMissionInfo>& each) { return std::to_string(each->id); }), " ");
}

TEST_F(GoalsTest, MissionsAreCompleteWhenTheirConditionIs) {
  // Row 1 asks for level 3 and the account has 1, so nothing is complete yet. Record 53 names row
  // 99, which the table lacks, and must not upset the login.
  auto model = logIn<MissionModel>(R"({"level": 1, "missions": [
    {"id": 51, "configId": 1, "type": 1}, {"id": 52, "configId": 11, "type": 3}, {"id": 53, "configId": 99, "type": 3}]})");
  EXPECT_EQ(model->redDotCount(), 0);

  account()->level = 3;
  changed(TaskModulesType::Quest);
  EXPECT_FALSE(model->hasNewMission()) << "another part of the game";
  changed(TaskModulesType::ACCOUNT);
  EXPECT_TRUE(model->hasNewMajorMission());
  EXPECT_EQ(model->allMissions()[0]->targetCount, 3);
  EXPECT_GE(model->allMissions()[0]->completeTime, now);
  EXPECT_EQ(told(Ids::S2C_SYNC_MISSION), 1) << "nothing changes any more";

  // Row 11 asks for 2, and the server's count of 2 reaches it, so a second dot joins that of
  // record 51. Claiming it takes that dot away again.
  sync(model, CHUNK_OPERATION_MODIFY, R"({"id": 52, "configId": 11, "targetCount": 2})");
  EXPECT_EQ(model->redDotCount(), 2);
  sync(model, CHUNK_OPERATION_MODIFY, R"({"id": 52, "configId": 11, "targetCount": 2, "claimed": true})");
  EXPECT_EQ(model->redDotCount(), 1);
  EXPECT_EQ(model->allMissions()[1]->type, MissionType::BRANCH) << "the server tells it once";
  // Record 51 moves on to row 2, which asks for level 5. The account is at 3, so the earlier
  // completion must not carry over.
  sync(model, CHUNK_OPERATION_MODIFY, R"({"id": 51, "configId": 2, "targetCount": 0})");
  EXPECT_EQ(model->redDotCount(), 0) << "the record stands for another mission now";
  EXPECT_EQ(model->allMissions()[0]->MainConfig()->id, 2);
}

TEST_F(GoalsTest, TheServerHearsWhatOnlyTheClientCounts) {
  auto stage = make<Battle3::BattleStageDisplayInfo>();
  stage->battleType = BattleType::PVE;
  // The battle is over before the mission model exists; it is counted when the Battle change
  // arrives. Mission 1 stands at 4 of 5, so this one battle makes 5 and completes it.
  make<FoughtBattle>(stage)->endIn(mvc(), R"({"battleResult": 1, "actors": [{"camp": 1, "type": 1}]})");
  auto model = logIn<MissionModel>(
      R"({"missions": [{"id": 1, "configId": 12, "type": 3, "targetCount": 4}, {"id": 2, "configId": 11, "type": 3}]})");
  changed(TaskModulesType::Battle);
  EXPECT_TRUE(isSent("missionConfigId=12&count=5"));
  EXPECT_TRUE(model->allMissions()[0]->complete);

  // The same finished battle is counted once more for achievements. The new account has no record
  // of it, so the count sent is 0 + 1 = 1.
  auto achievements = logIn<AchievementModel>("{}");
  changed(TaskModulesType::Battle);
  EXPECT_TRUE(isSent("achieveConfigId=2&count=1&chunkType=25"));
}

TEST_F(GoalsTest, MissionsStandInTheirOrder) {
  auto model = logIn<MissionModel>(R"({"level": 9, "missions": [
    {"id": 1, "configId": 1, "type": 1, "claimed": true}, {"id": 3, "configId": 11, "type": 3},
    {"id": 4, "configId": 12, "type": 3, "targetCount": 9}, {"id": 5, "configId": 13, "type": 2},
    {"id": 6, "configId": 13, "type": 2, "claimed": true}, {"id": 7, "configId": 1, "type": 4, "claimed": true},
    {"id": 8, "configId": 1, "type": 4}]})");
  // Claimed missions 1 and 6 are left out. Mission 4 has 9 of 5 and leads as complete; of the open
  // ones, type 2 comes before type 3.
  EXPECT_EQ(idsOf(model->GetMajorMissions()), "4 5 3");
  // Daily missions stay listed after the claim but sink to the end: 8 is reached at level 9, while
  // 7 is claimed.
  EXPECT_EQ(idsOf(model->GetDailyMissions()), "8 7");
  // Time has to move on, or mission 3 would have no later completion time than mission 4 to be
  // sorted by.
  clock.advance(2);
  sync(model, CHUNK_OPERATION_MODIFY, R"({"id": 3, "configId": 11, "targetCount": 5})");
  EXPECT_EQ(idsOf(model->GetMajorMissions()), "3 4 5") << "what was completed last";

  EXPECT_EQ(model->GetOngoingMainMission()->id, 1) << "the last one, when all are claimed";
  sync(model, CHUNK_OPERATION_ADD, R"({"id": 9, "configId": 2, "type": 1})");
  EXPECT_EQ(model->GetOngoingMainMission()->id, 9);
  EXPECT_TRUE(model->IsMainDone(1));
  EXPECT_FALSE(model->IsMissionGoingOn(1));
  // Records 1, 7 and 8 all name row 1, so a deletion has to go by the record's id.
  sync(model, CHUNK_OPERATION_DELETE, R"({"id": 8, "configId": 1})");
  EXPECT_EQ(idsOf(model->GetDailyMissions()), "7") << "the mission of the story has the same row number";
  EXPECT_TRUE(model->IsMainDone(1));

  auto meets = [](int condition) { return TaskService::Instance()->IsConditonMeet(condition); };
  EXPECT_TRUE(meets(1) && meets(2) && meets(3));
}

TEST_F(GoalsTest, ChestsOfTheDayArePaired) {
  auto model = logIn<MissionModel>(R"({"missions": [{"id": 1, "configId": 1, "type": 4}]})");
  const auto& chests = model->DailyScoreConfig();
  ASSERT_EQ(chests.size(), 2);
  // The table lists its rows out of order. They are sorted by score and joined where the score is
  // equal: rows 1 and 2 share 40, and row 3 stands alone at 80 without a vip chest.
  EXPECT_EQ(chests[0].ordinary->id, 1);
  EXPECT_EQ(chests[0].vip->id, 2);
  EXPECT_EQ(chests[1].ordinary->id, 3);
  EXPECT_FALSE(chests[1].vip);
  // One daily mission brings 60, less than the highest chest's 80, so 80 is the end of the scale.
  // With two missions the sum of 120 is the greater.
  EXPECT_EQ(model->GetMaxDailyScore(), 80);
  sync(model, CHUNK_OPERATION_ADD, R"({"id": 2, "configId": 1, "type": 4})");
  EXPECT_EQ(model->GetMaxDailyScore(), 120);
}

TEST_F(GoalsTest, TheFirstDaysEndAtMidnight) {
  constexpr int64_t hour = 3'600'000, day = 24 * hour;
  constexpr int64_t midnight = now / day * day;
  // The end is a midnight in the server's zone, so the zone and the time are set before the login
  // works it out.
  GameContext::Instance()->ServerTimeZone = utc;
  SyncServerTime(midnight - hour);
  auto model = logIn<SevenDayMissionModel>(
      "{\"level\": 2, \"registerTime\": " + std::to_string(midnight - 2 * hour) + "}");
  EXPECT_EQ(model->CheckOpeningDay(), 1);
  // The day of registration counts as the first, however little of it is left. Seven days
  // therefore end six days after the first midnight.
  EXPECT_EQ(model->EndTime, midnight + 6 * day);
  EXPECT_EQ(model->Missions().size(), 1);
  EXPECT_EQ(model->RedDotCount(), 1);

  // Three hours after registration it is the second day already, because midnights are counted and
  // not spans of 24 hours.
  SyncServerTime(midnight + hour);
  EXPECT_EQ(model->CheckOpeningDay(), 2);
  SyncServerTime(midnight + 2 * day);
  EXPECT_EQ(model->CheckOpeningDay(), 4);
  EXPECT_EQ(model->Missions().size(), 2) << "the third day's came along";

  sync(model, CHUNK_OPERATION_MODIFY, R"({"id": 1, "count": 2, "claimedLevel": 0})");
  EXPECT_EQ(model->GetRedDotCount(), 0) << "the next level asks for more";
  account()->level = 4;
  changed(TaskModulesType::ACCOUNT);
  EXPECT_EQ(model->RedDoutCountOfDay(1), 1);
  EXPECT_EQ(told(Ids::REDDOT_SEVEN_DAY_MISSION), 2);

  // The end itself no longer belongs to the opening, and the missions go with it.
  SyncServerTime(model->EndTime);
  EXPECT_FALSE(model->IsOpening());
  EXPECT_TRUE(model->Missions().empty());
}

TEST_F(GoalsTest, WithoutALengthThereAreNoFirstDays) {
  // Clears the row that holds the length of 7 before the login. Registration is this very moment,
  // so nothing but the missing length can keep the days closed.
  GameConfigMgr::Instance()->config()->ConfigInitArgs.clear();
  auto model = logIn<SevenDayMissionModel>("{\"registerTime\": " + std::to_string(now) + "}");
  EXPECT_FALSE(model->IsOpening());
  EXPECT_TRUE(model->Missions().empty());
}

TEST_F(GoalsTest, AchievementsAreClaimedLevelByLevel) {
  auto model = logIn<AchievementModel>(R"({"level": 3})");
  // The account brings no records, yet each row of the table gets one. Level 3 reaches the first
  // level of row 1, which asks for 2.
  EXPECT_EQ(model->achievementRecords().size(), 3);
  EXPECT_EQ(model->GetRedDotOfType(1), 1);
  EXPECT_EQ(model->redDotCount(), 1) << "types 5 and 6 are only shown";
  EXPECT_EQ(model->claimedScoreLevel(), -1);

  sync(model, CHUNK_OPERATION_MODIFY, R"({"id": 1, "count": 3, "claimedLevel": 0})");
  // Id 0 is the record of the score, not of an achievement, and has a notice of its own. Its 10
  // reaches the first score level but adds nothing to the red dots.
  sync(model, CHUNK_OPERATION_MODIFY, R"({"id": 0, "count": 10, "claimedLevel": -1})");
  EXPECT_EQ(told(Ids::ACHIEVEMENT_CHANGED), 1);
  EXPECT_EQ(told(Ids::ACHIEVEMENT_SCORE_CHANGED), 1);
  EXPECT_EQ(model->redDotCount(), 0);
  // Earlier steps have sent this notice too, so the test compares with the count taken here. The
  // variable hides the method, hence the this-> below.
  int told = this->told(Ids::REDDOT_ACHEIEVEMENT);
  account()->level = 4;
  changed(TaskModulesType::ACCOUNT);
  EXPECT_EQ(model->redDotCount(), 1) << "reached while playing";
  EXPECT_EQ(this->told(Ids::REDDOT_ACHEIEVEMENT), told + 1);
  EXPECT_TRUE(model->CanClamAchievement(model->GetAchievement(0), nullptr));
  model->RequestAchievementScoreClaim({});
  EXPECT_TRUE(isSent("id=0&level=0&chunkType=25"));

  // Levels are numbered from 0, so 1 is the last of the two. The count still follows the account
  // to 8, but with no level left to claim it is not complete.
  sync(model, CHUNK_OPERATION_MODIFY, R"({"id": 1, "count": 4, "claimedLevel": 1})");
  account()->level = 8;
  changed(TaskModulesType::ACCOUNT);
  EXPECT_EQ(model->GetAchievement(1)->count, 8) << "it goes on after the last level";
  EXPECT_FALSE(model->GetAchievement(1)->complete);
  // The achievement can still be found after the deletion, with the 8 of the account and not the 0
  // of the record.
  sync(model, CHUNK_OPERATION_DELETE, R"({"id": 1, "count": 0})");
  EXPECT_EQ(model->GetAchievement(1)->count, 8);
}

}  // namespace
}  // namespace Kiv
