// What the guide asks of the rest of the game, and what it leaves of a control that it has held.
#include "config/GameConfigMgr.h"
#include "demo/server/features/equipment.h"
#include "features/friends/FriendPanel.h"
#include "features/guide/drama/CommDrama.h"
#include "features/guide/NewbieGuideModel.h"
#include "features/guide/NewbieGuideWeakModel.h"
#include "features/guide/steps/TargetSteps.h"
#include "features/guide/weak/WeakScripts.h"
#include "features/home/BuildingModel.h"
#include "features/home/BuildingPopUp.h"
#include "features/home/HomePanel.h"
#include "features/home/HomePopMenu.h"
#include "features/unlocks/FunctionUnlockTips.h"
#include "features/unlocks/LockedFunctionsModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/ServerClock.h"
#include "tests/support/client/NewcomerTest.h"

namespace Kiv {
namespace {

using enum NewbieGuideTriggerCondType;
using How = NewbieGuidTriggerCompareType;

struct GuideConditionsTest : ClientTest {
  bool holds(NewbieGuideTriggerCondType type, std::array<int, 4> numbers) {
    auto row = make<NewbieGuideModel::Condition>();
    row->triggerCondType = type;
    std::tie(row->triggerCondParam1, row->triggerCondParam2, row->triggerCondParam3, row->triggerCondParam4) =
        std::tuple_cat(numbers);
    return mvc()->Find<NewbieGuideModel>()->CheckTriggerCondition(*row);
  }
};

TEST_F(GuideConditionsTest, EachKindAsksItsFeature) {
  constexpr int castle = 1, jewelShop = 9, arena = 13, noBuilding = 99, atLeast = 1, below = 2;
  constexpr int whetstone = 11101, spareSword = 1021, wornLance = 4011, story = 1, dungeons = 2,
                upgrades = 24;
  struct Case {
    NewbieGuideTriggerCondType type;
    std::array<int, 4> row;
    bool holds;
  };
  const Case cases[] = {
      {TASK_DOING, {1}, true},
      {TASK_DOING, {2}, false},
      {BUILDING_ACTIVED, {jewelShop}, true},
      {BUILDING_ACTIVED, {arena}, false},
      {BUILDING_UNLOCK, {castle}, true},
      {BUILDING_UNLOCK, {jewelShop}, false},
      {BUILDING_UNLOCK, {arena}, false},
      {COMPLETE_GUIDE, {101}, true},
      {COMPLETE_GUIDE, {999}, false},
      {HAVE_ITEM, {whetstone, 20}, true},
      {HAVE_ITEM, {whetstone, 21}, false},
      {HAVE_EQUIPMENT, {spareSword, 1}, true},
      {HAVE_EQUIPMENT, {wornLance, 1}, false},
      {COMPLETE_STAGE, {story, 0, 1, 1}, false},
      {COMPLETE_STAGE, {dungeons, 0, 1, 1}, true},
      {UNCOMPLETE_STAGE, {story, 0, 1, 1}, true},
      {FUNCTION_UNLOCK, {upgrades, int(NewFunctionStatus::Locked)}, true},
      {FUNCTION_UNLOCK, {upgrades, int(NewFunctionStatus::Unlocked)}, false},
      {BUILDING_LEVEL, {castle, atLeast, 1}, true},
      {BUILDING_LEVEL, {castle, below, 1}, false},
      {BUILDING_LEVEL, {castle, below, 2}, true},
      {BUILDING_LEVEL, {castle, 0, 1}, false},
      {BUILDING_LEVEL, {noBuilding, below, 1}, false},
      {BUILDING_DOING, {castle}, false},
      {BUILDING_DOING, {noBuilding}, false},
      {NewbieGuideTriggerCondType(99), {}, false},
  };
  launch();
  ASSERT_TRUE(playToHome());
  for (const Case& each : cases)
    EXPECT_EQ(holds(each.type, each.row), each.holds) << "case " << &each - cases;

  mvc()->Find<BuildingModel>()->FindBuildByConfigId(castle)->status = BUILD_STATUS::BUILDING;
  EXPECT_TRUE(holds(BUILDING_DOING, {castle}));
}

TEST_F(GuideConditionsTest, DaysCountFromTheHourOfTheRegistration) {
  launch();
  ASSERT_TRUE(playToHome());
  sleepFor(23 * 3600);
  EXPECT_TRUE(holds(LOGIN_DAYS, {int(How::Equal), 1})) << "though midnight has passed";
  sleepFor(3600 + 60);
  EXPECT_TRUE(holds(LOGIN_DAYS, {int(How::GE), 2}));
  EXPECT_FALSE(holds(LOGIN_DAYS, {int(How::GREATER), 2}));
}

using GuideTest = NewcomerTest;

TEST_F(GuideTest, ATabThatWasLiftedIsChosenAndBackInItsRow) {
  constexpr Place tabOfTheBag{123, 5};
  playAsVeteran();
  auto& had = onServer().list("newbieGuideMainLine");
  had.erase(std::ranges::find(had, tabOfTheBag.lesson));
  launch();
  ASSERT_TRUE(followTo(tabOfTheBag));
  auto step = runner()->curentScript.as<NewbieGuidePanelScriptPoint>();
  auto tab = GuideTarget(step->config->button, 0, {}).Find(*mvc());
  auto placeOfTab = [&] { return std::tuple(tab->parent(), tab->index(), tab->layer); };
  auto before = placeOfTab();

  ASSERT_TRUE(until([&] { return step->IsActive(); }));
  EXPECT_NE(placeOfTab(), before);
  EXPECT_FALSE(tab->component<UIToggle>()->IsChecked());
  ASSERT_TRUE(followUntil([&] { return place() > tabOfTheBag; }));
  EXPECT_EQ(placeOfTab(), before);
  EXPECT_TRUE(tab->component<UIToggle>()->IsChecked());
}

struct SlowGuideTest : GuideTest {
  /// Of the step after this one, whose screen is still opening.
  void expectInItsGap(Place opening) {
    playAsVeteran();
    auto& had = onServer().list("newbieGuideMainLine");
    had.erase(std::ranges::find(had, opening.lesson));
    int weapon = int(mvc()->Find<AccountModel>()->GameAccount->heros.first()->jobCategory) * 1000 + 21;
    onServer().list("equipments").push_back(demo::newPiece(world, weapon));  // as the smith has just given it
    launch();
    ASSERT_TRUE(followTo(opening));
    auto isLifted = [&] {
      return place() == Place{opening.lesson, opening.step + 1} && runner()->curentScript->IsActive();
    };
    for (int frames = 0; frames < 20 && !isLifted(); ++frames) {
      waitForWorkers();
      app->time.frame(0.4f);
    }
    ASSERT_TRUE(isLifted());
    wait();

    auto button = runner()->curentScript.as<NewbieGuidePanelScriptPoint>()->panel->target();
    auto gap = all<Rect>().find([&](const auto& each) { return each->node().standsFor.lock() == button; });
    ASSERT_TRUE(gap);
    EXPECT_LT(glm::distance(app->placeOf(gap->node()), app->placeOf(*button)), 1);
  }
};

TEST_F(SlowGuideTest, AnEntryOfAMenuThatOpensIsLiftedWhereItWillStay) { expectInItsGap({125, 2}); }
TEST_F(SlowGuideTest, AButtonOfACardThatGrowsIsLiftedWhereItWillStay) { expectInItsGap({123, 8}); }

TEST_F(GuideTest, WhatTheDeviceKnowsIsNotANewcomers) {
  playAsVeteran();
  auto guide = mvc()->Find<NewbieGuideModel>();
  auto player = mvc()->Find<AccountModel>()->GameAccount;
  auto lessonsAfterLogin = [&](int number) {
    player->flags->loginCount = number;
    player->newbieGuideMainLine.clear();
    preferences().set(NewbieGuideModel::key, "101,102");
    guide->LoginReset(player);
    return player->newbieGuideMainLine.size();
  };
  EXPECT_EQ(lessonsAfterLogin(2), 2) << "the server has lost them";
  EXPECT_EQ(lessonsAfterLogin(1), 0) << "the server has begun anew";
}

struct TurnedGuideTest : GuideTest {
  /// Turns the screen when the step has taken its target.
  void turnAt(Place step) {
    playAsVeteran();
    auto& had = onServer().list("newbieGuideMainLine");
    had.erase(std::ranges::find(had, step.lesson));
    launch();
    ASSERT_TRUE(followTo(step));
    ASSERT_TRUE(until([this] { return state() == StepState::Holding; }));
    gpu::use(gpu::nullBackend(750, 1334));
  }
  StepState state() { return runner()->curentScript->State(); }
};

TEST_F(TurnedGuideTest, ABuildingThatIsOutOfSightNowIsBroughtBack) {
  constexpr Place storehouse{123, 1};
  turnAt(storehouse);
  ASSERT_TRUE(until([this] { return state() == StepState::Looking; }, 0.1));
  ASSERT_TRUE(until([this] { return state() == StepState::Holding; }, 3));
  EXPECT_TRUE(followUntil([&] { return place() > storehouse; }, 5));
}

TEST_F(TurnedGuideTest, WhoeverFindsHisTargetNoMoreLetsThePlayerGo) {
  expectComplaint("等待时间超过3s");
  expectComplaint("CompleteAllScriptByException:123");
  constexpr Place tabOfTheBag{123, 5};
  turnAt(tabOfTheBag);
  runner()->curentScript.as<NewbieGuidePanelScriptPoint>()->panel->target()->name = "Another";
  ASSERT_TRUE(until([this] { return place() == Place{}; }, 4));
  expectFreeScreen();
}

TEST_F(GuideTest, AHintOnAMenuGoesWithIt) {
  constexpr int newHero = 22;  // a dot in the castle's menu
  playAsVeteran();
  auto hints = mvc()->Find<NewbieGuideWeakModel>();
  tapBuilding(BUILD_CATEGORY::CASTLE);
  ASSERT_TRUE(waitFor<HomePopMenu>());
  hints->TriggerNewbieGuideWeak(*GameConfigMgr::Instance()->GetNewbieGuideWeakPoint(newHero));
  wait();
  ASSERT_EQ(all<WeakEffectComponent>().size(), 1);

  NotifyHelper::Send(GameNotifyIds::FOCUSOUTBUILD);
  ASSERT_TRUE(closes<HomePopMenu>());
  wait();
  EXPECT_TRUE(hints->triggerIds.empty());
  EXPECT_TRUE(all<WeakEffectComponent>(true).empty());
}

TEST_F(GuideTest, WhoeverHasOutgrownHisCastleIsShownItWhileTheBuildersAreFree) {
  constexpr int largerCastle = 4, goToTheCastle = 13;
  playAsVeteran();
  auto comeHome = [&](BUILD_STATUS status) {
    for (auto& building : onServer().list("builds"))
      if (building.at("configId") == int(BUILD_CATEGORY::CASTLE)) {
        building.as_object()["level"] = 1;
        building.as_object()["status"] = int(status);
        building.as_object()["timeAt"] = ServerTimeMills() + 3'600'000;
      }
    launch();
    ASSERT_TRUE(playToHome());
  };
  auto hints = [this] { return mvc()->Find<NewbieGuideWeakModel>(); };
  comeHome(BUILD_STATUS::BUILDING);
  EXPECT_FALSE(until([&] { return hints()->triggerMainIds.contains(largerCastle); }, 5));
  comeHome(BUILD_STATUS::NORMAL);
  ASSERT_TRUE(until([&] { return hints()->triggerMainIds.contains(largerCastle); }));

  NotifyHelper::Send(GameNotifyIds::JUMP_2_UI, goToTheCastle);  // not by the arrow
  choose(HomePopMenuId::MENUID_UPGRADE);
  EXPECT_TRUE(until([&] { return hints()->completeIds.contains(largerCastle); }, 5));
  EXPECT_TRUE(hints()->triggerIds.empty()) << "it would cover the time that the work takes";
}

TEST_F(GuideTest, AFunctionIsAnnouncedOnceAndStaysNewForItsLesson) {
  playAsVeteran();
  auto functions = mvc()->Find<LockedFunctionsModel>();
  auto open = [&](FunctionID function) {
    functions->functionStatus.set(function, NewFunctionStatus::New);
    NotifyHelper::Send(GameNotifyIds::C2C_FUNCTIONS_UNLOCKED);
  };
  for (auto function : {FunctionID::FUNCTION_ID_ARENA, FunctionID::FUNCTION_ID_SHOP_ARENA}) {
    open(function);
    auto news = waitFor<FunctionUnlockTips>();
    ASSERT_TRUE(news);
    EXPECT_EQ(news->funcIds, List<FunctionID>{function});
    tap(news->BgPanel);
    ASSERT_TRUE(closes<FunctionUnlockTips>());
  }
  EXPECT_EQ(functions->functionStatus[FunctionID::FUNCTION_ID_ARENA], NewFunctionStatus::New);
  EXPECT_EQ(functions->functionStatus[FunctionID::FUNCTION_ID_SHOP_ARENA], NewFunctionStatus::Prompted);
}

TEST_F(GuideTest, ATapOnAnExplainedAreaGoesOnToWhatLiesThere) {
  playAsVeteran();
  auto frame = Node::create("Frame", view<HomePanel>()->root().get());  // it shows nothing itself
  Node& friends = view<HomePanel>()->BtnFriend->node();
  Rect::of(*frame).setSize(Rect::of(friends).size());
  frame->setPosition(friends.position());
  auto step = make<ConfigNewbieGuideScriptStep>();
  step->button = "PanelLayer/HomePanel/Frame";
  step->param1 = 1;
  mvc()->Find<IMVCViewManager>()->ShowView<NewbieGuideAreaPanel>()->data = step;
  ASSERT_TRUE(waitFor<NewbieGuideAreaPanel>());
  auto panel = view<NewbieGuideAreaPanel>();
  panel->ClickArea->rect().setPivot({0, 1});  // layouts differ
  ASSERT_TRUE(panel->Action());
  wait();
  tap(app->placeOf(friends) + Vec2(20, 0));
  EXPECT_TRUE(waitFor<FriendPanel>());
}

TEST_F(GuideTest, ATurnedScreenLeavesTheNameWithWhoeverSpeaks) {
  constexpr int furball = 1101041, pip = 1101201;
  playAsVeteran();
  for (int line : {furball, pip}) {
    NotifyHelper::Send(GameNotifyIds::PLAY_DRAMA, line);
    auto talk = waitFor<CommDrama>();
    ASSERT_TRUE(talk);
    ASSERT_TRUE(until([&] { return talk->NextFlag->active(); }));
    for (Vec2 screen : {Vec2(750, 1334), Vec2(1334, 750)}) {
      gpu::use(gpu::nullBackend(int(screen.x), int(screen.y)));
      wait();
      auto& speaker = line == pip ? talk->SpeakerLeft : talk->SpeakerRight;
      EXPECT_LT(glm::distance(talk->SpeakerName->position(), speaker->position()), 0.01f) << line;
      Rect& arrow = Rect::of(*talk->NextFlag);
      EXPECT_LT(std::abs(arrow.anchoredPosition().x + 36), 1) << "it goes with its corner";
    }
    NotifyHelper::Send(GameNotifyIds::STOP_DRAMA);
    ASSERT_TRUE(closes<CommDrama>());
  }
}

TEST_F(GuideTest, WhoeverAsksIsNamedOnTheEdgeOfHisQuestion) {
  constexpr int question = 1101005;
  playAsVeteran();
  gpu::use(gpu::nullBackend(750, 1334));
  NotifyHelper::Send(GameNotifyIds::PLAY_DRAMA, question);
  auto talk = waitFor<CommDrama>();
  ASSERT_TRUE(talk);
  ASSERT_TRUE(until([&] { return talk->state == DramaState::Selecting; }));
  auto upperEdge = [](Node& part) { return part.toWorld(Vec3(Rect::of(part).max(), 0)).y; };
  auto lowerEdge = [](Node& part) { return part.toWorld(Vec3(Rect::of(part).min(), 0)).y; };
  EXPECT_GT(upperEdge(*talk->SpeakerName), upperEdge(*talk->OptionContent));
  EXPECT_LT(lowerEdge(*talk->SpeakerName), upperEdge(*talk->OptionContent));
  EXPECT_GT(lowerEdge(*talk->SpeakerName), upperEdge(talk->LabelOptC->node()));
}

TEST_F(GuideTest, TheLongerListOfLessonsCountsAtTheLogin) {
  struct Case {
    List<int> onServer;
    std::string onDevice;
    List<int> had;
  };
  const Case cases[] = {
      {{101}, "101,102,106", {101, 102, 106}},
      {{101, 102, 103}, "101,104", {101, 102, 103}},
      {{101, 102, 103}, "101,106", {101, 102, 103, 106}},  // the server is never told of this one
      {{}, "101,106", {101, 106}},
  };
  playAsVeteran();
  auto model = mvc()->Find<NewbieGuideModel>();
  auto account = mvc()->Find<AccountModel>()->GameAccount;
  account->flags->loginCount = 2;  // at the first one the device knows somebody else
  for (const Case& each : cases) {
    account->newbieGuideMainLine = each.onServer;
    preferences().set(NewbieGuideModel::key, each.onDevice);
    model->LoginReset(account);
    EXPECT_EQ(account->newbieGuideMainLine, each.had) << "case " << &each - cases;
  }
}

}  // namespace
}  // namespace Kiv
