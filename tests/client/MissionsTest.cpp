// The player's goals in the whole client, against the demo server. Pictures go to build/pictures.
#include "features/activities/shared/ActivityPanel.h"
#include "features/heroes/npc/NPCPanel.h"
#include "features/heroes/shared/NpcObtainTips.h"
#include "features/missions/AchievementController.h"
#include "features/missions/AchievementPopup.h"
#include "features/missions/MissionController.h"
#include "features/missions/MissionPopUp.h"
#include "features/missions/MissionSidePanel.h"
#include "features/missions/SevenDayMissionPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "net/ProtocolIds.h"
#include "startup/login/AnnouncementController.h"
#include "startup/login/LoginController.h"
#include "tests/support/client/DrawnClientTest.h"

namespace Kiv {
namespace {

struct MissionsTest : DrawnClientTest {
  void SetUp() override {
    launch();
    ASSERT_TRUE(playToHome());
    app->frame(10);
    missions = mvc()->Find<MissionModel>();
    ASSERT_TRUE(missions);
  }

  template <class View>
  Ref<View> open(NotifyId id, Value data = {}) {
    NotifyHelper::Send(id, data);
    return waitFor<View>();
  }
  /// As if the battle had been played.
  void winStage(int stage) {
    missions->Post(ProtocolIds::BATTLE_PVE_ASK, {"configId", stage});
    missions->Post(ProtocolIds::BATTLE_PVE_RESULT_SUBMIT, {"configId", stage, "result", 1, "stars", 3});
    app->frame(10);
  }
  Ref<UI::CommRewardShowcase> rewards() { return waitFor<UI::CommRewardShowcase>(); }

