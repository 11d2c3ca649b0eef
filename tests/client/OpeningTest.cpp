// A new player's first quarter of an hour, played by tapping only where the guide points.
#include "assets/SoundManager.h"
#include "battle/BattleScene.h"
#include "battle/hud/BattlePanel.h"
#include "battle/hud/BattlePopups.h"
#include "battle/hud/BattleUIController.h"
#include "battle/results/DefeatViews.h"
#include "config/GameConfigMgr.h"
#include "demo/server/features/equipment.h"
#include "demo/server/features/heroes.h"
#include "demo/server/features/training.h"
#include "demo/server/tables.h"
#include "engine/media.h"
#include "features/creation/CreateHeroJob.h"
#include "features/guide/battle/BattleBubbleTalkController.h"
#include "features/guide/drama/DramaController.h"
#include "features/guide/panels/ControlPanels.h"
#include "features/guide/panels/GuideHand.h"
#include "features/guide/panels/ModelPanels.h"
#include "features/guide/steps/TargetSteps.h"
#include "features/guide/weak/WeakScripts.h"
#include "features/heroes/shared/HeroSkillShowPanel.h"
#include "features/home/BuildingModel.h"
#include "features/home/HomeBuildState.h"
#include "features/home/HomePopMenu.h"
#include "features/missions/MissionModel.h"
#include "features/missions/MissionSidePanel.h"
#include "features/stages/QuestPanel.h"
#include "features/stages/shared/VictoryView.h"
#include "features/teams/FormationPanel.h"
#include "features/unlocks/FunctionUnlockTips.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/ServerClock.h"
#include "net/ProtocolIds.h"
#include "tests/support/client/NewcomerTest.h"
#include "tests/support/client/Reach.h"
#include "ui/dialogs/Ask.h"
#include "ui/dialogs/CommonConfirmDialog.h"

namespace Kiv {
namespace {

constexpr int rotisserie = 8;

struct OpeningTest : NewcomerTest {
  bool serverKnows(int lesson) {
    return std::ranges::count(onServer().list("newbieGuideMainLine"), lesson) == 1;
  }
  bool followToLesson(int lesson) {
    return followUntil([&] { return place().lesson == lesson; });
  }

