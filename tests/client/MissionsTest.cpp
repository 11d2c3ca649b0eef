// The player's goals in the whole client, against the demo server. Pictures go to build/pictures.
#include "config/GameConfigMgr.h"
#include "features/activities/shared/ActivityPanel.h"
#include "features/heroes/npc/NPCPanel.h"
#include "features/heroes/shared/NpcObtainTips.h"
#include "features/home/HomePopMenu.h"
#include "features/missions/AchievementPopup.h"
#include "features/missions/MissionPopUp.h"
#include "features/missions/MissionSidePanel.h"
#include "features/missions/SevenDayMissionPanel.h"
#include "features/stages/QuestPanel.h"
#include "features/stages/shared/SceneQuest.h"
#include "features/stages/StageInfoPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "net/ProtocolIds.h"
#include "tests/support/client/DrawnClientTest.h"

namespace Kiv {
namespace {

template <class Fixture>
struct WithGoals : Fixture {
  void SetUp() override {
    this->launch();
    ASSERT_TRUE(this->playToHome());
    this->wait();
  }

  Ref<MissionModel> missions() { return this->mvc()->template Find<MissionModel>(); }
  /// As if the battle had been played.
  void winStage(int stage) {
    missions()->Post(ProtocolIds::BATTLE_PVE_ASK, {"configId", stage});
    missions()->Post(ProtocolIds::BATTLE_PVE_RESULT_SUBMIT, {"configId", stage, "result", 1, "stars", 3});
    this->wait();
  }
  void takeRewards() {
    auto showcase = this->template waitFor<CommRewardShowcase>();
    ASSERT_TRUE(showcase);
    this->tap(showcase->BtnClose);
    ASSERT_TRUE(this->template closes<CommRewardShowcase>());
  }

