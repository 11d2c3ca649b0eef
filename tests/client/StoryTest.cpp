// The missions of all seven islands, played by somebody who does what they say and no more. The server
// refuses him nothing, so no mission asks for what he cannot reach yet.
#include "core/GameCondition.h"
#include "demo/server/features/clans.h"
#include "demo/server/tables.h"
#include "features/arena/ArenaModel.h"
#include "features/arena/shared/SceneArena.h"
#include "features/clans/ClanInfoPanel.h"
#include "features/creation/CreateHeroJob.h"
#include "features/creation/shared/CreateHeroShow.h"
#include "features/dungeons/shared/SceneDungeon.h"
#include "features/equipment/EquipEnhancePanel.h"
#include "features/equipment/EquipUpgradePanel.h"
#include "features/heroes/HeroListPanel.h"
#include "features/heroes/npc/NPCPanel.h"
#include "features/home/HomePopMenu.h"
#include "features/missions/MissionModel.h"
#include "features/missions/MissionSidePanel.h"
#include "features/stages/QuestPanel.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/stages/StageInfoPanel.h"
#include "features/tower/shared/ScenePagoda.h"
#include "features/wishing/shared/WishingLotteryPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "net/ProtocolIds.h"
#include "tests/support/client/ClientTest.h"
#include "tests/support/client/Reach.h"

namespace Kiv {
namespace {

// Plays the main missions in order until the last one is claimed. For each, the test first follows
// its jump point and checks the screen that opens, then sends the requests that fulfil the
// mission, waits for its completion and claims it. Looking comes before doing, since the way must
// already work when a mission begins. Means such as coins and items are written straight into the
// server's record, while building, stages and equipment go through real protocols. All replies
// pass through answer, so a refusal at any point fails the test.
struct StoryTest : ClientTest {
  WebAnswer answer(const WebRequest& request) override {
    WebAnswer reply = ClientTest::answer(request);
    // Only requests with the header "p" are game protocols and have a code in their body. Others
    // are passed on unparsed.
    if (auto protocol = header(request, "p"); !protocol.empty())
      EXPECT_EQ(parseJson(reply.body).value.at("code"), 0) << "protocol " << protocol;
    return reply;
  }

  Ref<MissionModel> missions() { return mvc()->Find<MissionModel>(); }
  DAOGameAccount& account() { return *mvc()->Find<AccountModel>()->GameAccount; }

  Ref<DAOBuild> building(int kind) {
    return account().builds.find([&](const auto& each) { return each->configId == kind; });
  }

  // Waits until the server has been asked once more than before, then runs three frames so that
  // the client can take in the answer before the next step reads the account.
  void ask(int protocol, KivForm form) {
    int before = timesAsked(protocol);
    missions()->Post(protocol, std::move(form));
    EXPECT_TRUE(until([&] { return timesAsked(protocol) > before; }));
    app->frame(3);
  }

  /// What he has earned on the way is counted by others. Here he has enough.
  void fillPockets() {
    for (const char* currency : {"coin", "wood", "stone", "iron"}) onServer().data[currency] = 50'000;
    onServer().data["curEnergy"] = 100;
    for (int item : {11101, 11103, 11104, 11503}) {
      auto& bag = onServer().list("items");
      // A stack that exists is topped up, so that the bag never holds two stacks of one item
      // through this method.
      if (auto* stack = demo::findBy(bag, "configId", item))
        (*stack)["amount"] = 99;
      else
        bag.push_back({{"id", world.newId()}, {"configId", item}, {"amount", 99}});
    }
  }

  // Where "Go" leads