  void wins(int stage) { onServer().list("stageList").push_back({{"configId", stage}, {"star", 1}}); }
  /// He comes home, and listens to the end of this lesson.
  bool comesHomeTo(int lesson) {
    lastLesson = lesson;
    launch();
    return followToTheEnd();
  }
  demo::json::object& castleOnServer() {
    auto isCastle = [](auto& each) { return each.at("configId") == int(BUILD_CATEGORY::CASTLE); };
    return std::ranges::find_if(onServer().list("builds"), isCastle)->as_object();
  }
  /// He has beaten Grumble while his castle is enlarged, which takes some more seconds.
  void comesFromTheHill(int secondsOfBuilding) {
    launch();
    ASSERT_TRUE(followToTheEnd());
    wins(10103);
    castleOnServer()["status"] = int(BUILD_STATUS::BUILDING);
    castleOnServer()["timeAt"] = ServerTimeMills() + secondsOfBuilding * 1000;
    launch();
    ASSERT_TRUE(followUntil([&] { return isIn<HomeScene>(); }));
  }
  /// With a friend, whom the server has found for him.
  void goesToTheHill() {
    constexpr int hill = 23;  // a jump point
    demo::enlist(onServer(), world, {.name = "Mirin", .category = 1, .job = 1, .gender = 2}, 1);
    launch();
    ASSERT_TRUE(followToTheEnd());
    wait(1);
    NotifyHelper::Send(GameNotifyIds::JUMP_2_UI, hill);
    ASSERT_TRUE(followToLesson(126));
  }
};

struct OpeningScreens : OpeningTest, testing::WithParamInterface<bool> {
  OpeningScreens() {
    isDrawn = true;
    isTall = GetParam();
  }
  /// The lower left one and the upper right one, in pixels.
  static std::pair<Vec2, Vec2> cornersOnScreen(Node& widget) {
    const Rect& rect = Rect::of(widget);
    auto onScreen = [&](Vec2 corner) { return Canvas::toScreen(widget.toWorld(Vec3(corner, 0)), rect); };
    return {onScreen(rect.min()), onScreen(rect.max())};
  }
};
ON_BOTH_SCREENS(OpeningScreens);

struct OpeningPictures : OpeningScreens {
  void beforeActing(const std::string& what) override {
    std::string scene = what.starts_with("line") ? what.substr(0, what.size() - 1) : what;  // one for a talk
    if (!what.empty() && taken.add(scene)) picture(format("opening {0:D2} {1}", taken.size(), what), 0.2);
  }
  Set<std::string> taken;
};
ON_BOTH_SCREENS(OpeningPictures);

TEST_P(OpeningPictures, TheGuideLeadsThroughAllOfIt) {
  launch();
  ASSERT_TRUE(followToTheEnd()) << runner()->GetNewbieInfo();
  picture("opening end");
  expectFreeScreen();
  ASSERT_NO_FATAL_FAILURE(goesToTheHill());
  ASSERT_TRUE(followUntil([this] { return place() == Place{}; })) << runner()->GetNewbieInfo();
  wait();
  expectFreeScreen();
  for (auto [stage, lesson] : {std::pair(10103, 123), {10201, 131}, {10202, 130}, {10203, 125}}) {
    wins(stage);
    ASSERT_TRUE(comesHomeTo(lesson)) << runner()->GetNewbieInfo();
  }
  wait();
  expectFreeScreen();

  for (const demo::json::value& lesson : demo::table("NewbieGuideMainLine").as_array())
    EXPECT_TRUE(serverKnows(int(lesson.at("id").as_int64()))) << lesson.at("id");
  for (int deed : {ProtocolIds::HERO_CREATE, ProtocolIds::HERO_SKILL_CHANGE}) EXPECT_EQ(timesAsked(deed), 1);
  EXPECT_GT(mvc()->Find<BuildingModel>()->FindBuildByConfigId(rotisserie)->level, 0);
}

TEST_P(OpeningScreens, ATapOnAQuestionThatIsStillWrittenShowsItsAnswersAndGivesNone) {
  launch();
  ASSERT_TRUE(followTo({101, 1}));
  Ref<CommDrama> talk;
  ASSERT_TRUE(until([&] { return (talk = view<CommDrama>()) && talk->state == DramaState::Playing; }));
  auto question = talk->currentRecord;
  Rect& answers = Rect::of(*talk->Options);
  Vec2 lower =
      Canvas::toScreen(answers.node().toWorld(Vec3(answers.center().x, answers.min().y + 20, 0)), answers);
  for (const char* taps : {"one tap", "a double tap", "an impatient finger"}) {
    app->tap(lower);
    app->frame(7);
    EXPECT_EQ(talk->state, DramaState::Selecting) << taps;
    EXPECT_EQ(talk->currentRecord, question) << taps;
  }
  picture("opening, a question", 0.5);
  tap(lower);
  EXPECT_TRUE(until([&] { return talk->currentRecord->id == question->options.last()->next; }));
}

TEST_P(OpeningScreens, PipPointsAtTheNextStageWhenItIsThere) {
  launch();
  ASSERT_TRUE(followTo({105, 4}));
  auto step = runner()->curentScript.as<NewbieGuidePanelScriptPoint>();
  ASSERT_TRUE(until([&] { return step->IsActive(); }));
  auto stage = view<QuestPanel>()->stageBars[1];
  EXPECT_EQ(&stage->node(), step->panel->target().get());
  picture("opening, the next stage", 0);
  for (Node* part : {&stage->ObjState->node(), &stage->StageIndex->node()})
    EXPECT_NEAR(part->localScale().x, 1, 0.1f) << part->name;
}

TEST_P(OpeningScreens, WhatIsStillComingInWhenPipSpeaksOfItIsAsLargeAsItWillBe) {
  launch();
  ASSERT_TRUE(followTo({127, 1}));
  auto step = runner()->curentScript.as<NewbieGuidePanelScriptPoint>();
  ASSERT_TRUE(until([&] { return step->IsActive(); }));
  picture("opening, the missions");
  auto [low, high] = cornersOnScreen(*step->panel->target());
  auto [lowOfPlace, highOfPlace] = cornersOnScreen(view<MissionSidePanel>()->node());
  EXPECT_LT(glm::distance(low, lowOfPlace), 1);
  EXPECT_LT(glm::distance(high, highOfPlace), 1);
}

TEST_P(OpeningScreens, PipSaysAWordWhileNobodyCanDoAnythingButWait) {
  launch();
  ASSERT_TRUE(followToTheEnd());
  wins(10103);
  launch();
  ASSERT_TRUE(followTo({121, 3}));
  EXPECT_TRUE(sees("The scaffolding is up!"));
  picture("opening, the builders");
  tap(Vec2(300, 300));
  wait(0.5);
  EXPECT_TRUE(sees("The scaffolding is up!", 0.1));
  ASSERT_TRUE(followTo({122, 1}));
  EXPECT_FALSE(sees("The scaffolding is up!", 0.1));
}

TEST_P(OpeningScreens, PipCoversNoFighterWhileHeShowsHowToStrike) {
  launch();
  ASSERT_TRUE(followTo({102, 3}));
  ASSERT_TRUE(until([this] { return runner()->curentScript->IsActive(); }));
  wait();
  auto [low, high] = cornersOnScreen(*view<UI::NewbieGuideHeroClickPanel>()->InfoContainer);
  ASSERT_EQ(glm::clamp(low, Vec2(0), Vec2(mainCamera()->pixelSize())), low) << "it is on the screen";
  auto battle = mvc()->Find<Battle3::BattleModel>();
  for (const auto& side : {battle->hostAvatars(), battle->rivalAvatars()})
    for (const Ref<Battle3::AvatarInfo>& fighter : side) {
      auto body = fighter->avatarView.lock();
      for (Vec3 part : {body->GetBoneTransform(EffectLocation::Head)->position(), body->middle()}) {
        Vec2 seen(mainCamera()->toScreen(part));
        EXPECT_NE(glm::clamp(seen, low, high), seen) << body->node().path();
      }
    }
}

TEST_P(OpeningScreens, PipCoversNoHeroOfTheTeamOfWhichHeSpeaks) {
  launch();
  ASSERT_TRUE(followToTheEnd());
  ASSERT_NO_FATAL_FAILURE(goesToTheHill());
  auto expectHeroesToShow = [this](const Ref<Node>& tip) {
    wait();
    auto heroes = mvc()->FindAll([](IMVCComponent& each) {
      auto card = dynamic_cast<FormationHeroItem*>(&each);
      return card && card->shown() && card->node().activeInTree();
    });
    EXPECT_GE(heroes.size(), 3) << "one in the team, two in the list";
    for (const Ref<Node>& part : {tip, tip->child("Mentor")}) {
      auto [low, high] = cornersOnScreen(*part);
      for (const auto& hero : heroes) {
        auto [heroLow, heroHigh] = cornersOnScreen(hero.as<FormationHeroItem>()->node());
        bool isApart = low.x > heroHigh.x || high.x < heroLow.x || low.y > heroHigh.y || high.y < heroLow.y;
        EXPECT_TRUE(isApart) << place().step << " " << part->path();
      }
    }
  };

  ASSERT_TRUE(followTo({126, 4}));
  ASSERT_TRUE(until([] { return !all<GuideDragHand>().empty(); }));
  expectHeroesToShow(all<GuideDragHand>().first()->node().child("Tip"));
  ASSERT_TRUE(followTo({126, 6}));
  auto words = runner()->curentScript.as<NewbieGuidePanelScriptPoint>();
  ASSERT_TRUE(until([&] { return words->IsActive(); }));
  expectHeroesToShow(words->panel->InfoContainer.get());
}

TEST_P(OpeningScreens, TheHeroSpeaksOverHisHeadWhenHeUsesHisSkill) {
  launch();
  ASSERT_TRUE(followToLesson(106));
  auto talk = mvc()->Find<BattleBubbleTalkController>();
  EXPECT_TRUE(talk->history.empty()) << "plain blows have no words";
  ASSERT_TRUE(followUntil([&] { return !talk->bubbles.empty(); }, 30));
  picture("speech bubble", 0.3);

  auto bubble = talk->bubbles.values().first();
  EXPECT_TRUE((List<std::string>{"Stand your ground!", "Mind the edge!"}.contains(bubble->Text->text())));
  EXPECT_TRUE(sees(talk->history.last().talk, 0.1));
  Rect& box = bubble->ImgBubble->rect();
  for (Vec2 corner : {box.min(), box.max()}) {
    Vec2 seen = Canvas::toScreen(box.node().toWorld(Vec3(corner, 0)), box);
    EXPECT_EQ(glm::clamp(seen, Vec2(0), Vec2(mainCamera()->pixelSize())), seen) << "it is on the screen";
  }
  auto hero = mvc()->Find<Battle3::BattleModel>()->FindAvatarView(bubble->avatarId);
  Vec2 head(mainCamera()->toScreen(hero->GetBoneTransform(EffectLocation::Head)->position()));
  Vec2 middle = Canvas::toScreen(box.node().position(), box);
  Rect& tail = bubble->ImgAnchor->rect();
  EXPECT_TRUE(bubble->ImgAnchor->running());
  EXPECT_GT(glm::dot(Canvas::toScreen(tail.node().position(), tail) - middle, head - middle), 0)
      << "the tail points at who speaks";
  auto shown = bubble->node().component<Group>();
  EXPECT_EQ(shown->alpha(), 1);
  auto shot = Node::create("Shot")->add<Camera>();
  shot->order = mainCamera()->order + 1;
  app->frame(2);
  EXPECT_EQ(shown->alpha(), 0) << "no line hangs before the picture of another camera";
  destroy(&shot->node());
  EXPECT_TRUE(until([&] { return !bubble && talk->bubbles.empty(); }, 4));
}

TEST_F(OpeningTest, WhoseSecondVictoryIsCountedLateFindsHisWayHomeOnTheOpenMap) {
  launch();
  ASSERT_TRUE(followUntil([this] { return bool(view<QuestPanel>()); }));
  auto map = view<QuestPanel>();
  EXPECT_FALSE(map->Home->running());
  auto won = parseJson(R"([{"configId": 10101, "star": 3}, {"configId": 10102, "star": 3}])").value;
  mvc()->Find<QuestModel>()->Sync({ChunkType::CHUNK_TYPE_CHAPTER, ChunkOp::CHUNK_OPERATION_MODIFY, won});
  EXPECT_TRUE(until([&] { return map->Home->running(); }, 2));
}

TEST_F(OpeningTest, WhomTheGuideLiftsIsHitAlsoWhereAnotherStandsBehindHim) {
  constexpr int furball = 5001, king = 5010;
  constexpr Place strike{102, 3};
  launch();
  ASSERT_TRUE(followUntil([this] { return bool(view<CreateHeroJob>()); }));
  auto tables = GameConfigMgr::Instance();
  tables->FindConfigShowWaveInfo(tables->FindConfigStage(10101)->waveId)->monWave[0]->monsters = {
      furball, king};
  ASSERT_TRUE(followUntil([&] { return place() == strike && runner()->curentScript->IsActive(); }));
  auto battle = mvc()->Find<Battle3::BattleModel>();
  auto behind = battle->rivalAvatars().first()->avatarView.lock();
  ASSERT_EQ(behind->avatarInfo->slot->slot, 1);
  Battle3::ActorPosition hit;
  auto hud = mvc()->Find<Battle3::BattleUIController>();
  hud->battlePanel->OnPlace = {hud, [&hit](const Battle3::ActorPosition& place) { hit = place; }};
  tap(Vec2(mainCamera()->toScreen(behind->middle())));
  EXPECT_EQ(hit.slot, 2);
}

// Later

TEST_F(OpeningTest, OldGrumbleSpeaksBeforeHisBattleAndOnceAfterIt) {
  constexpr int hill = 10103;
  playAsVeteran();
  auto& won = onServer().list("stageList");
  won.erase(std::ranges::find_if(won, [](auto& stage) { return stage.at("configId") == hill; }));
  launch();
  ASSERT_TRUE(playToHome());
  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, hill));

