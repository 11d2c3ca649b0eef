// The chapter map as a player walks it.
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "features/home/HomeMainButtonController.h"
#include "features/missions/MissionPopUp.h"
#include "features/stages/for_scripts/ScriptViews.h"
#include "features/stages/QuestPanel.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/stages/shared/StageBuffPopup.h"
#include "features/stages/StageBuffDialog.h"
#include "features/stages/StageInfoPanel.h"
#include "features/teams/DeployPanel.h"
#include "features/teams/FormationPanel.h"
#include "features/teams/shared/ShowFormationArg.h"
#include "framework/assets/ResourceManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "tests/support/client/AdventureTest.h"
#include "tests/support/client/Reach.h"
#include "ui/common.h"
#include "ui/dialogs/CommTips.h"

namespace Kiv {
namespace {

using Scene::MapJump;
using Scene::SceneQuest;

struct MapTest : AdventureTest {
  /// Has won all easy stages up to this island.
  static void clear(demo::Account& account, int islands, int stars = 3) {
    for (int island = 2; island <= islands; ++island)
      for (int stage = 1; stage <= 4; ++stage)
        account.list("stageList").push_back({{"configId", 10000 + island * 100 + stage}, {"star", stars}});
  }
  static void knowsTheCave(demo::Account& account) {
    clear(account, 7);
    for (int item : {11801, 11811, 11812, 11813})
      account.list("items").push_back({{"id", std::to_string(item)}, {"configId", item}, {"amount", 1}});
    for (boost::json::value& hero : account.list("heros")) hero.at("level") = 20;
  }