  bool isOnMap(const ConfigJumpPoint& target) {
    // Goes from coarse to fine: the scene, then the island in level2, then the stage in level3. A
    // jump that is not meant for a stage is judged by the island alone, and a stage that is still
    // closed by whether the map shows the way to it.
    if (!reaches<Scene::SceneQuest>()) return false;
    bool isIsland = until([&] {
      auto map = view<QuestPanel>();
      return map && map->chapterInfo() && map->chapterInfo()->Island == target.level2;
    });
    if (!isIsland || Scene::MapJump(target.level4) != Scene::MapJump::Stage) return isIsland;
    auto quests = mvc()->Find<QuestModel>();
    if (!quests->CheckStageOpen(StageLevel(target.level1), target.level2, target.level3)) return isOnTheWay();
    auto panel = waitFor<StageInfoPanel>();
    auto stage = panel ? panel->Data().to<Ref<StageInfo>>() : nullptr;
    return stage && stage->Unlock && stage->configStage->stage == target.level3;
  }
  /// The map shows the next stage that he can win.
  bool isOnTheWay() {
    bool isSeen = until([this] {
      auto map = view<QuestPanel>();
      // The marker sits two levels below the node of its stage, and it is the stage that a finger
      // must reach.
      Node& stage = *map->ImgCrt->parent()->parent();
      return map->ImgCrt->activeInTree() && placeToTouch(stage);
    });
    return isSeen && !view<StageInfoPanel>();
  }
  /// Its menu opens, or he begins to build, or takes a lock off.
  bool isAtBuilding(int kind) {
    BUILD_STATUS before = building(kind)->status;
    return until([&] { return view<HomePopMenu>() || building(kind)->status != before; });
  }
  // Tells the kinds of jump point apart by message or scene. An unknown kind gives false, so a new
  // one fails the test until it has a line here.
  bool isThere(const ConfigJumpPoint& target) {
    if (target.uiMsg == "SHOW_QUEST") return isOnMap(target);
    if (target.scene == "SceneCreate") return waitFor<CreateHeroJob>() || waitFor<CreateHeroShow>();
    if (target.scene == "ScenePagoda") return reaches<Scene::View::ScenePagoda>();
    if (target.uiMsg == "SHOW_ARENA") return reaches<Scene::View::SceneArena>();
    if (target.uiMsg == "SHOW_DUNGEON") return reaches<Scene::View::SceneDungeon>();
    if (target.uiMsg == "SHOW_BUILDING") return isAtBuilding(target.level1);
    if (target.uiMsg == "SHOW_EQUIP")
      return target.level1 == 0 ? bool(waitFor<EquipEnhancePanel>()) : bool(waitFor<EquipUpgradePanel>());
    if (target.uiMsg == "SHOW_WISHING_LOTTERY_PANEL") return bool(waitFor<WishingLotteryPanel>());
    if (target.uiMsg == "SHOW_HEROLIST") return bool(waitFor<HeroListPanel>());
    if (target.uiMsg == "SHOW_CLANINFO") return bool(waitFor<ClanInfoPanel>());
    if (target.uiMsg == "SHOW_NPCPANEL") return bool(waitFor<NPCPanel>());
    return false;
  }
  /// The very screen on which he can do it, and not the one before.
  bool isMeant(const CfgMission& mission, const ConfigJumpPoint& target) {
    bool isStage = Scene::MapJump(target.level4) == Scene::MapJump::Stage;
    switch (int(mission.target)) {
      case 1060:
        return isStage && target.level2 == mission.tp1 && target.level3 == mission.tp2;
      case 3010:
      case 3020:
      case 3025:
        // Both sides must agree: 3010 needs level1 to be 1, the upgrade tab, while 3020 and 3025
        // need it to be something else.
        return target.uiMsg == "SHOW_EQUIP" && (target.level1 == 1) == (int(mission.target) == 3010);
      default:
        return true;
    }
  }
  // Ends at home again, so that every jump starts from the same scene. A failed ASSERT leaves only
  // this method, which is why the test's loop asks for fatal failures itself.
  void go(const CfgMission& mission) {
    auto target = GameConfigMgr::Instance()->FindJumpPoint(mission.jumpPoint);
    EXPECT_TRUE(isMeant(mission, *target)) << mission.name;
    NotifyHelper::Send(GameNotifyIds::JUMP_2_UI, target->id);
    EXPECT_TRUE(isThere(*target)) << mission.name;
    NotifyHelper::ChangeScene<HomeScene>();
    wait();
    ASSERT_TRUE(reaches<HomeScene>());
    wait();
  }

  // What missions want

  void winUpTo(int island, int stage) {
    for (const auto& [id, row] : GameConfigMgr::Instance()->config()->QuestStage) {
      // Pairs compare the island first and the stage second: up to (2, 3), all stages of island 1
      // count and stages 1 to 3 of island 2. Stages already in the server's list are skipped, so
      // repeated calls win only what is new.
      bool isBefore = std::pair(row->island, row->stage) <= std::pair(island, stage);
      if (row->level != 0 || !isBefore || demo::findBy(onServer().list("stageList"), "configId", id))
        continue;
      ask(ProtocolIds::BATTLE_PVE_ASK, {"configId", id});
      ask(ProtocolIds::BATTLE_PVE_RESULT_SUBMIT, {"configId", id, "result", 1, "stars", 2});
    }
  }
  void build(int kind, int level) {
    while (building(kind)->level < level) {
      // A round may find the work still going on. Then nothing is ordered again, and only more
      // time passes, so long constructions take several rounds.
      if (building(kind)->status != BUILD_STATUS::BUILDING)
        ask(ProtocolIds::UPGRADE_BUILDING, {"id", building(kind)->id});
      world.pass(3600);
      ask(ProtocolIds::UPDATE_BUILDING, {"id", building(kind)->id});
    }
  }
  void teachHeroes() {
    // Walks over a list of its own, as ask runs frames in which answers may change the account. At
    // 20 items a hero, the 99 from fillPockets last for four heroes.
    for (const auto& hero : List(account().heros))
      ask(ProtocolIds::ITEM_USE_EXP, {"heroId", hero->id, "ids", "[11503]", "counts", "[20]"});
  }
  void improve(int protocol, int times) {
    // Looked up once before the loop, so every round means the same piece by its id, even if its
    // configId changes.
    auto spare = account().equipments.find([](const auto& each) { return each->configId == 2011; });
    while (times-- > 0) ask(protocol, {"id", spare->id, "parentId", 2021});
  }
  void visitDungeon() {
    ask(ProtocolIds::BATTLE_DUNGEON_ASK, {"configId", 1});
    ask(ProtocolIds::BATTLE_DUNGEON_RESULT_SUBMIT, {"configId", 1, "result", 1});
  }
  void joinAClan() {
    ask(ProtocolIds::CLAN_HALL_LIST, {"page", 1, "count", 10, "name", "Mossy Hollow"});
    auto clans = demo::Clan::all(world);
    auto open = std::ranges::find_if(clans, [](auto& each) {
      return each.record.at("name") == "Mossy Hollow";
    });
    ask(ProtocolIds::CLAN_APPLYJOINCLAN, {"id", open->id()});
  }