  List<int> told;
  List<std::string> heard;  // of the cut-scene in which he comes
  Ref<CommDrama> last;
  ASSERT_TRUE(followUntil([&] {
    auto speaker = findNode("AudioPlayCtrl");
    auto sound = speaker ? speaker->component<SoundSource>() : nullptr;
    if (sound) EXPECT_EQ(sound->mixer, SoundManager::Instance()->mixer) << "the settings count";
    if (sound && sound->playing() && !heard.contains(sound->clip->address)) heard.add(sound->clip->address);
    auto talk = view<CommDrama>();
    if (talk && talk->currentRecord && std::exchange(last, talk) != talk) told.add(talk->currentRecord->id);
    return bool(view<VictoryView>());
  }));
  EXPECT_EQ(told, (List<int>{1101061, 1101065}));
  EXPECT_EQ(heard, (List<std::string>{"Audio/hit", "Audio/growl"}));
}

TEST_P(OpeningScreens, PipComesBackToOpenActivitiesAndEnhancing) {
  constexpr int feast = 130, smith = 131, activities = 13, enhancing = 25, razor = 12;
  auto isLocked = [&](int id) { return mvc()->Find<LockedFunctionsModel>()->IsFunctionLocked(id); };
  playAsVeteran();
  auto& had = onServer().list("newbieGuideMainLine");
  for (int lesson : {feast, smith}) had.erase(std::ranges::find(had, lesson));
  auto& missions = onServer().list("missions");
  missions.erase(std::ranges::find_if(missions, [&](auto& each) { return each.at("configId") == razor; }));
  auto wantsSharpWeapons = [&] { return mvc()->Find<MissionModel>()->IsMissionGoingOn(razor); };

  constexpr int second = 10202;
  wins(second);
  launch();
  ASSERT_TRUE(followToLesson(feast));
  EXPECT_TRUE(isLocked(activities));
  EXPECT_TRUE(sees("There will be a feast"));
  ASSERT_TRUE(followUntil([&] { return place() == Place{}; }));
  EXPECT_TRUE(serverKnows(feast));
  EXPECT_TRUE(until([&] { return !isLocked(activities); }));
  EXPECT_TRUE(isLocked(enhancing));
  EXPECT_FALSE(wantsSharpWeapons()) << "he could not do it yet";

  constexpr int firstOfSecondIsland = 10201;
  wins(firstOfSecondIsland);
  launch();
  ASSERT_TRUE(followToLesson(smith));
  EXPECT_TRUE(sees("if you bring whetstones"));
  ASSERT_TRUE(followUntil([&] { return place() == Place{}; }));
  EXPECT_TRUE(serverKnows(smith));
  EXPECT_TRUE(wantsSharpWeapons());
  auto news = waitFor<FunctionUnlockTips>();
  ASSERT_TRUE(news);
  picture("unlock prompt");
  EXPECT_EQ(news->funcIds, List<FunctionID>{FunctionID(enhancing)});
  EXPECT_TRUE(sees("Enhancing"));
  EXPECT_EQ(
      mvc()->Find<LockedFunctionsModel>()->GetFunctionStatus(enhancing), int(NewFunctionStatus::Prompted));

  tap(news->BgContent);
  wait();
  ASSERT_TRUE(news) << "a tap on the box does nothing";
  tap(Vec2(5, 5));
  EXPECT_TRUE(closes<FunctionUnlockTips>());
  expectFreeScreen();
}

