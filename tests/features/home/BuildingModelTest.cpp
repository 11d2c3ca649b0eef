/*
 * Checks how the building model keeps a player's base in step with the server, first with
 * hand-written chunks and a few table rows, then against a demo server inside the test program. A
 * test fills the account record, drives the model by chunk or notification, runs a frame, and
 * compares the record and the counted notifications with what it expects. The server tests reuse
 * the same models but load larger tables and log in over a connection. There the records are read
 * only after the connection has fallen idle again.
 */
#include "features/home/BuildingModel.h"

#include "config/GameConfigMgr.h"
#include "demo/server/server.h"
#include "demo/server/world.h"
#include "engine/data.h"
#include "features/stages/QuestModel.h"
#include "framework/Languages.h"
#include "framework/ServerClock.h"
#include "tests/support/net/NetTest.h"

#include <boost/json.hpp>
#include <filesystem>
#include <fstream>

namespace Kiv {
namespace {

namespace Ids = GameNotifyIds;
using enum BUILD_STATUS;

// Row 1 serves as the castle. The second level of row 7 has a castle, account, stage and resource
// requirement, so that they can be met one after another. Row 20 sets isOpen to 1 and is refused
// even to a rich player.
constexpr auto smallTables = R"({
  "Builds": [
    {"id": 1, "type": 1, "positionType": 1, "levels": [{"resourceBuildLimit": 1}, {"resourceBuildLimit": 3, "charLvlReq": 4}]},
    {"id": 7, "type": 2, "positionType": 2, "levels": [{}, {"castleLvlReq": 2, "charLvlReq": 3, "stageReq": 5, "gold": 10, "stone": 20, "iron": 30, "wood": 40}]},
    {"id": 20, "type": 1, "isOpen": 1, "levels": [{}, {}]}],
  "QuestStage": {"5": {"id": 5, "island": 2, "level": 0, "stage": 3}}
})";

struct BuildingModelTest : NetTest {
  BuildingModelTest() {
    GameConfigMgr::Instance()->Load(smallTables);
    for (NotifyId id :
         {Ids::S2C_SYNC_BUILD, Ids::S2C_SYNC_BUILD_ADD, Ids::S2C_SYNC_BUILD_UPDATE,
          Ids::S2C_SYNC_BUILD_DELETE, Ids::REFRESH_REDDOT, Ids::REDDOT_HEROSLOTS,
          Ids::NEWBIE_GUIDE_SPECIAL_COMPLETE, Ids::S2C_COLLECT_RESOURCE, Ids::NETWORK_CONNECTED})
      count(id);
    // The account model gets a frame of its own, so it is in place when the two models that work
    // on its record start.
    mvc().Register<AccountModel>();
    clock.frame();
    mvc().Register<QuestModel>().Register<BuildingModel>();
    clock.frame();
    model = mvc().Find<BuildingModel>();
  }
  ~BuildingModelTest() override { http()->Disconnect(); }

  // Replaces the whole record, so a test may log in repeatedly and nothing of the earlier account
  // is carried over.
  void logIn(const std::string& account) {
    mvc().Find<AccountModel>()->GameAccount = read<Ref<DAOGameAccount>>(account);
    mvc().Find<QuestModel>()->LoginReset(nullptr);
    model->LoginReset(nullptr);
  }
  DAOGameAccount& account() { return *mvc().Find<AccountModel>()->GameAccount; }
  // Applies one chunk as if the server had sent it. The frame lets its notifications arrive, so
  // counts can be read straight afterwards.
  void sync(ChunkOp op, const std::string& build) {
    model->Sync({ChunkType::CHUNK_TYPE_BUILD, op, parseJson(build).value});
    clock.frame();
  }
  // Counts run from the construction of the fixture and are not reset, so later checks need the
  // running sum or a value noted before.
  int told(NotifyId id) { return (*heard)[id]; }

  Ref<BuildingModel> model;
};

