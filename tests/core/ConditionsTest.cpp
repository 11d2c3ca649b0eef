/*
 * Checks how TaskService measures a player against targets, and how GameCondition builds on that.
 * The fixture loads small tables and puts an account read from text into AccountModel, so the
 * expected counts can be worked out from the two texts below. Some targets are recounted from the
 * account, others just count events as they are reported. The last test follows messages from the
 * server through GameCondition to the Refresh_Tasks notice that names the module concerned.
 */
#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/GameCondition.h"
#include "core/OnlineTimeModel.h"
#include "engine/data.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

// Stages 1 to 3 form a chain through preconditionId, which target 1010 follows back by one step.
// Building 1 has five heroSlots at its second level, the one the player has reached, so target
// 2080 finds 5.
constexpr auto smallTables = R"({
  "QuestStage": {
    "1": {"id": 1, "island": 1, "stage": 1, "level": 0}, "2": {"id": 2, "island": 1, "stage": 2, "level": 0, "preconditionId": 1},
    "3": {"id": 3, "island": 1, "stage": 3, "level": 0, "preconditionId": 2}, "4": {"id": 4, "island": 2, "stage": 3, "level": 1}},
  "Dungeons": {"11": {"id": 11, "sort": 1, "hard": 1}, "12": {"id": 12, "sort": 1, "hard": 2}, "21": {"id": 21, "sort": 2, "hard": 1}},
  "Builds": [{"id": 1, "levels": [{"heroSlots": 2}, {"heroSlots": 5}]}],
  "ConfigEquipments": {"100": {"id": 100, "type": 11, "star": 3, "bgColor": 2}, "101": {"id": 101, "type": 12, "star": 3, "bgColor": 4}},
  "Items": {"7": {"id": 7, "type": 37, "subType": 1}, "8": {"id": 8, "type": 37, "subType": 2}},
  "OccupationTree": [{"id": 1, "jobs": [{"occupation": 1}]}, {"id": 3, "jobs": [{"occupation": 7}]}],
  "GameCondition": {"1": {"id": 1, "condition": 10010, "p4": 5, "desc": "level {4}, not {0}"},
                    "2": {"id": 2, "condition": 0, "desc": "  "}, "3": {"id": 3, "condition": -1}}
})";

// A null among a hero's equipments is an empty slot, and the third hero has no such list at all.
// Stage 99 is missing from the tables, and hidden stage 6 has no winCount, so target 1070 finds 0
// for it.
constexpr auto player = R"({
  "level": 5,
  "heros": [{"jobCategory": 1, "level": 7, "gender": 1, "weaponProficiencies": [{"id": 1, "occLevel": 4}, {"id": 2, "occLevel": 6}],
             "equipments": [{"configId": 100}, {"configId": 101}, null]},
            {"jobCategory": 1, "level": 3, "gender": 2, "equipments": [null, {"configId": 101}]},
            {"jobCategory": 4, "level": 9, "gender": 1}],
  "npcs": [{"npcId": 7}, {"npcId": 8}],
  "builds": [{"configId": 1, "level": 2}, {"configId": 3, "level": 6, "status": 1}, {"configId": 4, "level": 1, "status": 2}, {"configId": 4, "level": 3}],
  "equipments": [{"configId": 100, "enhanceLevel": 4}, {"configId": 101, "enhanceLevel": 9}, {"configId": 5, "enhanceLevel": 20}],
  "items": [{"configId": 7, "amount": 3}, {"configId": 8, "amount": 4}, {"configId": 9, "amount": 100}],
  "achievements": [{"id": 1, "claimedLevel": 2}, {"id": 2, "claimedLevel": -1}],
  "stageList": [{"configId": 1, "star": 2}, {"configId": 2, "star": 0}],
  "rewardBundle": [31],
  "flags": {"loginDays": 12,
    "pveStageFlags": [{"configId": 1, "winCount": 3}, {"configId": 2, "winCount": 1}, {"configId": 4, "winCount": 50}, {"configId": 99, "winCount": 9}],
    "dungeonStageFlags": [{"configId": 11, "winCount": 1}, {"configId": 12, "winCount": 10}, {"configId": 21, "winCount": 100}],
    "hiddenStageFlags": [{"configId": 5, "winCount": 2}, {"configId": 6}]},
  "dayFlags": {"loginDays": 1, "pveDayCountList": [{"configId": 1, "count": 3}, {"configId": 2, "count": 1}],
    "dungeonCountList": [{"configId": 1, "count": 2}, {"configId": 2, "count": 5}]}
})";

struct ConditionsTest : FrameworkTest {
  ConditionsTest() {
    GameConfigMgr::Instance()->Load(smallTables);
    mvc().Register<AccountModel>();
    mvc().Register<OnlineTimeModel>();
    clock.frame();
    mvc().Find<AccountModel>()->GameAccount = read<Ref<DAOGameAccount>>(player);
  }
  Ref<TaskService> tasks = TaskService::Instance();
};