TEST_F(OpeningTest, PipWaitsUntilWhoeverHasLostIsDoneWithHisSkills) {
  constexpr int supper = 122, beach = 10201;
  playAsVeteran();
  mvc()->Find<AccountModel>()->GameAccount->newbieGuideMainLine.remove(supper);
  mvc()->Find<NewbieGuideModel>()->RefreshAllMainLine();
  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, beach));
  ASSERT_TRUE(followUntil([&] { return bool(view<Battle3::BattlePanel>()); }));
  tap(waitFor<Battle3::BattlePanel>()->BtnPause);
  tap(waitFor<::UI::Battle::BattleOptionPopup>()->ButtonQuit);
  tap(waitFor<::UI::Battle::PveDefeatView>()->ImprvAltar);

  auto skills = waitFor<HeroSkillShowPanel>();
  ASSERT_TRUE(skills);
  wait(3);
  EXPECT_FALSE(view<CommDrama>());
  tap(skills->closeBtn);
  EXPECT_TRUE(sees("Guess what!"));
}

TEST_F(OpeningTest, WhoeverHasLostFindsANewHeroWhileHisCastleHasRoom) {
  constexpr int smith = 131, beach = 10201;
  playAsVeteran();
  auto account = mvc()->Find<AccountModel>()->GameAccount;
  account->newbieGuideMainLine.remove(smith);  // or the smith has the better advice
  auto loses = [&] {
    NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, beach));
    EXPECT_TRUE(reaches<BattleScene>());
    tap(waitFor<Battle3::BattlePanel>()->BtnPause);
    tap(waitFor<::UI::Battle::BattleOptionPopup>()->ButtonQuit);
    return waitFor<::UI::Battle::PveDefeatView>();
  };
  auto all = account->heros;
  while (account->heros.size() < mvc()->Find<AccountModel>()->CastleRow()->heroSlots)
    account->heros.add(all.first());
  auto defeat = loses();
  EXPECT_FALSE(defeat->ImprvAddHero->node().active());
  EXPECT_TRUE(defeat->ImprvHero->node().active());

  account->heros = all;
  tap(loses()->ImprvAddHero);
  EXPECT_TRUE(waitFor<CreateHeroJob>());
}

