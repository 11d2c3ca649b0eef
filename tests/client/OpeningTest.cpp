// A new player's first quarter of an hour, played by tapping only where the guide points.
#include "battle/BattleScene.h"
#include "config/GameConfigMgr.h"
#include "features/guide/weak/WeakScripts.h"
#include "features/home/BuildingModel.h"
#include "net/ProtocolIds.h"
#include "tests/support/client/NewcomerTest.h"
#include "tests/support/client/Reach.h"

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
};

struct OpeningPictures : OpeningTest, testing::WithParamInterface<bool> {
  OpeningPictures() {
    isDrawn = true;
    isTall = GetParam();
  }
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

  for (int lesson : {101, 102, 103, 104, 105, 106, 107, 120, 121, 122, 123, 124, 125, 126, 127, 128})
    EXPECT_TRUE(serverKnows(lesson)) << lesson;
  for (int deed : {ProtocolIds::HERO_CREATE, ProtocolIds::HERO_SKILL_CHANGE}) EXPECT_EQ(timesAsked(deed), 1);
  EXPECT_GT(mvc()->Find<BuildingModel>()->FindBuildByConfigId(rotisserie)->level, 0);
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

struct OpeningAtHome : OpeningTest, testing::WithParamInterface<std::vector<int>> {
  /// A lesson that was saved does not come again; for its later steps the server forgets it.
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
    testing::Values(std::vector{120, 121, 122}, std::vector{123}, std::vector{125}, std::vector{126},
                    std::vector{127, 128}),
    [](const auto& lessons) { return std::to_string(lessons.param.front()); });

TEST_P(OpeningAtHome, GoesOnAfterARestartAtEachStep) {
  launch();
  for (int lesson : GetParam()) ASSERT_NO_FATAL_FAILURE(restartAtEachStep(lesson));
  EXPECT_TRUE(followUntil([this] { return place().lesson > GetParam().back() || hasEnded(); }, 60));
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
  EXPECT_TRUE(followToLesson(121));
}

TEST_F(OpeningTest, ASaveWithoutAnAnswerCanBeTriedAgain) {
  leaveUnanswered(ProtocolIds::NEWBIE_GUIDE_COMPLETE);
  launch();
  ASSERT_TRUE(followUntil([&] { return timesAsked(ProtocolIds::NEWBIE_GUIDE_COMPLETE) > 0; }));
  ASSERT_TRUE(sees("Try again", 60));
  mend();
  EXPECT_TRUE(followToLesson(102));
  EXPECT_TRUE(serverKnows(101));
}

TEST_F(OpeningTest, WhoeverCannotBeginTheFirstBattleIsShownTheHarbour) {
  refuse(ProtocolIds::BATTLE_PVE_ASK);
  launch();
  ASSERT_TRUE(followUntil([&] { return isIn<HomeScene>(); }));
  EXPECT_TRUE(until([] { return all<WeakEffectComponent>().size() == 1; }));
  expectFreeScreen();
}

TEST_F(OpeningTest, AChangeOfSceneLeavesNothingOfALesson) {
  expectComplaint("CompleteAllScriptByException:121");
  launch();
  ASSERT_TRUE(followTo({121, 2}));
  wait(2);
  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10101));
  ASSERT_TRUE(reaches<BattleScene>());
  EXPECT_NE(place().lesson, 121);
  expectFreeScreen();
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