  Ref<MissionModel> missions;
};

TEST_F(MissionsTest, TheStoryGoesOnWithEveryClaim) {
  auto popup = open<UI::MissionPopUp>(GameNotifyIds::SHOW_MISSION);
  ASSERT_TRUE(popup);
  EXPECT_EQ(missions->GetOngoingMainMission()->configId, 1);
  EXPECT_TRUE(popup->BtnGo->running());
  picture("goals, story");

  winStage(10101);
  EXPECT_TRUE(popup->BtnReceive->running()) << "the open pop-up hears of it";
  picture("goals, story, complete");
  breakAt("p=10058", {.status = 500});
  popup->BtnReceive->clicked({});
  EXPECT_FALSE(popup->BtnReceive->running());
  ASSERT_TRUE(until([&] { return popup->BtnReceive->running(); })) << "it can be claimed again";
  mend();
  app->frame(30);  // the player is told
  auto views = mvc()->Find<Utils::MVCViewManager>();
  views->CloseView(views->FindView([&](const MVCViewBase& each) {
    return each.UIAttr()->IsPop && popup.get() != &each;
  }));
  popup->BtnReceive->clicked({});
  ASSERT_TRUE(rewards());
  picture("goals, story, rewards");
  rewards()->BtnClose->clicked({});
  EXPECT_EQ(missions->GetOngoingMainMission()->configId, 2);
  EXPECT_TRUE(missions->IsMainDone(1));

  for (int stage : {10102, 10103}) {
    winStage(stage);
    popup->BtnReceive->clicked({});
    app->frame(30);
    ASSERT_TRUE(rewards());
    if (stage == 10102) rewards()->BtnClose->clicked({});
  }
  auto friendship = waitFor<UI::NpcObtainTips>();
  ASSERT_TRUE(friendship) << "that was the last heart";
  picture("goals, story, last heart");
  EXPECT_FALSE(view<UI::MissionPopUp>());
  friendship->BtnCheckOut->clicked({});
  ASSERT_TRUE(waitFor<UI::NPCPanel>());
  EXPECT_FALSE(view<UI::NpcObtainTips>());
}

TEST_F(MissionsTest, TheServerCountsWhatOnlyItSees) {
  auto spare = mvc()->Find<AccountModel>()->GameAccount->equipments.last();
  missions->Post(ProtocolIds::EQUIP_ENHANCE, {"id", spare->id});
  app->frame(10);
  EXPECT_TRUE(missions->hasNewDailyMission());
  auto sharp = missions->GetMajorMissions().find([](const Ref<DAOMissionInfo>& each) {
    return each->configId == 12;
  });
  EXPECT_EQ(sharp->targetCount, 1);
}

TEST_F(MissionsTest, EveryDayBringsNewMissions) {
  winStage(10101);
  winStage(10101);
  missions->RequestClaim(missions->GetDailyMissions()[0], {});
  app->frame(10);
  EXPECT_FALSE(missions->hasNewDailyMission());
  world.pass(86'400);
  launch();
  ASSERT_TRUE(reaches<HomeScene>());
  missions = mvc()->Find<MissionModel>();
  EXPECT_EQ(missions->GetDailyMissions().size(), 4);
  EXPECT_FALSE(missions->GetDailyMissions().any([](const Ref<DAOMissionInfo>& each) {
    return each->claimed;
  }));
  EXPECT_TRUE(missions->hasNewMajorMission()) << "the story waits";
  auto firstDays = mvc()->Find<SevenDayMissionModel>();
  EXPECT_EQ(firstDays->CheckOpeningDay(), 2);
  NotifyHelper::ChangeScene<HomeScene>();
  app->frame(5);
  ASSERT_TRUE(reaches<HomeScene>());
  EXPECT_EQ(mvc()->Find<SevenDayMissionModel>(), firstDays) << "it stays until the logout";
}

TEST_F(MissionsTest, TheDayHasMissionsAndChests) {
  auto daily = make<ConfigJumpPoint>();
  daily->level1 = UI::MissionPopUp::DAILY_PANEL;
  auto popup = open<UI::MissionPopUp>(GameNotifyIds::SHOW_MISSION, daily);
  ASSERT_TRUE(popup);
  winStage(10101);
  winStage(10101);
  ASSERT_TRUE(missions->hasNewDailyMission());
  picture("goals, day");
  auto first = popup->DailyScroller->GetItemByIndex(0).to<UI::DailyMissionItem>();
  first->BtnDailyReceive->clicked({});
  picture("goals, day, score flies");
  ASSERT_TRUE(rewards());
  rewards()->BtnClose->clicked({});
  app->frame(20);
  EXPECT_GT(popup->ImageProgress->fillAmount(), 0.2f);
  clicks(popup->DailyReward0->child("NormalCaseMask")).clicked({});
  ASSERT_TRUE(rewards()) << "the chest opens";
  rewards()->BtnClose->clicked({});
  picture("goals, day, chest");
}

TEST_F(MissionsTest, AchievementsBringScore) {
  auto model = mvc()->Find<AchievementModel>();
  for (int i = 0; i < 5; ++i) winStage(10101);
  auto popup = open<UI::AchievementPopup>(GameNotifyIds::SHOW_ACHIEVEMENT);
  ASSERT_TRUE(popup);
  picture("goals, achievements");
  auto first = popup->Scroller->GetItemByIndex(0).to<UI::AchievementItem>();
  ASSERT_TRUE(first->BtnReceive->running());
  first->BtnReceive->clicked({});
  ASSERT_TRUE(rewards());
  rewards()->BtnClose->clicked({});
  EXPECT_EQ(model->GetScore(), 10);
  EXPECT_FALSE(first->BtnReceive->running());
  popup->BtnInfo->clicked({});
  ASSERT_TRUE(waitFor<UI::AchievementInfoPopup>());
  picture("goals, achievement score");
}

TEST_F(MissionsTest, TheFirstDaysOpenOneAfterAnother) {
  ASSERT_TRUE(open<UI::ActivityPanel>(GameNotifyIds::SHOW_CHECK_IN));
  tapText("First days");
  auto panel = waitFor<UI::SevenDayMissionPanel>();
  ASSERT_TRUE(panel);
  picture("goals, first days");
  tapText("Day 2");
  EXPECT_TRUE(sees("This opens on day 2."));

  tapText("Claim");
  tap(rewards()->BtnClose);
  EXPECT_EQ(timesAsked(ProtocolIds::ACHIEVEMENT_REWARD), 1);

  tapText("Check-in");
  EXPECT_FALSE(panel->node().active());
  tapText("First days");
  EXPECT_TRUE(panel->node().active());
}

TEST_F(MissionsTest, TheHomeScreenHintsAtTheStory) {
  auto panel = waitFor<UI::MissionSidePanel>();
  ASSERT_TRUE(panel);
  EXPECT_FALSE(panel->ImgReddot->running());
  winStage(10101);
  EXPECT_TRUE(panel->ImgDone->running());
  EXPECT_EQ(panel->TxtReddot->text(), "!");
  picture("goals, hint");
  clicks(panel->ImgBg->node()).clicked({});
  EXPECT_TRUE(waitFor<UI::MissionPopUp>());
}

}  // namespace
}  // namespace Kiv