TEST_F(OpeningTest, AMaskThatAScriptPutsUpRepeatsNothingOfTheLastLesson) {
  playAsVeteran();
  NotifyHelper::Send(GameNotifyIds::NEWBIE_GUIDE_TRIGGER, Value(List<int>{121, 3}));
  EXPECT_TRUE(sees("The scaffolding is up!"));
  EXPECT_TRUE(until([&] { return place() == Place{}; }));
  NotifyHelper::Send(GameNotifyIds::NEWBIE_GUIDE_SHOW_MASK);
  wait();
  EXPECT_FALSE(sees("The scaffolding is up!", 0.1));
}

TEST_F(OpeningTest, AScriptsDramaReportsItsEndUnlessItWasStopped) {
  playAsVeteran();
  mvc()->Register<DramaController>();
  wait();
  List<int> ended;
  auto play = [&](int id) {
    auto wish = make<DramaMessage>();
    wish->dramaId = id;
    wish->onComplete = {mvc().get(), [&ended, id] { ended.add(id); }};
    NotifyHelper::Send(GameNotifyIds::PLAY_DRAMA, wish);
  };
  play(1101201);
  ASSERT_TRUE(sees("Grumble has given back"));
  NotifyHelper::Send(GameNotifyIds::STOP_DRAMA);
  play(1101211);
  ASSERT_TRUE(sees("The furballs out there"));
  EXPECT_TRUE(followUntil([&] { return !ended.empty(); }, 10));
  EXPECT_EQ(ended, List<int>{1101211});
  EXPECT_TRUE(closes<CommDrama>());
}

// Restarts

TEST_F(OpeningTest, GoesOnAfterARestartAtEachStepOfTheBattles) {
  launch();
  std::set<Place> left{Place{}};
  while (followUntil([&] { return !left.contains(place()); }) && !isIn<HomeScene>()) {
    left.insert(place());
    launch();
  }
  EXPECT_GE(left.size(), 12);
  EXPECT_EQ(place().lesson, 120);
}

TEST_F(OpeningTest, ARestartOnTheMapLeadsWhereTheLessonWouldHave) {
  launch();
  ASSERT_TRUE(followTo({105, 7}));
  launch();
  ASSERT_TRUE(followTo({107, 4})) << "through the orchard";
  EXPECT_EQ(timesAsked(ProtocolIds::BATTLE_PVE_ASK), 2);
  launch();
  EXPECT_TRUE(followToLesson(120));
}

/// Lessons that follow each other, and the stage behind which they begin.
struct Visit {
  int stage;
  std::vector<int> lessons;
};

struct OpeningAtHome : OpeningTest, testing::WithParamInterface<Visit> {
  /// A lesson that was saved does not come again; for its later steps server and device forget it.
  void restartAtEachStep(int lesson) {
    ASSERT_TRUE(followToLesson(lesson));
    auto before = world.accounts();
    int steps = GameConfigMgr::Instance()->FindNewbieGuideScript(lesson)->steps.size();
    for (Place next{lesson, 1}; next.step <= steps; ++next.step) {
      auto arrives = [&] { return followUntil([&] { return place() >= next || hasEnded(); }, 60); };
      ASSERT_TRUE(arrives()) << lesson << ", step " << next.step;
      if (place().lesson != lesson) {
        quit();
        world.accounts() = before;
        preferences().remove(NewbieGuideModel::key);
        launch();
        ASSERT_TRUE(arrives()) << lesson << ", step " << next.step;
      }
      next.step = place().lesson == lesson ? place().step : steps;
      launch();
    }
  }
};
INSTANTIATE_TEST_SUITE_P(
    , OpeningAtHome,
    testing::Values(Visit{10102, {120}}, Visit{10102, {127, 128}}, Visit{10103, {121, 122}},
                    Visit{10103, {123}}, Visit{10201, {125}}),
    [](const auto& visit) { return std::to_string(visit.param.lessons.front()); });

