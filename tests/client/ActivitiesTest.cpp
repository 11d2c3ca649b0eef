// Check-ins and activities in the whole client, against the demo server.
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/OnlineTimeModel.h"
#include "features/activities/CheckInController.h"
#include "features/activities/CheckInPopup.h"
#include "features/activities/CommunityPanel.h"
#include "features/activities/MonthCheckInPopups.h"
#include "features/activities/MysteryChestPanel.h"
#include "features/mail/MailModel.h"
#include "features/missions/SevenDayMissionPanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "net/ProtocolIds.h"
#include "tests/support/client/DrawnClientTest.h"
#include "ui/dialogs/ArenaHelpPanel.h"

namespace Kiv {
namespace {

using UI::ActivityPanel;

template <class Client>
struct WithActivities : Client {
  Ref<ActivityPanel> open() {
    this->tapText("Activities");
    return this->template waitFor<ActivityPanel>();
  }
  Ref<CheckInModel> model() { return this->mvc()->template Find<CheckInModel>(); }
  Ref<DAOGameAccount> account() { return this->mvc()->template Find<AccountModel>()->GameAccount; }
  int mailCount() { return this->mvc()->template Find<MailModel>()->mails.size(); }
  bool hasDot(ACTIVITY_TYPE kind) {
    auto tabs = this->template view<ActivityPanel>()->activityButtons;
    return tabs.find([&](const auto& tab) { return tab->Kind() == kind; })->Red->active();
  }
};

struct ActivityScreensTest : WithActivities<BothScreensTest> {};
ON_BOTH_SCREENS(ActivityScreensTest);

TEST_P(ActivityScreensTest, TheWeekBringsAPresentEveryDay) {
  playAsVeteran();
  auto panel = open();
  auto week = waitFor<UI::WeekCheckInPanel>();
  EXPECT_TRUE(hasDot(ACTIVITY_TYPE::DAILY));
  picture("activities, week");

  auto today = week->checkInItemViews[2];
  int wood = account()->wood;
  refuse(ProtocolIds::CYCLE_CHECK_IN);
  tap(today->ImageClip);
  EXPECT_TRUE(sees("That is not possible."));
  leaveUnanswered(ProtocolIds::CYCLE_CHECK_IN);
  tap(today->ImageClip);
  EXPECT_TRUE(sees("Try again", 60));
  mend();
  tapText("Try again");
  tap(waitFor<UI::CommRewardShowcase>()->BtnClose);
  EXPECT_EQ(account()->wood, wood + 600) << "the tenth day is the third of the second pool";
  EXPECT_TRUE(today->DoneCheckIn->active());
  EXPECT_FALSE(hasDot(ACTIVITY_TYPE::DAILY));
  EXPECT_TRUE(week->TextTime->text().starts_with("13:5"));

  tap(week->BtnDesc);
  EXPECT_TRUE(sees("Check in once a day"));
  waitFor<UI::ArenaHelpPanel>()->OnCloseWindow();
  tap(week->checkInItemViews[6]->ImageClip);
  EXPECT_TRUE(sees("Traveller's chest"));
  picture("activities, week, done");
}

TEST_P(ActivityScreensTest, ADayWithoutARewardTakesNothingFromTheOthers) {
  playAsVeteran();
  auto tables = Config::GameConfigMgr::Instance()->config();
  tables->CycleCheckIn.removeWhere([](const auto& row) { return row->day == 4; });
  Config::LoadedTables::use(make<Config::LoadedTables>(tables));
  open();
  auto week = waitFor<UI::WeekCheckInPanel>();
  EXPECT_EQ(week->checkInItemViews[3]->TextNum->text(), "");
  EXPECT_NE(week->checkInItemViews[4]->TextNum->text(), "");
  tap(week->checkInItemViews[3]->ImageClip);
  picture("activities, week with a gap");

  tap(week->checkInItemViews[2]->ImageClip);
  tap(waitFor<UI::CommRewardShowcase>()->BtnClose);
  EXPECT_TRUE(week->TextTime->text().starts_with("13:5"));
}

TEST_P(ActivityScreensTest, MissedDaysOfTheMonthCostGems) {
  playAsVeteran();
  auto panel = open();
  tapText("This month");
  auto month = waitFor<UI::MonthCheckInPanel>();
  auto tapDay = [&](int day) { tap(month->checkInItemViews[day - 1]->cell); };
  tapDay(3);
  EXPECT_TRUE(sees("Day 3 has to wait: day 1 comes next"));

  int gems = account()->gem;
  tapDay(1);
  auto reward = waitFor<UI::CheckInRewardPopup>();
  picture("activities, month, reward");
  tap(reward->BtnOK);
  EXPECT_EQ(account()->gem, gems) << "the first one is free";
  for (int price : {10, 20}) {
    tapDay(model()->monthDay() + 1);
    auto question = waitFor<UI::LateCheckInAskPopup>();
    EXPECT_EQ(question->TextCost->text(), std::to_string(price));
    if (price == 10) picture("activities, month, late");
    tap(question->BtnOK);
    tap(waitFor<UI::CheckInRewardPopup>()->BtnOK);
  }
  EXPECT_EQ(account()->gem, gems - 30);
  EXPECT_TRUE(month->checkInItemViews[3]->IsFreeDay->active());
  picture("activities, month");

  account()->gem = 49;
  tapDay(4);
  auto question = waitFor<UI::LateCheckInAskPopup>();
  EXPECT_TRUE(question->TextCost->text().starts_with("<color=red>"));
  tap(question->BtnOK);
  EXPECT_TRUE(sees("You need more gems."));
  EXPECT_EQ(timesAsked(ProtocolIds::MONTH_CHECK_IN), 3);

  tap(month->checkInItemViews.find([](const auto& day) { return day->ItemEffect->active(); })->cell);
  auto bundle = waitFor<UI::MonthCheckInGiftPackagePopup>();
  picture("activities, month, bundle");
  tap(bundle->BtnClose);
  tap(panel->CloseBtn);
  EXPECT_TRUE(closes<UI::MonthCheckInPanel>());
}

TEST_P(ActivityScreensTest, ChestsOpenInTheirTimeAndCommunitiesOnce) {
  playAsVeteran();
  open();
  tapText("Chests");
  auto chests = waitFor<UI::MysteryChestPanel>();
  picture("activities, chests locked");
  tap(chests->RewardChestBtn);
  EXPECT_TRUE(sees("00:05:5"));
  EXPECT_FALSE(hasDot(ACTIVITY_TYPE::CHEST));
  tap(chests->RewardChestBtn);
  EXPECT_EQ(timesAsked(ProtocolIds::ACTIVITY_REWORD), 0) << "it is not ready";

  sleepFor(360);
  int mails = mailCount();
  tap(chests->RewardChestBtn);
  picture("activities, chest opens", 0.3);
  EXPECT_TRUE(sees("waiting at the post office"));
  EXPECT_EQ(mailCount(), mails + 1);
  sleepFor(900);
  EXPECT_NEAR(chests->SliderStar1->fillAmount(), 0.5f, 0.01f);
  picture("activities, chests", 2);
  sleepFor(900);
  tap(chests->Chest4);
  EXPECT_FALSE(chests->chestInfoEffect->active()) << "only the second one is ready";
  tap(chests->DescBtn);
  picture("activities, chest rules");
  tap(chests->CloseButton);

  tapText("Community");
  auto community = waitFor<UI::CommunityPanel>();
  EXPECT_FALSE(chests->node().active());
  tap(community->RedditBtn);
  EXPECT_TRUE(until([&] { return community->Hooks[3]->running(); }));
  EXPECT_FALSE(community->Hooks[0]->running());
  EXPECT_EQ(phone->opened, List<std::string>{"https://meadow.example/reddit"});
  picture("activities, community", 2);
  tap(community->RedditBtn);
  EXPECT_TRUE(sees("You have this reward already."));
  EXPECT_EQ(mailCount(), mails + 2);
  tap(community->DiscordBtn);
  EXPECT_TRUE(until([&] { return community->Hooks[1]->running(); }));
  EXPECT_EQ(mailCount(), mails + 2) << "what waits unopened takes the next gift, too";

  tapText("First days");
  picture("activities, first days", 2);
}

struct ActivitiesTest : WithActivities<ClientTest> {};

TEST_F(ActivitiesTest, ASuccessThatBringsNothingIsTold) {
  constexpr int success = 0;
  playAsVeteran();
  expectComplaint("awardList");
  refuse(ProtocolIds::CYCLE_CHECK_IN, success);
  model()->WeekCheckin();
  EXPECT_TRUE(sees("Something went wrong."));
  wait(3);

  expectComplaint("activityId");
  refuse(ProtocolIds::ACTIVITY_REWORD, success);
  NotifyHelper::Send(GameNotifyIds::REQUEST_ACTIVITY_REWORD, "chest");
  EXPECT_TRUE(sees("Something went wrong."));
}

TEST_F(ActivitiesTest, InTheFirstWeekThePanelOpensByItself) {
  launch();
  ASSERT_TRUE(playToHome());
  wait(2);
  EXPECT_FALSE(view<ActivityPanel>()) << "the first day is done";
  quit();
  sleepFor(14 * 3600);  // until midnight UTC
  launch();
  ASSERT_TRUE(playToHome());
  auto week = waitFor<UI::WeekCheckInPanel>();
  ASSERT_TRUE(week);
  EXPECT_TRUE(week->checkInItemViews[1]->ImageEffect->active());
}

TEST_F(ActivitiesTest, WhoWaitsForMidnightGetsTheNewDaysPresent) {
  playAsVeteran();
  open();
  auto week = waitFor<UI::WeekCheckInPanel>();
  tap(week->checkInItemViews[2]->ImageClip);
  tap(waitFor<UI::CommRewardShowcase>()->BtnClose);
  EXPECT_FALSE(hasDot(ACTIVITY_TYPE::DAILY));
  sleepFor(14 * 3600);
  EXPECT_TRUE(until([&] { return week->checkInItemViews[3]->ImageEffect->active(); }));
  EXPECT_FALSE(week->TimeObj->active());
  EXPECT_TRUE(until([&] { return hasDot(ACTIVITY_TYPE::DAILY); }));
}

TEST_F(ActivitiesTest, DaysAndMonthsAreThoseOfTheServer) {
  world.pass(17 * 86'400);  // the device still says May
  playAsVeteran();
  EXPECT_EQ(model()->month(), 6);
  model()->MonthCheckIn(1);
  model()->WeekCheckin();
  wait();
  launch();
  ASSERT_TRUE(playToHome());
  wait();
  EXPECT_EQ(model()->monthDay(), 1);
  EXPECT_FALSE(model()->HasFreeMonthCheckIn());
  EXPECT_TRUE(model()->hasDoneWeekCheckIn);

  sleepFor(30 * 86'400);
  open();
  EXPECT_EQ(model()->month(), 7);
  EXPECT_EQ(model()->monthDay(), 0);
  EXPECT_FALSE(model()->hasDoneWeekCheckIn);
}

TEST_F(ActivitiesTest, ThisMonthGoesOnAtMidnight) {
  playAsVeteran();
  open();
  tap(waitFor<UI::CheckInPopup>()->BtnMonthCheckIn);
  auto month = waitFor<UI::MonthCheckInPanel>();
  std::string may = month->TextTitle->text();
  sleepFor(17 * 86'400);
  EXPECT_EQ(model()->month(), 6);
  EXPECT_NE(month->TextTitle->text(), may);
  EXPECT_TRUE(month->checkInItemViews[0]->IsFreeDay->active());
}

TEST_F(ActivitiesTest, WithoutAnyTabTheDailyCheckInIsOpen) {
  playAsVeteran();
  for (auto& activity : *model()->configActivities) activity->endTime = "0";
  auto panel = open();
  EXPECT_TRUE(panel->activityButtons.empty());
  EXPECT_TRUE(waitFor<UI::WeekCheckInPanel>());
}

TEST_F(ActivitiesTest, AJumpOpensItsTabAndOnlyTheLastChoiceShows) {
  playAsVeteran();
  auto jump = make<ConfigJumpPoint>();
  jump->level1 = int(ACTIVITY_TYPE::SEVENDAYS);
  NotifyHelper::Send(GameNotifyIds::SHOW_CHECK_IN, jump);
  ASSERT_TRUE(until([&] { return bool(mvc()->Find<IActivityCentre>()->GetActivityPanel()); }));
  auto panel = view<ActivityPanel>();
  EXPECT_EQ(panel->CurrentTabIndex, ACTIVITY_TYPE::SEVENDAYS);
  app->frame();
  for (int kind : {1, 2, 4}) panel->TabChange(kind);
  wait();
  auto shown = panel->SubPanels->children().where([](const Ref<Node>& tab) { return tab->active(); });
  ASSERT_EQ(shown.size(), 1);
  EXPECT_EQ(shown[0], view<UI::CommunityPanel>()->root());

  jump->level1 = 77;
  NotifyHelper::Send(GameNotifyIds::SHOW_CHECK_IN, jump);
  wait();
  EXPECT_EQ(panel->CurrentTabIndex, panel->activityButtons.first()->Kind()) << "there is no such tab";

  NotifyHelper::Send(GameNotifyIds::CLOSE_ACTIVITY_PANEL);
  EXPECT_TRUE(closes<ActivityPanel>());
  EXPECT_TRUE(open());
}

TEST_F(ActivitiesTest, WhileTheListIsLateTheScreenSaysSo) {
  playAsVeteran();
  auto waitForList = [this] {
    model()->configActivities.reset();
    model()->isListAwaited = true;
    tapText("Activities");
  };
  waitForList();
  EXPECT_TRUE(sees("Loading"));
  EXPECT_TRUE(gate().closed());
  model()->RequestActivityList();
  auto panel = waitFor<ActivityPanel>();
  ASSERT_TRUE(panel);
  EXPECT_FALSE(gate().closed());
  tap(panel->CloseBtn);
  closes<ActivityPanel>();

  waitForList();
  UI::Ask::Confirm("Another question", {});
  tapText("Yes");
  model()->RequestActivityList();
  wait(2);
  EXPECT_FALSE(view<ActivityPanel>()) << "by then he may be at something else";
}

TEST_F(ActivitiesTest, TimeOnlineIsCountedBetweenHeartbeatsAndByThem) {
  playAsVeteran();
  auto online = mvc()->Find<OnlineTimeModel>();
  EXPECT_EQ(online->onlineDay(), 1);
  ASSERT_TRUE(until([&] { return account()->flags->onlineTime > 0; }, 35));
  int64_t counted = account()->flags->onlineTime;
  EXPECT_NEAR(counted, 30'000, 1500);
  EXPECT_EQ(account()->dayFlags->onlineTime, counted);
  wait(2);
  online->Pause();
  wait(3);
  online->Resume();
  wait(1);
  EXPECT_NEAR(online->onlineTime(), counted + 3000, 200);
}

}  // namespace
}  // namespace Kiv