TEST_F(ConditionsTest, TargetsOfTheAccount) {
  // The first three args narrow down what is counted, with 0 for no limit; the fourth is the
  // amount asked for, where the target uses one. `before` is the count passed in and `after` what
  // the check leaves there.
  struct Case {
    int target;
    TaskArgs args;
    int before, after;
    bool met;
  };
  // Dungeon wins add up: target 1050 finds 1 + 10 + 100 = 111, but 10 for sort 1 with hard 2, and
  // 1 + 100 = 101 for hard 1. In target 3050 a first arg of 0 lets the hero with the most pieces
  // decide, which gives 2; a category or -1 lets the one with the fewest decide, so category 1,
  // with two pieces and one, gives 1. Target 5031 gives claimedLevel + 1, which turns -1 into 0.
  // Target 4010 settles `met` and leaves the count alone.
  const Case cases[] = {
      {0, {0, 0, 0, 9}, 4, 4, true},
      {-1, {0, 0, 0, 0}, 4, 4, false},
      {-2, {0, 0, 0, 4}, 4, 4, true},
      {3010, {0, 0, 0, 5}, 4, 4, false},  // only the server counts it
      {10010, {0, 0, 0, 5}, 0, 5, true},
      {10010, {0, 0, 0, 6}, 9, 5, false},
      {10020, {0, 0, 0, 12}, 0, 12, true},
      {2010, {0, 0, 0, 3}, 0, 3, true},
      {2010, {1, 0, 0, 3}, 0, 2, false},
      {2020, {0, 0, 0, 9}, 0, 9, true},
      {2020, {1, 0, 0, 9}, 0, 7, false},
      {2025, {7, 0, 0, 2}, 0, 2, true},
      {2030, {0, 0, 0, 2}, 0, 2, true},
      {2050, {0, 0, 0, 2}, 0, 2, true},
      {2050, {7, 0, 0, 2}, 0, 1, false},
      {2060, {0, 0, 0, 6}, 0, 6, true},
      {2060, {1, 0, 0, 6}, 0, 4, false},
      {2070, {0, 0, 0, 2}, 0, 2, true},
      {2080, {0, 0, 0, 5}, 0, 5, true},
      {2090, {1, 0, 0, 2}, 0, 2, true},
      {1010, {1, 1, 0, 9}, 0, 1, true},  // nothing comes before it
      {1010, {1, 2, 0, 0}, 0, 1, true},
      {1010, {1, 3, 0, 0}, 5, 0, false},  // stage 2 has no star yet
      {1010, {9, 9, 0, 0}, 5, 0, false},
      {1050, {0, 0, 0, 1}, 0, 111, true},
      {1050, {1, 2, 0, 1}, 0, 10, true},
      {1050, {0, 1, 0, 1}, 0, 101, true},
      {1051, {2, 0, 0, 5}, 0, 5, true},
      {1060, {1, 0, 0, 3}, 0, 3, true},  // four wins, but it stops at three
      {1060, {1, 2, 0, 3}, 0, 1, false},
      {1060, {0, 0, 1, 60}, 0, 50, false},
      {1061, {1, 0, 0, 3}, 0, 4, true},
      {1070, {5, 0, 0, 9}, 0, 1, true},
      {1070, {6, 0, 0, 0}, 3, 0, false},
      {1080, {0, 0, 0, 0}, 3, 3, false},
      {10030, {31, 0, 0, 1}, 0, 1, true},
      {3025, {0, 0, 0, 20}, 0, 20, true},
      {3025, {12, 0, 0, 20}, 0, 9, false},
      {3035, {0, 0, 3, 2}, 0, 2, true},
      {3035, {0, 4, 3, 2}, 0, 1, false},
      {3050, {0, 0, 0, 2}, 0, 2, true},  // one hero wears two pieces
      {3050, {0, 11, 0, 2}, 0, 1, false},
      {3050, {1, 12, 0, 1}, 0, 1, true},  // all of category 1 wear a helmet
      {3050, {1, 0, 0, 2}, 0, 1, false},
      {3050, {-1, 0, 0, 1}, 0, 0, false},  // the third wears nothing
      {3050, {8, 0, 0, 4}, 0, 4, true},    // there is nobody to fail it
      {5015, {37, 0, 0, 7}, 0, 7, true},
      {5015, {37, 2, 0, 7}, 0, 4, false},
      {5030, {0, 0, 0, 1}, 0, 1, true},
      {5031, {1, 0, 0, 3}, 0, 3, true},
      {5031, {2, 0, 0, 1}, 5, 0, false},
      {4010, {3, 0, 0, 0}, 6, 6, false},
      {4010, {4, 0, 0, 0}, 6, 6, true},
      {4020, {4, 0, 0, 2}, 0, 2, true},
      {4030, {3, 0, 0, 1}, 0, 0, false},  // locked
      {4030, {1, 0, 0, 2}, 0, 2, true},
  };
  for (const Case& each : cases) {
    int count = each.before;
    // The count is passed by reference. A recount replaces it even where that lowers it: for
    // target 10010 the 9 passed in becomes the player's level, 5.
    EXPECT_EQ(tasks->IsConditonMeet(MissionTarget(each.target), count, each.args), each.met) << each.target;
    EXPECT_EQ(count, each.after) << each.target << ": " << each.args[0] << " " << each.args[1];
  }

  // With no account there is nothing to count from. The targets are gone through once more just to
  // see that none of them fails on that, so the results are not compared.
  mvc().Find<AccountModel>()->GameAccount = nullptr;
  for (const Case& each : cases) {
    int count = each.before;
    tasks->UpdateCondition(MissionTarget(each.target), count, each.args);  // nobody is there to fail it
  }
}