TEST_P(OpeningAtHome, GoesOnAfterARestartAtEachStep) {
  launch();
  for (auto [stage, lessonBefore] : {std::pair(10103, 128), {10201, 123}, {10201, 131}}) {
    if (GetParam().stage < stage) break;
    ASSERT_TRUE(comesHomeTo(lessonBefore));
    wins(stage);
    launch();
  }
  lastLesson = GetParam().lessons.back();
  for (int lesson : GetParam().lessons) ASSERT_NO_FATAL_FAILURE(restartAtEachStep(lesson));
  EXPECT_TRUE(followUntil([this] { return hasHad(lastLesson); }, 60));
}

TEST_F(OpeningTest, WhoeverHasBegunWithAnotherOrderGoesOn) {
  launch();
  ASSERT_TRUE(followToLesson(127));
  auto before = world.accounts();
  demo::json::array had{101, 102, 103, 104, 105, 107, 120};
  for (int next : {121, 122, 123, 124, 125, 126, 127}) {  // as they once came
    had.push_back(next);
    quit();
    world.accounts() = before;
    world.accounts().begin()->second.list("newbieGuideMainLine") = had;
    preferences().remove(NewbieGuideModel::key);
    launch();
    ASSERT_TRUE(followToTheEnd()) << "behind " << next;
  }
}

TEST_F(OpeningTest, WhoeverLeavesTheLessonAboutHisTeamHearsItAtTheNextStage) {
  launch();
  ASSERT_TRUE(followToTheEnd());
  for (int step : {2, 4}) {
    ASSERT_NO_FATAL_FAILURE(goesToTheHill());
    ASSERT_TRUE(followTo({126, step}));
  }
}

TEST_F(OpeningTest, NobodyHasToMoveAHeroFromAPlaceWhereNoneStands) {
  launch();
  ASSERT_TRUE(followToTheEnd());
  constexpr int lastRow = 4;
  onServer().list("pvePos") = {
      {{"slotIndex", lastRow}, {"heroId", onServer().list("heros").front().at("id")}, {"roleType", 1}}};
  ASSERT_NO_FATAL_FAILURE(goesToTheHill());
  ASSERT_TRUE(followTo({126, 6}));
  EXPECT_TRUE(waitFor<FormationPanel>()->BtnReturn->running());
}

TEST_F(OpeningTest, WhoeverBringsAHeroFromTheListHasLearntIt) {
  launch();
  ASSERT_TRUE(followToTheEnd());
  ASSERT_NO_FATAL_FAILURE(goesToTheHill());
  ASSERT_TRUE(followTo({126, 4}));
  auto team = waitFor<FormationPanel>();
  auto friendOfHis = team->HeroScrollView->GetItemByIndex(1).as<FormationHeroItem>();
  drag(reach(*friendOfHis->ImageDrag), reach(team->Slot3->node()));
  EXPECT_TRUE(until([this] { return place() > Place{126, 4}; }, 1));
}

TEST_F(OpeningTest, TheLessonAboutHisTeamEndsAlsoAtTheCompanions) {
  launch();
  ASSERT_TRUE(followToTheEnd());
  ASSERT_NO_FATAL_FAILURE(goesToTheHill());
  ASSERT_TRUE(followTo({126, 4}));
  tapText("Companions");
  ASSERT_TRUE(followTo({126, 6}));
  EXPECT_TRUE(sees("Four can fight together"));
  EXPECT_TRUE(followUntil([this] { return place() == Place{}; }, 10));
}

TEST_F(OpeningTest, TheSmithsWeaponIsFoundAmongWhatWishesHaveBrought) {
  constexpr int hill = 10103, betterHelmet = 1052, betterWandForOthers = 3051;
  launch();
  ASSERT_TRUE(followToTheEnd());
  for (int wished : {betterHelmet, betterWandForOthers})
    onServer().list("equipments").push_back(demo::newPiece(world, wished));
  wins(hill);
  launch();
  ASSERT_TRUE(followToLesson(121));
  auto account = mvc()->Find<AccountModel>()->GameAccount;
  for (auto& piece : account->equipments) piece->IsNew = true;  // he has not looked into his bag
  lastLesson = 123;
  ASSERT_TRUE(followToTheEnd());
  auto hero = account->heros.first();
  EXPECT_EQ(hero->equipments.first()->configId, int(hero->jobCategory) * 1000 + 21);
}

TEST_F(OpeningTest, WhoeverWearsABetterWeaponKeepsIt) {
  launch();
  ASSERT_TRUE(followToTheEnd());
  auto better = demo::newPiece(world, 1051);
  auto& hero = onServer().list("heros").front().as_object();
  ASSERT_EQ(hero["jobCategory"], 1);
  better["forEquip"] = true;
  better["ownerHero"] = hero["id"];
  hero["equipmentIds"].at(0) = better["id"];
  onServer().list("equipments").push_back(better);
  wins(10103);
  ASSERT_TRUE(comesHomeTo(122));
  wait(3);
  expectFreeScreen();
  EXPECT_TRUE(hasHad(123));
  EXPECT_EQ(mvc()->Find<AccountModel>()->GameAccount->heros.first()->equipments.first()->configId, 1051);
}