TEST_F(BuildingModelTest, ChunksChangeOnlyWhatTheyName) {
  logIn(
      R"({"builds": [{"id": 1, "configId": 1, "level": 1}, {"id": 70, "configId": 7, "level": 1, "status": 2}]})");
  EXPECT_EQ(model->CurrentBuiding->id, 70);
  EXPECT_TRUE(model->ResourceLock);
  auto mine = account().builds[1];

  sync(ChunkOp::CHUNK_OPERATION_MODIFY, R"({"id": 70, "configId": 7, "level": 2, "status": 0, "timeAt": 5})");
  EXPECT_EQ(account().builds[1], mine) << "the record stays the same object";
  EXPECT_EQ(mine->level, 2);
  EXPECT_FALSE(model->Buiding);
  EXPECT_EQ(told(Ids::NEWBIE_GUIDE_SPECIAL_COMPLETE), 1);
  EXPECT_EQ(told(Ids::S2C_SYNC_BUILD_UPDATE), 1);

  sync(ChunkOp::CHUNK_OPERATION_ADD, R"({"id": 71, "configId": 7, "level": 0, "status": 4})");
  EXPECT_EQ(model->FindBuilsByConfigId(7).size(), 2);
  // Id 99 is unknown, so both chunks end in a complaint, yet they count among the six chunks
  // below.
  sync(ChunkOp::CHUNK_OPERATION_MODIFY, R"({"id": 99, "configId": 7})");
  sync(ChunkOp::CHUNK_OPERATION_DELETE, R"({"id": 99, "configId": 7})");
  EXPECT_EQ(complaints("building 99"), 2);
  sync(ChunkOp::CHUNK_OPERATION_ALL, R"({"id": 70, "level": 9})");
  EXPECT_EQ(mine->level, 2);
  sync(ChunkOp::CHUNK_OPERATION_DELETE, R"({"id": 70, "configId": 7})");
  EXPECT_EQ(model->FindBuildByConfigId(7)->id, 71);
  EXPECT_EQ(told(Ids::S2C_SYNC_BUILD), 6) << "after every chunk";

  sync(ChunkOp::CHUNK_OPERATION_DELETE, R"({"id": 1, "configId": 1})");
  EXPECT_FALSE(model->BuildCastle || model->ResourceLock || model->CastleRow()) << "a base without a castle";
}

TEST_F(BuildingModelTest, TellsTheFirstThingThatIsMissing) {
  struct Case {
    const char* account;
    int kind;
    const char* refusal;
    std::vector<std::pair<Currency, int>> lacks;
  };
  // From the second case on, each account clears the hurdle that stopped the one before: castle,
  // account level, stage, then resources. In the fifth, 9 of 10 coins leave 1, 5 of 20 stone leave
  // 15 and no wood leaves 40, while iron is not listed because 30 of 30 is enough.
  const Case cases[] = {
      {R"({"level": 9, "coin": 99, "stone": 99, "iron": 99, "wood": 99, "builds": [{"id": 1, "configId": 1, "level": 9}]})",
       20,
       "TEXT_BUILDING_TIPS",
       {}},
      {R"({"level": 2, "builds": [{"id": 1, "configId": 1, "level": 1}]})", 7, "castle 2", {}},
      {R"({"level": 2, "builds": [{"id": 1, "configId": 1, "level": 2}]})", 7, "account 3", {}},
      {R"({"level": 3, "builds": [{"id": 1, "configId": 1, "level": 2}]})", 7, "The Hills 3", {}},
      {R"({"level": 3, "coin": 9, "iron": 30, "stone": 5, "builds": [{"id": 1, "configId": 1, "level": 2}],
           "stageList": [{"configId": 5, "star": 1}]})",
       7,
       "",
       {{Currency::COIN, 1}, {Currency::STONE, 15}, {Currency::WOOD, 40}}},
      {R"({"level": 3, "coin": 10, "stone": 20, "iron": 30, "wood": 40, "builds": [{"id": 1, "configId": 1, "level": 2}],
           "stageList": [{"configId": 5, "star": 1}]})",
       7,
       "",
       {}}};
  LanguageMgr::Instance()->SetupLanguage(
      SystemLanguage::English,
      {{"TEXT_BUIDING_UNLOCK_NEEDCASTLE", "castle {0}"},
       {"TEXT_BUIDING_UNLOCK_NEEDACCOUNT", "account {0}"},
       {"TEXT_BUILDINGUPGRADE_QUEST_0", "{0} {1}"},
       {"TEXT_QUEST_ISLAND_NAME_2", "The Hills"}});
  for (const Case& each : cases) {
    logIn(each.account);
    auto kind = GameConfigMgr::Instance()->FindBuild(each.kind);
    BuildingNeeds needs = model->FindNeeds(kind, kind->levels[1]);
    EXPECT_EQ(needs.refusal, each.refusal);
    std::vector<std::pair<Currency, int>> lacks;
    for (auto& lack : needs.resources) lacks.emplace_back(lack->resource, lack->num);
    EXPECT_EQ(lacks, each.lacks) << each.account;
  }
}