  void arrive() {
    ASSERT_TRUE(reaches<SceneQuest>());
    ASSERT_TRUE(waitFor<QuestPanel>());
  }
  void jump(MapJump kind, int level, int island, int stage = 0) {
    NotifyHelper::ChangeScene(classOf<SceneQuest>(), SceneQuest::JumpPoint(kind, level, island, stage));
    wait(0.2);
    ASSERT_TRUE(reaches<SceneQuest>());
  }
  Ref<QuestPanel> map() { return view<QuestPanel>(); }
  Ref<StageInfoPanel> select(int bar) {
    tap(map()->stageBars[bar]);
    return waitFor<StageInfoPanel>();
  }
  void visit(int island) {
    tap(map()->islandItems[island - 1]->ButtonIcon);
    wait();
  }
  void expectShown(StageLevel level, int island) {
    EXPECT_EQ(map()->crtLevel, level);
    EXPECT_EQ(map()->chapterInfo()->Island, island);
    EXPECT_EQ(map()->mapPostion->chapterId, island);
    EXPECT_EQ(map()->stageBars[0]->stage(), map()->chapterInfo()->Stages[0]);
  }
};
ON_BOTH_SCREENS(MapTest);

TEST_P(MapTest, AStageIsFoughtAndTheNextOneOpens) {
  playAsVeteran();
  sail(HomePopMenuId::MENUID_QUEST);
  arrive();
  expectShown(StageLevel::EASY, 2);
  picture("map");

  tap(select(1)->BtnGo);
  EXPECT_TRUE(sees("Clear the stage before it first."));
  tap(view<StageInfoPanel>()->BtnClose);
  ASSERT_TRUE(closes<StageInfoPanel>());

  auto stage = select(0);
  EXPECT_TRUE(sees("Win within 10 rounds"));
  picture("map, a stage", 2);
  tap(stage->Monsters->child(0));
  EXPECT_TRUE(sees("Round, soft and easily offended."));
  tap(view<CommTips>()->BoxCollider);

  refuse(ProtocolIds::BATTLE_PVE_ASK);
  tap(stage->BtnGo);
  EXPECT_TRUE(sees("That is not possible."));
  mend();
  tap(stage->BtnTeam);
  tap(waitFor<FormationPanel>()->BtnGo);
  fightItOut();
  tap(view<VictoryView>()->BtnContinue);

  arrive();
  expectShown(StageLevel::EASY, 2);
  EXPECT_GT(map()->stageBars[0]->stage()->Star, 0);
  EXPECT_TRUE(map()->ImgCrt->isBelow(map()->stageBars[1]->node()));
  tap(map()->Home);
  EXPECT_TRUE(reaches<HomeScene>());
}

TEST_P(MapTest, StarChestsAreLookedIntoAndClaimed) {
  playAsVeteran();
  jump(MapJump::Island, 0, 2);
  Ref<Node> chest = waitFor<QuestPanel>()->bundleView->bundle2, above = map()->Normal->node().child("Reach");
  float end = above->toWorld(Vec3(0, Rect::of(*above).min().y, 0)).y;
  EXPECT_GE(end, chest->toWorld(Vec3(0, Rect::of(*chest).max().y, 0)).y) << "it takes taps on the chest";
  tap(chest);
  EXPECT_TRUE(sees("Collect 8 stars"));
  picture("map, a chest");
  tap(view<ShowBundlePopUp>()->BtnClose);

  visit(1);
  picture("map, chests wait");
  int64_t coins = onServer().number("coin");
  leaveUnanswered(ProtocolIds::CLAIM_STARREWARD);
  tap(map()->bundleView->bundle1);
  EXPECT_TRUE(sees("Try again", 60));
  mend();
  tapText("Try again");
  ASSERT_TRUE(until([this] { return bool(view<CommRewardShowcase>()); }));
  picture("map, a chest opens", 0.4);
  wait(1);
  view<CommRewardShowcase>()->OnCloseView();
  EXPECT_EQ(onServer().number("coin"), coins + 1000);

  int asked = timesAsked(ProtocolIds::CLAIM_STARREWARD);
  tap(map()->bundleView->bundle1);
  wait();
  EXPECT_EQ(timesAsked(ProtocolIds::CLAIM_STARREWARD), asked) << "it is empty now";
  EXPECT_EQ(map()->bundleView->LabelStarCount2->text(), "9/6");
}

TEST_P(MapTest, LocksAreExplainedAndJumpsAlwaysArriveSomewhere) {
  playAsVeteran();
  jump(MapJump::Island, 2, 5);
  EXPECT_TRUE(sees("Finish this island on hard first."));
  arrive();
  expectShown(StageLevel::EASY, 2);
  visit(3);
  EXPECT_TRUE(sees("Finish the island before this one"));
  tap(map()->Normal);
  EXPECT_TRUE(sees("Finish this island on easy first."));
  expectShown(StageLevel::EASY, 2);

  jump(MapJump::Island, 1, 5);
  arrive();
  expectShown(StageLevel::NORMAL, 1);
  jump(MapJump::Stage, 1, 1, 1);  // open, though the island that was shown last is not
  ASSERT_TRUE(waitFor<StageInfoPanel>());
  expectShown(StageLevel::NORMAL, 1);
  for (int missing : {0, 99}) {
    jump(MapJump::Island, 0, missing);
    arrive();
    expectShown(StageLevel::EASY, 1);
  }

  jump(MapJump::Deploy, 0, 2, 1);
  tap(waitFor<DeployPanel>()->BtnBack);
  arrive();
  expectShown(StageLevel::EASY, 2);
  tap(map()->Home);
  EXPECT_TRUE(reaches<HomeScene>());
}

TEST_P(MapTest, AJumpToALockedStageShowsTheWayThere) {
  playAsVeteranWho([](demo::Account& account) {
    clear(account, 2);
    account.list("stageList").push_back({{"configId", 10301}, {"star", 3}});
  });
  jump(MapJump::Stage, 0, 3, 4);
  arrive();
  wait();
  expectShown(StageLevel::EASY, 3);
  EXPECT_FALSE(view<StageInfoPanel>());
  EXPECT_TRUE(map()->ImgCrt->isBelow(map()->stageBars[1]->node()));
  EXPECT_TRUE(placeToTouch(map()->stageBars[1]->node())) << "the stage that is open, also upright";
  picture("map, on the way");
}

TEST_P(MapTest, WhoHasTooFewStarsForTheNextIslandFindsTheLastOne) {
  playAsVeteranWho([](demo::Account& account) { clear(account, 3, 1); });
  sail(HomePopMenuId::MENUID_QUEST);
  arrive();
  expectShown(StageLevel::EASY, 3);
  EXPECT_TRUE(placeToTouch(map()->stageBars[3]->node())) << "the last stage is in sight, also upright";
  for (auto [kind, island] : {std::pair(MapJump::NewestIsland, 0), {MapJump::Island, 4}}) {
    jump(kind, 0, island);
    EXPECT_TRUE(sees("Opens with 18 stars."));
    arrive();
    expectShown(StageLevel::EASY, 3);
  }
}

TEST_P(MapTest, TheMapIsNeverSeenWithoutItsIsland) {
  playAsVeteran();
  NotifyHelper::ChangeScene(classOf<SceneQuest>(), SceneQuest::JumpPoint(MapJump::Island, 0, 2));
  app->frame();
  while (!isIn<SceneQuest>()) app->frame();  // without a word to the workers: they take many frames
  ASSERT_TRUE(map());
  EXPECT_TRUE(map()->Imgs->childCount() > 0 && map()->Imgs->child(0)->active());
}

TEST_P(MapTest, TheHomesWayToTheIslandsLeadsToTheMap) {
  playAsVeteran();
  mvc()->Find<HomeMainButtonController>()->GotoQuest();
  arrive();
  expectShown(StageLevel::EASY, 2);
}

TEST_P(MapTest, OfTwoQuickChoicesTheLastIslandStays) {
  playAsVeteranWho([](demo::Account& account) { clear(account, 7); });
  jump(MapJump::NewestIsland, 0, 0);
  arrive();
  expectShown(StageLevel::EASY, 7);
  map()->OnIslandClick(4);
  app->frame();
  map()->OnIslandClick(1);
  wait();
  expectShown(StageLevel::EASY, 1);
  EXPECT_EQ(map()->stageBars.size(), 3);
  for (auto [island, isKept] : {std::pair{1, true}, {4, false}, {7, false}})
    EXPECT_EQ(bool(catalogue().loaded<Texture>(format("Background/island_{0}_1", island))), isKept) << island;

  for (int island = 2; island <= 7 && !isTall; ++island) {
    visit(island);
    picture(format("map, island {0}", island), 0);
  }
}

TEST_P(MapTest, ABossTellsItsBuffsAndHasFiveAttemptsADay) {
  playAsVeteran();
  jump(MapJump::Stage, 0, 1, 3);
  auto stage = waitFor<StageInfoPanel>();
  EXPECT_TRUE(sees("(5/5)"));
  tap(stage->BtnBuffInfo);
  picture("map, buffs");
  tap(Vec2(10, 10));
  ASSERT_TRUE(closes<StageBuffPopup>());
  tap(stage->BtnGo);
  picture("map, a boss");
  tap(view<StageBuffDialog>()->BtnObtain);
  mvc()->Find<IMVCViewManager>()->CloseView(waitFor<MissionPopUp>());

  onServer().dayFlags()["pveDayCountList"] = {{{"level", 0}, {"chapter", 1}, {"stage", 3}, {"count", 5}}};
  mvc()->Find<AccountModel>()->Sync(
      {ChunkType::CHUNK_TYPE_DAY_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, onServer().dayFlags()});
  tap(select(2)->BtnGo);
  EXPECT_TRUE(sees("No more attempts"));
  EXPECT_TRUE(sees(" min"));
  picture("map, no attempts", 2.5);

  sleepFor(86'400);
  EXPECT_TRUE(sees("(5/5)", 60)) << "they come back at midnight";
  tap(stage->BtnGo);
  tap(waitFor<StageBuffDialog>()->BtnBattle);
  EXPECT_TRUE(reaches<BattleScene>());
}

TEST_P(MapTest, AKingRoarsIntoTheCameraOfSkills) {
  playAsVeteran();
  GameConfigMgr::Instance()->FindMonsterShapeById(5010)->maxHp = 9000;  // he lives to do it
  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10103));
  ASSERT_TRUE(reaches<BattleScene>());
  auto ofSkills = [](const auto& camera) {
    return camera->node().path().find("anim_camera") != std::string::npos;
  };
  EXPECT_TRUE(playsUntil([&] { return bool(engine::all<engine::Camera>(true).find(ofSkills)); }));
  picture("battle, a roar", 0.8);
}

TEST_P(MapTest, AVictoryThatIsCountedLateShowsOnTheOpenMap) {
  playAsVeteran();
  jump(MapJump::Island, 0, 2);
  arrive();
  ASSERT_TRUE(until([this] { return map()->ImgCrt->isBelow(map()->stageBars[0]->node()); }));
  auto won = parseJson(R"([{"configId": 10201, "star": 3}])").value;
  mvc()->Find<QuestModel>()->Sync({ChunkType::CHUNK_TYPE_CHAPTER, ChunkOp::CHUNK_OPERATION_MODIFY, won});
  EXPECT_TRUE(until([this] { return map()->ImgCrt->isBelow(map()->stageBars[1]->node()); }));
}

TEST_P(MapTest, AHiddenStageTakesAKeyAndIsWonOnce) {
  playAsVeteranWho(knowsTheCave);
  jump(MapJump::Island, 0, 3);
  arrive();
  auto stage = select(4);
  picture("map, a hidden stage");
  tap(stage->BtnGo);
  fightItOut();
  tap(view<VictoryView>()->BtnContinue);
  arrive();
  expectShown(StageLevel::EASY, 3);
  EXPECT_EQ(map()->stageBars.size(), 4);

  visit(7);
  tap(select(4)->BtnGo);
  EXPECT_TRUE(sees("and so has Cinder"));
  picture("map, the other hidden stage", 0.6);
}

TEST_P(MapTest, TheTeamScreenLeadsToTheHiddenStageThatWasChosen) {
  playAsVeteranWho(knowsTheCave);
  auto tables = GameConfigMgr::Instance()->config();
  auto harder = make<ConfigQuestHidden>(*tables->QuestHiddens.first());
  harder->id = 99;
  harder->level = int(StageLevel::NORMAL);
  harder->energyPay = 7;
  tables->QuestHiddens.insert(0, harder);
  Config::LoadedTables::use(make<Config::LoadedTables>(tables));

  jump(MapJump::Island, 0, 3);
  arrive();
  auto byIsland = make<ShowFormationArg>();  // as scripts ask, who know no difficulty
  byIsland->deployType = DeployType::PVE_POS;
  byIsland->ConfigId = 3;
  byIsland->IsHiddenStage = 1;
  NotifyHelper::Send(GameNotifyIds::SHOW_FORMATION, byIsland);
  EXPECT_EQ(waitFor<FormationPanel>()->TextEnergy->text(), "7") << "the island's first";
  tap(view<FormationPanel>()->BtnReturn);
  ASSERT_TRUE(closes<FormationPanel>());

  tap(select(4)->BtnTeam);
  tap(waitFor<FormationPanel>()->BtnGo);
  ASSERT_TRUE(reaches<BattleScene>());
  EXPECT_EQ(onServer().hidden.at("battle").at("configId"), 1);
}

TEST_P(MapTest, ScriptsFindThePathAndOpenAMapOfTheirOwn) {
  playAsVeteran();
  jump(MapJump::Island, 0, 2);
  arrive();
  auto data = map()->mapPostion;
  EXPECT_TRUE(QuestPanel::HasCurvePosInfo(data->curveInfo));
  EXPECT_EQ(data->curveInfo.last().vec, data->stages.last()->postion);

  mvc()->Find<IMVCViewManager>()->ShowView<QuestAreaPanel>();
  auto area = waitFor<QuestAreaPanel>();
  auto chapters = mvc()->Find<QuestModel>()->FindChapters(StageLevel::EASY);
  area->UpdateStageBar(chapters[1]->Stages);
  EXPECT_EQ(area->Area->node().child(1)->localPosition(), QuestAreaPanel::poss[1]);

  auto layout = ResourceManager::LoadAsset<Template>("UI/Quest/IslandBar");
  ASSERT_TRUE(until([&] { return layout.done(); }));
  for (int island : {1, 7}) {
    auto bar = area->InstantiateViewComponent<IslandBar>(layout.result(), area->root());
    bar->node().setLocalPosition({0, island == 1 ? 50 : -50, 0});
    bar->SetData(chapters[island - 1]);
    bar->Refresh();
    EXPECT_EQ(bar->Lock->active(), island == 7);
    EXPECT_TRUE(sees(chapters[island - 1]->Name));
  }
  picture("map, of a script");
  bool wantsHome = false;
  area->GotoHome = {mvc(), [&] { wantsHome = true; }};
  tap(area->Home);
  EXPECT_TRUE(wantsHome);
}

}  // namespace
}  // namespace Kiv