TEST_F(OpeningTest, WhoeverHasPutTheWeaponOnByHimselfIsNotToldHow) {
  constexpr int puttingOn = 123;
  playAsVeteran();
  auto& had = onServer().list("newbieGuideMainLine");
  had.erase(std::ranges::find(had, puttingOn));
  auto hero = mvc()->Find<AccountModel>()->GameAccount->heros.first();
  auto weapon = demo::newPiece(world, int(hero->jobCategory) * 1000 + 21);
  onServer().list("equipments").push_back(weapon);
  List<std::string> wear{std::string(weapon["id"].as_string()), "", "", "", ""};
  NotifyHelper::Send(GameNotifyIds::C2S_EQUIP_CHANGE, hero->id, wear, DressType::equip);
  EXPECT_TRUE(until([&] { return serverKnows(puttingOn); }));
}

TEST_F(OpeningTest, WhoeverCarriesTheNewSkillAlreadyHasNothingToDrag) {
  launch();
  ASSERT_TRUE(followToTheEnd());
  wins(10103);
  ASSERT_TRUE(comesHomeTo(123));
  demo::enlist(onServer(), world, {.name = "Mirin", .category = 1, .job = 1, .gender = 2}, 1);
  for (auto& hero : onServer().list("heros")) demo::practise(onServer(), hero.as_object(), 100);
  demo::json::object& first = onServer().list("heros").front().as_object();
  first["skills"] = first["unlockSkills"];
  for (int slot = 0; auto& skill : first["skills"].as_array()) skill.at("equipPos") = ++slot;
  constexpr int ofAnotherWeapon = 2042;
  first["unlockSkills"].as_array().push_back(demo::skill(ofAnotherWeapon, 0));
  wins(10201);
  ASSERT_TRUE(comesHomeTo(131));
  EXPECT_TRUE(comesHomeTo(125)) << "though he knows others, and his friend could learn something";
}

TEST_F(OpeningTest, WhoeverClosesHisSkillsStillHearsOfTheFeast) {
  expectComplaint("CompleteAllScriptByException:125");
  launch();
  ASSERT_TRUE(followToTheEnd());
  wins(10103);
  ASSERT_TRUE(comesHomeTo(123));
  wins(10201);
  ASSERT_TRUE(comesHomeTo(131));
  launch();
  ASSERT_TRUE(followTo({125, 6}));
  tap(waitFor<HeroSkillShowPanel>()->closeBtn);
  ASSERT_TRUE(until([this] { return place() == Place{}; }));
  EXPECT_TRUE(hasHad(125)) << "else the lesson takes the place of the day's gifts at each visit";
  wins(10202);
  EXPECT_TRUE(comesHomeTo(130));
}

// Builders at work

TEST_F(OpeningTest, WhatWasFinishedMeanwhileIsToldBeforePipSpeaks) {
  ASSERT_NO_FATAL_FAILURE(comesFromTheHill(0));
  auto news = waitFor<HomeBuildingTips>();
  ASSERT_TRUE(news);
  wait(3);
  EXPECT_EQ(place(), Place{});
  tap(news->node().child("mask"));
  EXPECT_TRUE(followToLesson(121));
}

TEST_F(OpeningTest, WhatIsFinishedDuringALessonIsToldBehindIt) {
  ASSERT_NO_FATAL_FAILURE(comesFromTheHill(20));
  ASSERT_TRUE(followTo({123, 1}));
  auto castle = mvc()->Find<BuildingModel>()->BuildCastle;
  ASSERT_TRUE(until([&] { return castle->level == 2; }, 60));
  lastLesson = 123;
  EXPECT_TRUE(followUntil([&] { return hasEnded() || view<HomeBuildingTips>(); }));
  EXPECT_FALSE(view<HomeBuildingTips>());
  tap(view<HomePopMenu>()->MaskControl);
  EXPECT_TRUE(waitFor<HomeBuildingTips>());
}

TEST_F(OpeningTest, PipAsksForNoBuildingWhileTheBuildersAreBusy) {
  ASSERT_NO_FATAL_FAILURE(comesFromTheHill(3600));
  lastLesson = 123;
  ASSERT_TRUE(followToTheEnd());
  EXPECT_FALSE(hasHad(121));
  launch();
  wait(5);
  EXPECT_EQ(place(), Place{}) << "they still are";
  castleOnServer()["timeAt"] = 0;
  EXPECT_TRUE(comesHomeTo(121));
}

// What can go wrong

TEST_F(OpeningTest, RefusedSavesHoldNobodyAndTheLessonsComeAgain) {
  refuse(ProtocolIds::NEWBIE_GUIDE_COMPLETE);
  launch();
  ASSERT_TRUE(followToLesson(104)) << "the battle was played to its end";
  EXPECT_FALSE(serverKnows(101));
  mend();
  ASSERT_TRUE(followToLesson(120));
  refuse(ProtocolIds::NEWBIE_GUIDE_COMPLETE);
  ASSERT_TRUE(followUntil([&] { return place().lesson != 120; }));
  mend();
  launch();
  EXPECT_TRUE(followToLesson(120));
  EXPECT_TRUE(followToLesson(127));
}