TEST_F(BuildingModelTest, AsksForWhatAStageOpensHoweverRecordsAreNumbered) {
  // The ids cross over: the castle is record 70, and record 1 is of kind 7. Taking a record id for
  // a config id would find the wrong building. Castle and account level suffice already, so stage
  // 5 is the last thing to wait for.
  logIn(
      R"({"level": 3, "builds": [{"id": 70, "configId": 1, "level": 2}, {"id": 1, "configId": 7, "level": 2, "status": 1}]})");
  EXPECT_TRUE(http()->IsIdle());
  mvc().Find<QuestModel>()->Sync(
      {ChunkType::CHUNK_TYPE_CHAPTER, ChunkOp::CHUNK_OPERATION_ADD,
       parseJson(R"([{"configId": 5, "star": 1}])").value});
  EXPECT_FALSE(http()->IsIdle());
}

TEST_F(BuildingModelTest, ProducesByTheServersClock) {
  constexpr int64_t now = 1'800'000'000'000, day = 86'400'000;
  SyncServerTime(now);
  ConfigBuildLevel row;
  row.produceResource = 120;
  row.resourceCapacity = 5000;
  // 120 an hour for 90 seconds is 120 * 90 / 3600 = 3. Forty days would make 115,200, so the
  // capacity cuts it off, and a start in the future counts as no time.
  EXPECT_EQ(BuildingRules::Produced(row, BuildingRules::SecondsSince(now - 90'000)), 3);
  EXPECT_EQ(BuildingRules::Produced(row, BuildingRules::SecondsSince(now - 40 * day)), 5000);
  EXPECT_EQ(BuildingRules::Produced(row, BuildingRules::SecondsSince(now + day)), 0);
  clock.sleep(3600);
  EXPECT_EQ(BuildingRules::Produced(row, BuildingRules::SecondsSince(now)), 120)
      << "also while the device sleeps";

  // The hour slept above moved the server time on. Without setting it again the next result would
  // be 3600 too small.
  SyncServerTime(now);
  EXPECT_EQ(BuildingRules::SecondsUntil(now + 30 * day), 30 * 86'400)
      << "more milliseconds than 32 bits hold";
  EXPECT_EQ(BuildingRules::SecondsUntil(now - 5), 0);
  // The first argument is the time left, so 25 of 100 means three quarters done. A total of 0
  // counts as finished instead of being divided by.
  EXPECT_EQ(BuildingRules::Progress(25, 100), 0.75f);
  EXPECT_EQ(BuildingRules::Progress(25, 0), 1);
  EXPECT_EQ(BuildingRules::GemPrice(3601, 60), 61);
  EXPECT_EQ(BuildingRules::GemPrice(60, 60), 1);
  // Milliseconds left against seconds per item: 3601 seconds need a second item of 3600.
  EXPECT_EQ(BuildingRules::ItemsNeeded(3'601'000, 3600), 2);
}

/// The same model against the demo server: a player's afternoon.
struct HomeServerTest : BuildingModelTest {
  std::filesystem::path saved =
      std::filesystem::temp_directory_path() / ("players-" + std::to_string(getpid()));
  std::unique_ptr<demo::Server> server =
      std::make_unique<demo::Server>(demo::Server::Options{.dataFile = saved});

  // The base has loaded the small tables, and these replace them before the first login.
  HomeServerTest() {
    std::ifstream file(
        std::filesystem::read_symlink("/proc/self/exe").parent_path() / "demo/tables/gameconfig.json");
    GameConfigMgr::Instance()->Load({std::istreambuf_iterator<char>(file), {}});
    comeIn();
  }
  ~HomeServerTest() override {
    http()->Disconnect();
    server.reset();
    std::filesystem::remove(saved);
  }
  // Also used after a restart of the server, so it waits for a connection beyond those already
  // counted. A failed ASSERT leaves only this function, not the test that called it.
  void comeIn() {
    int before = told(Ids::NETWORK_CONNECTED);
    http()->Connect("127.0.0.1", server->port(), false);
    ASSERT_TRUE(waitFor([&] { return told(Ids::NETWORK_CONNECTED) > before; }));
    struct Done : Object {
      bool done = false;
    };
    auto done = make<Done>();
    mvc().Find<AccountModel>()->RequestLogin(
        {done, [done = done.raw()] { done->done = true; }}, AuthType::Facebook, "home");
    ASSERT_TRUE(waitFor([&] { return done->done && http()->IsIdle(); }));
    mvc().Find<QuestModel>()->LoginReset(nullptr);
    model->LoginReset(nullptr);
    waitFor([&] { return http()->IsIdle(); });
  }
  // Sends an order and returns once it has been answered. The first frame delivers the
  // notification; without it the connection would still be idle and the wait would end at once.
  // The last frame delivers what the answer set off.
  template <class... Params>
  void ask(NotifyId id, Params... params) {
    model->notifier->SendNotify(id, params...);
    clock.frame();
    waitFor([&] { return http()->IsIdle(); });
    clock.frame();
  }
  void pass(int64_t seconds) {
    server->visit([&](demo::World& world) { world.pass(seconds); });
  }
  Ref<DAOBuild> build(BUILD_CATEGORY kind) { return model->FindBuildByConfigId(int(kind)); }
};

TEST_F(HomeServerTest, CollectsUpgradesAndFinishes) {
  auto goldMine = build(BUILD_CATEGORY::GOLDMINE);
  int coins = account().coin;
  ask(Ids::C2S_COLLECT_RESOURCE, goldMine->id);
  EXPECT_EQ(account().coin, coins + 360) << "three hours of 120";
  EXPECT_EQ(heard->last["S2C_collect_resource"]->As<int>(1), 360);

  ask(Ids::C2S_UPGRADE_BUILDING, goldMine->id);
  EXPECT_EQ(goldMine->status, BUILDING);
  EXPECT_EQ(account().coin, coins + 360 - 400);
  ask(Ids::C2S_UPGRADE_BUILDING, build(BUILD_CATEGORY::CASTLE)->id);
  EXPECT_EQ(build(BUILD_CATEGORY::CASTLE)->status, NORMAL) << "one thing at a time";
  ask(Ids::C2S_UPDATE_BUILDING, goldMine->id);
  EXPECT_EQ(goldMine->status, BUILDING) << "it is not time yet";

  http()->Disconnect();
  server.reset();  // a restart of everything
  server = std::make_unique<demo::Server>(demo::Server::Options{.dataFile = saved});
  comeIn();
  // The new login reads new records, so the reference from before it is out of date.
  goldMine = build(BUILD_CATEGORY::GOLDMINE);
  ASSERT_EQ(goldMine->status, BUILDING);
  pass(61);
  ask(Ids::C2S_UPDATE_BUILDING, goldMine->id);
  EXPECT_EQ(goldMine->status, NORMAL);
  EXPECT_EQ(goldMine->level, 2);
}

TEST_F(HomeServerTest, WhatALostAnswerSaidIsSaidAgain) {
  auto goldMine = build(BUILD_CATEGORY::GOLDMINE);
  ask(Ids::C2S_UPGRADE_BUILDING, goldMine->id);
  int coins = account().coin;
  // Sets the client back to the state before the upgrade, as if the answer had been lost. The
  // server must answer the repeated order with its present state and not take another 400.
  goldMine->status = NORMAL;
  account().coin += 400;
  ask(Ids::C2S_UPGRADE_BUILDING, goldMine->id);
  EXPECT_EQ(goldMine->status, BUILDING);
  EXPECT_EQ(account().coin, coins) << "paid once";

  pass(61);
  ask(Ids::C2S_UPDATE_BUILDING, goldMine->id);
  // The same for finishing: the repeated order must not add a third level.
  goldMine->status = BUILDING;
  ask(Ids::C2S_UPDATE_BUILDING, goldMine->id);
  EXPECT_EQ(goldMine->status, NORMAL);
  EXPECT_EQ(goldMine->level, 2);
}

TEST_F(HomeServerTest, SpeedsUpUnlocksAndBuilds) {
  auto castle = build(BUILD_CATEGORY::CASTLE), grill = build(BUILD_CATEGORY::ROTISSERIE);
  ask(Ids::C2S_BUILD_BUILDING, int(BUILD_CATEGORY::JEWEL), 9);
  // No time has passed, so this building leaves the one construction place free for the grill.
  EXPECT_EQ(build(BUILD_CATEGORY::JEWEL)->status, NORMAL);

  ask(Ids::C2S_BUILD_BUILDING, int(BUILD_CATEGORY::ROTISSERIE), grill->pos);
  ASSERT_EQ(grill->status, BUILDING);
  ask(Ids::C2S_SPEED_COMPLETE, grill->id, 1, 11401);
  EXPECT_EQ(grill->status, NORMAL) << "an hourglass is worth more than that";
  EXPECT_EQ(grill->level, 1);

  EXPECT_EQ(build(BUILD_CATEGORY::ARENA)->status, LOCK);
  int gems = account().gem;
  ask(Ids::C2S_UPGRADE_BUILDING, castle->id);
  ask(Ids::C2S_SPEED_COMPLETE, castle->id, 2, 0);
  EXPECT_EQ(castle->level, 2);
  EXPECT_EQ(account().gem, gems - 1);
  EXPECT_EQ(build(BUILD_CATEGORY::ARENA)->status, LOCK_ACTIVE) << "the castle opens it";
}

TEST_F(HomeServerTest, WorkersBringThreeResources) {
  auto mine = build(BUILD_CATEGORY::IRON);
  EXPECT_EQ(model->IdleWorkers(), 1);
  int wood = account().wood, iron = account().iron;
  // The three counts replace the old assignment, and what was produced under it is paid out first.
  ask(Ids::SAVE_WORKER_NUM, mine->id, 0, 0, 4);
  EXPECT_EQ(account().iron, iron + 60) << "what the old ones have dug";
  EXPECT_EQ(model->IdleWorkers(), 0);
  pass(2 * 3600);
  ask(Ids::C2S_COLLECT_RESOURCE, mine->id);
  // The wood was noted before the reassignment, so both parts count: 3 * 40 from before and two
  // hours of four workers, 120 + 320 = 440.
  EXPECT_EQ(account().wood, wood + 3 * 40 + 2 * 4 * 40);
  // Twelve are asked for and four exist, so the old assignment stays, as the wood below shows.
  ask(Ids::SAVE_WORKER_NUM, mine->id, 4, 4, 4);
  EXPECT_EQ(model->IdleWorkers(), 0) << "there are not that many";

  wood = account().wood;
  // The first round yields 0 and the second 160. Collecting early must keep the half hour already
  // worked, or the second round would yield 0 too.
  for (int half : {1, 2}) {
    pass(1800);
    ask(Ids::C2S_COLLECT_RESOURCE, mine->id);
    EXPECT_EQ(account().wood, wood + (half - 1) * 4 * 40) << "an hour that has begun goes on";
  }
}

}  // namespace
}  // namespace Kiv