  /// How matches go is another test's matter.
  void fight(int matches) {
    auto arena = mvc()->Find<ArenaModel>();
    arena->DetailData()->arenaChallengeCount = arena->DetailData()->arenaWinCount = matches;
    // No request brings these numbers, so the model is marked as ready by hand and the conditions
    // are told to look at the arena again.
    arena->IsDataReady = true;
    mvc()->Find<GameCondition>()->DispatchTaskUpdate(TaskModulesType::Arean);
  }

  // A target without a case gets full pockets and nothing else. Whether that was enough shows when
  // the loop waits for completion.
  void doWhatItSays(const DAOMissionInfo& mission, const CfgMission& row) {
    fillPockets();
    switch (int(row.target)) {
      case 1060:
        return winUpTo(row.tp1, row.tp2);
      case 4030:
        return build(row.tp1, row.tp4);
      case 2025:
        return teachHeroes();
      case 3020:
        return improve(ProtocolIds::EQUIP_ENHANCE, row.tp4);
      case 3010:
        return improve(ProtocolIds::EQUIP_UPGRADE, row.tp4);
      case 1050:
        for (int i = 0; i < row.tp4; ++i) visitDungeon();
        return;
      case 12020:
        return joinAClan();
      case 1090:
        // Written on the server's side only, so the client has to hear of it in the time that
        // follows.
        onServer().hidden["tower"].as_object()["maxLevel"] = row.tp4;
        return sleepFor(60);
      case 20037:
      case 20038:
        return fight(row.tp4);
    }
  }
};

TEST_F(StoryTest, EveryMissionCanBeDoneWhenItBegins) {
  launch();
  ASSERT_TRUE(playToHome());
  wait();
  Set<int> seen;
  for (;;) {
    auto mission = missions()->GetOngoingMainMission();
    // The last mission is still returned after it has been claimed, and that ends the loop.
    if (mission->claimed) break;
    auto row = mission->MainConfig();
    SCOPED_TRACE(row->name);
    go(*row);
    // The first visit was made while the stage could still be closed. With tp2 at 4, stages up to
    // 3 are won now and the second visit must open stage 4 itself.
    if (int(row->target) == 1060 && row->tp2 > 1) {
      winUpTo(row->tp1, row->tp2 - 1);
      go(*row);
    }
    for (const auto& side : missions()->GetMajorMissions())
      if (seen.add(side->configId)) go(*side->MainConfig());
    // Earlier steps may have fulfilled it already, as progress is not tied to the current mission.
    if (!mission->complete) doWhatItSays(*mission, *row);
    ASSERT_TRUE(until([&] { return mission->complete; }, 60));
    missions()->RequestClaim(mission, {});
    ASSERT_TRUE(until([&] { return mission->claimed; }));
    // With npcHeartMax at 3, the row whose npcHeart is 2 gives the last heart, and the companion
    // can then be asked to join.
    bool isLastHeart = row->npcHeartMax > 0 && row->npcHeart + 1 == row->npcHeartMax;
    if (isLastHeart) ask(ProtocolIds::REQUEST_OBTAIN_NPC, {"npcId", row->npcID});
    if (HasFatalFailure()) return;
  }
  EXPECT_EQ(account().npcs.size(), 4);
  EXPECT_TRUE(demo::findBy(onServer().list("stageList"), "configId", 10704))
      << "the last boss of the last island";

  // With the story over, the side panel must name the first of the missions that remain.
  auto next = missions()->GetMajorMissions();
  ASSERT_FALSE(next.empty());
  EXPECT_EQ(waitFor<MissionSidePanel>()->TxtTittle->text(), next.first()->MainConfig()->name);
}

}  // namespace
}  // namespace Kiv