TEST_F(OpeningTest, LessonsCountWhileNoServerHearsOfThem) {
  expectComplaint("no answer");
  leaveUnanswered(ProtocolIds::NEWBIE_GUIDE_COMPLETE);
  launch();
  ASSERT_TRUE(followToLesson(120)) << "no lesson comes twice, and nobody is asked";
  EXPECT_FALSE(serverKnows(101));
  ASSERT_TRUE(followToTheEnd());
  wins(10103);
  launch();
  for (const char* part : {"等待时间超过3s", "CompleteAllScriptByException:123"}) expectComplaint(part);
  ASSERT_TRUE(followToLesson(123));
  ASSERT_TRUE(followUntil([&] { return place().lesson != 123; })) << "the weapon has not been given yet";
  mend();
  for (int lesson : {101, 102, 103, 104, 105, 107, 120, 121, 122, 127, 128})
    EXPECT_TRUE(until([&] { return serverKnows(lesson); }, 60)) << lesson;
}

TEST_F(OpeningTest, WhoeverCannotBeginTheFirstBattleIsShownTheHarbour) {
  refuse(ProtocolIds::BATTLE_PVE_ASK);
  launch();
  ASSERT_TRUE(followUntil([&] { return isIn<HomeScene>(); }));
  EXPECT_TRUE(until([] { return all<WeakEffectComponent>().size() == 1; }));
  expectFreeScreen();
}

TEST_F(OpeningTest, WhoGetsNoAnswerForTheFirstBattleIsAskedOnce) {
  leaveUnanswered(ProtocolIds::BATTLE_PVE_ASK);
  launch();
  ASSERT_TRUE(followUntil([&] { return bool(view<CommonConfirmDialog>()); }));
  ASSERT_TRUE(reaches<HomeScene>());
  wait();
  auto isQuestion = [](IMVCComponent& each) { return dynamic_cast<CommonConfirmDialog*>(&each) != nullptr; };
  EXPECT_EQ(mvc()->FindAll(isQuestion).size(), 1);
  mend();
  tapText("Try again");
  EXPECT_TRUE(reaches<BattleScene>());
}

TEST_F(OpeningTest, AChangeOfSceneLeavesNothingOfALesson) {
  expectComplaint("CompleteAllScriptByException:127");
  launch();
  ASSERT_TRUE(followTo({127, 1}));
  wait(2);
  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10101));
  ASSERT_TRUE(reaches<BattleScene>());
  EXPECT_NE(place().lesson, 127);
  expectFreeScreen();
}

TEST_F(OpeningTest, WhoeverTurnsTheScreenStillReachesWhatIsLifted) {
  launch();
  gpu::use(gpu::nullBackend(750, 1334));
  ASSERT_TRUE(followTo({106, 3}));
  auto guide = waitFor<NewbieGuideNormalPanel>();
  ASSERT_TRUE(until([&] { return guide->holdsTarget(); }));
  for (Vec2 screen : {Vec2(1334, 750), Vec2(750, 1334)}) {
    gpu::use(gpu::nullBackend(int(screen.x), int(screen.y)));
    wait();
    EXPECT_TRUE(placeToTouch(*guide->target())) << whatHinders(*guide->target());
  }
}

/// Turns his phone at each thing that he is to do, once he has seen it.
struct TurningPlayer : OpeningTest, testing::WithParamInterface<bool> {
  void prepareScreen() override { turn(GetParam()); }
  void turn(bool toTall) { gpu::use(toTall ? gpu::nullBackend(675, 1500) : gpu::nullBackend(1500, 675)); }
  void beforeActing(const std::string& what) override {
    if (what.empty() || !turnedAt.add(what)) return;
    for (bool toTall : {GetParam(), !GetParam()}) {
      turn(toTall);
      wait(0.5);
    }
    until([this] { return place() == Place{} || runner()->curentScript->State() == StepState::Holding; }, 4);
  }
  Set<std::string> turnedAt;
};
ON_BOTH_SCREENS(TurningPlayer);

TEST_P(TurningPlayer, ComesToTheEndAsWell) {
  launch();
  ASSERT_TRUE(followToTheEnd()) << runner()->GetNewbieInfo();
  wait();
  expectFreeScreen();
}

TEST_F(OpeningTest, TheHandWaitsWhileAQuestionIsOpen) {
  launch();
  ASSERT_TRUE(followToTheEnd());
  ASSERT_NO_FATAL_FAILURE(goesToTheHill());
  Ask::Confirm("Are you there?", {});
  ASSERT_TRUE(waitFor<CommonConfirmDialog>());
  wait(5);
  EXPECT_EQ(place(), (Place{126, 2}));
  EXPECT_EQ(runner()->curentScript->State(), StepState::Looking) << "its button lies behind the question";
  tapText("Yes");
  EXPECT_TRUE(followTo({126, 4}));
}

// Other players

TEST_F(OpeningTest, TheNextAccountOnTheDeviceHasHadNoLesson) {
  launch();
  ASSERT_TRUE(followUntil([&] { return hasHad(106); }));
  quit();
  world.accounts().clear();
  launch();
  ASSERT_TRUE(followToLesson(101));
  EXPECT_FALSE(hasHad(106));
}

TEST_F(OpeningTest, VeteransAreLeftAlone) {
  playAsVeteran();
  wait(3);
  expectFreeScreen();
  EXPECT_TRUE(all<WeakEffectComponent>().empty());
  EXPECT_EQ(timesAsked(ProtocolIds::NEWBIE_GUIDE_COMPLETE), 0);
}

}  // namespace
}  // namespace Kiv