  Ref<MissionPopUp> openStory() {
    this->tap(this->template waitFor<MissionSidePanel>()->ImgBg);
    return this->template waitFor<MissionPopUp>();
  }
  /// A side mission that begins meanwhile draws the eye to itself.
  void readStory() {
    auto popup = this->template view<MissionPopUp>();
    if (popup->MainItemNormal->running()) this->tap(popup->MainItemNormal);
  }
  Ref<MissionPopUp> openDay() {
    auto popup = openStory();
    this->tap(popup->TogDaily);
    return popup;
  }
  Ref<AchievementPopup> openAchievements() {
    NotifyHelper::Send(GameNotifyIds::SHOW_ACHIEVEMENT);
    return this->template waitFor<AchievementPopup>();
  }
  Ref<SevenDayMissionPanel> openFirstDays() {
    NotifyHelper::Send(GameNotifyIds::SHOW_CHECK_IN);
    this->template waitFor<ActivityPanel>();
    this->tapText("First days");
    return this->template waitFor<SevenDayMissionPanel>();
  }
  template <class Cell>
  static Ref<Cell> cell(const Ref<UIScroller>& list, int row) {
    return list->GetItemByIndex(row).as<Cell>();
  }
};

struct MissionScreensTest : WithGoals<BothScreensTest> {};
ON_BOTH_SCREENS(MissionScreensTest);

TEST_P(MissionScreensTest, TheStoryGoesOnWithEveryClaim) {
  auto popup = openStory();
  EXPECT_TRUE(popup->BtnGo->running());
  picture("goals, story");

  winStage(10101);
  EXPECT_TRUE(popup->BtnReceive->running()) << "the open pop-up hears of it";
  refuse(ProtocolIds::MISSION_MAIN_REWARD);
  tap(popup->BtnReceive);
  EXPECT_TRUE(sees("That is not possible."));
  leaveUnanswered(ProtocolIds::MISSION_MAIN_REWARD);
  tap(popup->BtnReceive);
  ASSERT_TRUE(sees("Try again", 60));
  mend();
  tapText("Try again");
  takeRewards();
  EXPECT_EQ(missions()->GetOngoingMainMission()->configId, 2);

  for (int stage : {10102, 10103}) {
    winStage(stage);
    readStory();
    tap(popup->BtnReceive);
    takeRewards();
  }
  auto friendship = waitFor<NpcObtainTips>();
  ASSERT_TRUE(friendship) << "that was the last heart";
  picture("goals, story, last heart");
  EXPECT_FALSE(view<MissionPopUp>());
  tap(friendship->BtnCheckOut);
  ASSERT_TRUE(waitFor<NPCPanel>());
  EXPECT_FALSE(view<NpcObtainTips>());
}

TEST_P(MissionScreensTest, TheDayHasMissionsAndChests) {
  winStage(10101);
  winStage(10101);
  auto popup = openDay();
  auto chest = popup->DailyReward0->child("NormalCaseMask");
  picture("goals, day");
  tap(chest);
  EXPECT_TRUE(sees("Your score is not high enough yet."));

  tap(cell<DailyMissionItem>(popup->DailyScroller, 0)->BtnDailyReceive);
  takeRewards();
  EXPECT_FLOAT_EQ(popup->ImageProgress->fillAmount(), 0.25f);
  tap(popup->DailyReward0->child("VipCaseMask"));
  EXPECT_TRUE(sees("This one is for VIP members."));
  refuse(ProtocolIds::REQUEST_CLAIM_DAILY_SCORE_CHEST);
  tap(chest);
  EXPECT_TRUE(sees("That is not possible."));
  mend();
  tap(chest);
  takeRewards();
  EXPECT_TRUE(popup->DailyReward0->child("NormalCase2")->active());
  tap(chest);
  picture("goals, day, chest", 3);
  EXPECT_EQ(timesAsked(ProtocolIds::REQUEST_CLAIM_DAILY_SCORE_CHEST), 2) << "an empty chest stays shut";
}

TEST_P(MissionScreensTest, AchievementsBringScore) {
  for (int i = 0; i < 5; ++i) winStage(10101);
  auto popup = openAchievements();
  picture("goals, achievements");
  auto first = cell<AchievementItem>(popup->Scroller, 0);
  tap(first->BtnReceive);
  takeRewards();
  EXPECT_EQ(popup->TxtScoreProg->text(), "10/30");
  EXPECT_EQ(first->TxtProg->text(), "5/20");

  tap(popup->BtnInfo);
  auto ladder = waitFor<AchievementInfoPopup>();
  picture("goals, achievement score");
  tap(ladder->BtnClose);

  auto score = mvc()->Find<AchievementModel>()->GetAchievement(AchievementModel::ACHIEVEMENT_SCORE_ID);
  score->claimedLevel = GameConfigMgr::Instance()->achievementScores().size() - 1;
  popup->UpdateAchievementScore();
  EXPECT_TRUE(sees("The last step brought"));
  tap(popup->BtnClose);
  EXPECT_TRUE(closes<AchievementPopup>());
}

TEST_P(MissionScreensTest, TheFirstDaysOpenOneAfterAnother) {
  auto panel = openFirstDays();
  picture("goals, first days");
  tapText("Day 2");
  EXPECT_TRUE(sees("This opens on day 2."));

  auto heroes = cell<SevenDayMissionItem>(panel->Scroller, 0);
  tap(heroes->BtnClaim);
  takeRewards();
  EXPECT_EQ(heroes->TxtIndex->text(), "(2/3)");

  tapText("Check-in");
  EXPECT_FALSE(panel->node().active());
  tapText("First days");
  EXPECT_TRUE(until([&] { return panel->node().active(); }));

  sleepFor(86'400);
  wait(2);
  tapText("Day 2");
  tap(cell<SevenDayMissionItem>(panel->Scroller, 0)->BtnGo);
  EXPECT_TRUE(reaches<Scene::SceneQuest>());
}

struct MissionsTest : WithGoals<DrawnClientTest> {};

TEST_F(MissionsTest, GoLeadsToTheFirstStage) {
  tap(openStory()->BtnGo);
  ASSERT_TRUE(reaches<Scene::SceneQuest>());
  picture("goals, go", 2);
  EXPECT_FALSE(view<MissionPopUp>());
}

TEST_F(MissionsTest, GoMovesAMapThatIsOpen) {
  NotifyHelper::ChangeScene<Scene::SceneQuest>();
  ASSERT_TRUE(reaches<Scene::SceneQuest>());
  auto map = waitFor<QuestPanel>();
  ASSERT_TRUE(map);
  map->GoDungeon(map->chapterInfo());
  EXPECT_TRUE(sees("Clear the old orchard")) << "as the menu at home says";
  NotifyHelper::Send(GameNotifyIds::SHOW_MISSION);
  tap(waitFor<MissionPopUp>()->BtnGo);
  auto stage = waitFor<StageInfoPanel>();
  ASSERT_TRUE(stage);
  EXPECT_EQ(stage->Data().to<Ref<StageInfo>>()->configStage->stage, 1);
}

TEST_F(MissionsTest, GoOpensTheBuildingThatIsMeant) {
  constexpr int castle = 13;
  NotifyHelper::Send(GameNotifyIds::JUMP_2_UI, castle);
  auto menu = waitFor<HomePopMenu>();
  ASSERT_TRUE(menu);
  EXPECT_EQ(menu->Build->Category(), BUILD_CATEGORY::CASTLE);
}

TEST_F(MissionsTest, TheEndOfTheStoryWaitsForNobody) {
  auto story = missions()->GetOngoingMainMission();
  mvc()->Find<AccountModel>()->GameAccount->missions.removeWhere([&](auto& each) { return each != story; });
  story->complete = story->claimed = true;
  auto popup = openStory();
  EXPECT_EQ(popup->TxtProgress->text(), "<color=#4df775>Done</color>");
  NotifyHelper::Send(GameNotifyIds::S2C_SYNC_MISSION, ChunkOp::CHUNK_OPERATION_MODIFY, story);
  wait();
  EXPECT_FALSE(view<MissionSidePanel>()->ImgDone->running());
  picture("goals, the end of the story");
}

TEST_F(MissionsTest, EveryGoalOfTheDemoHasAPlaceToGo) {
  auto tables = GameConfigMgr::Instance();
  auto document = tables->config();
  for (const auto& [id, mission] : document->Mission)
    EXPECT_TRUE(tables->FindJumpPoint(mission->jumpPoint)) << id;
  for (const auto& group : document->DayMission)
    for (const auto& mission : group->infos)
      EXPECT_TRUE(tables->FindJumpPoint(mission->jumpPoint)) << mission->id;
  for (const auto& mission : document->SevenDayMission)
    for (const auto& level : mission->levels)
      EXPECT_TRUE(tables->FindJumpPoint(level->jumpPoint)) << mission->id;
}

TEST_F(MissionsTest, EveryJumpToTheMissionsNamesOneOfTheirTabs) {
  for (const auto& [id, point] : GameConfigMgr::Instance()->jumpPoint())
    if (point->uiMsg == "SHOW_MISSION") EXPECT_TRUE(point->level1 == 1 || point->level1 == 2) << id;
}

TEST_F(MissionsTest, RewardsAreShownThoughThePopUpClosesWhileTheyFly) {
  winStage(10101);
  winStage(10101);
  for (bool isDaily : {false, true}) {
    auto popup = isDaily ? openDay() : openStory();
    int waiting = missions()->redDotCount();
    tap(isDaily ? *cell<DailyMissionItem>(popup->DailyScroller, 0)->BtnDailyReceive : *popup->BtnReceive);
    ASSERT_TRUE(until([&] { return missions()->redDotCount() < waiting; }));
    ASSERT_FALSE(view<CommRewardShowcase>());
    popup->OnCloseClick();
    takeRewards();
  }
}

TEST_F(MissionsTest, WhoTapsClaimTwiceGetsHisRewardsAndStays) {
  int stage = 10101;
  for (double between : {0.2, 0.35, 0.5}) {
    winStage(stage++);
    if (!view<MissionPopUp>()) openStory();
    readStory();
    Vec2 claim = reach(view<MissionPopUp>()->BtnReceive->node());
    app->tap(claim);
    wait(between);
    app->tap(claim);
    takeRewards();
    EXPECT_TRUE(isIn<HomeScene>()) << "after " << between << " s";
  }
}

TEST_F(MissionsTest, WhatALostAnswerHasChangedIsSeenSoonAfter) {
  winStage(10101);
  auto popup = openStory();
  leaveUnanswered(ProtocolIds::MISSION_MAIN_REWARD);
  tap(popup->BtnReceive);
  ASSERT_TRUE(sees("Try again", 60));
  onServer().data["coin"] = 4711;
  refuse(ProtocolIds::MISSION_MAIN_REWARD);
  tapText("Try again");
  EXPECT_TRUE(until([&] { return mvc()->Find<AccountModel>()->GameAccount->coin == 4711; }, 40));
}

TEST_F(MissionsTest, TheServerCountsWhatOnlyItSees) {
  auto spare = mvc()->Find<AccountModel>()->GameAccount->equipments.last();
  missions()->Post(ProtocolIds::EQUIP_ENHANCE, {"id", spare->id});
  EXPECT_TRUE(openStory()->IconRedDaily->running());
  auto care = missions()->GetDailyMissions().find([](auto& each) { return each->complete; });
  ASSERT_TRUE(care);
  EXPECT_EQ(care->DailyConfig()->target, MissionTarget::MISSION_TARGET_EQUIP_ENHANCE);
}

TEST_F(MissionsTest, ANewDayComesToAnOpenList) {
  winStage(10101);
  winStage(10101);
  auto popup = openDay();
  tap(cell<DailyMissionItem>(popup->DailyScroller, 0)->BtnDailyReceive);
  takeRewards();
  tap(popup->DailyReward0->child("NormalCaseMask"));
  takeRewards();

  sleepFor(86'400);
  EXPECT_TRUE(until([&] { return popup->ImageProgress->fillAmount() == 0; }, 35))
      << "with the next heartbeat";
  EXPECT_FALSE(popup->DailyReward0->child("NormalCase2")->active());
  EXPECT_EQ(missions()->GetDailyMissions().count([](const auto& each) { return !each->claimed; }), 4);
  EXPECT_FALSE(cell<DailyMissionItem>(popup->DailyScroller, 0)->BtnDailyReceive->running());
}

TEST_F(MissionsTest, EveryDayBringsNewMissions) {
  winStage(10101);
  winStage(10101);
  missions()->RequestClaim(missions()->GetDailyMissions()[0], {});
  wait();
  EXPECT_FALSE(missions()->hasNewDailyMission());
  world.pass(86'400);
  launch();
  ASSERT_TRUE(reaches<HomeScene>());
  EXPECT_EQ(missions()->GetDailyMissions().count([](const auto& each) { return !each->claimed; }), 4);
  EXPECT_TRUE(missions()->hasNewMajorMission()) << "the story waits";
  auto firstDays = mvc()->Find<SevenDayMissionModel>();
  EXPECT_EQ(firstDays->CheckOpeningDay(), 2);
  NotifyHelper::ChangeScene<HomeScene>();
  app->frame(5);
  ASSERT_TRUE(reaches<HomeScene>());
  EXPECT_EQ(mvc()->Find<SevenDayMissionModel>(), firstDays) << "it stays until the logout";
}

TEST_F(MissionsTest, AWorldWithoutAScoreLadderOffersNone) {
  GameConfigMgr::Instance()->config()->AchievementScores.clear();
  EXPECT_FALSE(openAchievements()->BtnReceive->running());
}

TEST_F(MissionsTest, TheHomeScreenHintsAtTheStory) {
  auto panel = waitFor<MissionSidePanel>();
  ASSERT_TRUE(panel);
  EXPECT_FALSE(panel->ImgReddot->running());
  winStage(10101);
  EXPECT_TRUE(panel->ImgDone->running());
  EXPECT_EQ(panel->TxtReddot->text(), "!");
  picture("goals, hint");
}

}  // namespace
}  // namespace Kiv