TEST_F(ConditionsTest, EventsAreCountedWhenTheyHappen) {
  int count = 2;
  // The account holds no record of this event, so asking leaves the count at 2. UpdateCondition
  // stands for the event itself: it adds one, and 3 then meets the 3 asked for.
  EXPECT_FALSE(tasks->IsConditonMeet(MissionTarget::MISSION_TARGET_OPEN_BLACK_MARKET, count, {0, 0, 0, 3}));
  EXPECT_EQ(count, 2);
  EXPECT_TRUE(tasks->UpdateCondition(MissionTarget::MISSION_TARGET_OPEN_BLACK_MARKET, count, {0, 0, 0, 3}));
  EXPECT_EQ(count, 3);
}

TEST_F(ConditionsTest, Jobs) {
  // The cases fit a param read by its digits, where a part that is 0 sets no limit. In 307 the 3
  // is the entry of OccupationTree and the 7 the job in it, so job 7 matches and job 1 does not.
  // For 20100, job 1 is in entry 1 but is still turned away.
  for (auto [job, param, matches] :
       {std::tuple{1, 0, true},
        {1, 10000, true},
        {7, 10000, false},
        {7, 20000, true},
        {7, 300, true},
        {7, 307, true},
        {1, 307, false},
        {1, 20100, false}})
    EXPECT_EQ(tasks->IsJobMatch(HeroJob(job), param), matches) << job << " " << param;
}

TEST_F(ConditionsTest, TellsWhoeverWaits) {
  // One target can concern several modules, while None has no targets.
  EXPECT_TRUE(tasks->CheckModules(MissionTarget::MISSION_TARGET_NEW_HERO_ACCOUNT, TaskModulesType::ACCOUNT));
  EXPECT_TRUE(tasks->CheckModules(MissionTarget::MISSION_TARGET_NEW_HERO_ACCOUNT, TaskModulesType::Building));
  EXPECT_TRUE(tasks->GetMissionTargetsByModule(TaskModulesType::None).empty());

  struct Heard : Object {
    std::vector<TaskModulesType> modules;
  };
  auto heard = make<Heard>();
  // The function holds a bare pointer, so `heard` has to live as long as messages are sent in this
  // test.
  messages().Receive(
      GameNotifyIds::Refresh_Tasks,
      {heard,
       [heard = heard.raw()](NotifyArg& arg) { heard->modules.push_back(arg.As<TaskModulesType>()); }});
  // The second round registers GameCondition anew after UnRegister, as after a second login. A
  // receiver left over from the first round could add entries to the list, which has to come out
  // the same both times.
  for (int login = 0; login < 2; ++login) {
    mvc().Register<GameCondition>();
    clock.frames(2);
    // Drops whatever registering has sent, so that the list holds just the answers to the four
    // messages below.
    heard->modules.clear();
    for (NotifyId id :
         {GameNotifyIds::BATTLE_FINISH, GameNotifyIds::S2C_AREAN_INFO_UPDATE, GameNotifyIds::S2C_SYNC_STAGE,
          GameNotifyIds::S2C_LEVEL_MODIFY})
      messages().Send(id);
    clock.frames(2);
    using enum TaskModulesType;
    // One notice comes for each message, in the order of sending.
    EXPECT_EQ(heard->modules, (std::vector{Battle, Arean, Quest, ACCOUNT}));
    mvc().UnRegister<GameCondition>();
  }

  auto conditions = make<GameCondition>();
  // Row 1 asks for level 5, which the player has. Row 2 has condition 0, which is met without
  // further ado, and row 3 has -1, which is never met. An id without a row counts as not met.
  EXPECT_TRUE(conditions->IsConditonMeet(1));
  EXPECT_TRUE(conditions->IsConditonMeet(2));
  EXPECT_FALSE(conditions->IsConditonMeet(3));
  EXPECT_FALSE(conditions->IsConditonMeet(99));
  // {4} is filled with p4, which is 5, and {0} with 0. A blank text and an unknown id give no
  // description rather than an empty one.
  EXPECT_EQ(*conditions->GetConditionDesc(1), "level 5, not 0");
  EXPECT_FALSE(conditions->GetConditionDesc(2));
  EXPECT_FALSE(conditions->GetConditionDesc(99));
}

}  // namespace
}  // namespace Kiv
