// The ways through the login scene that a guest on a good line does not take.
#include "battle/BattleScene.h"
#include "features/home/HomePanel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "net/ProtocolIds.h"
#include "startup/for_scripts/TaskRegisterModels.h"
#include "startup/scenes/CommLoadingController.h"
#include "tests/support/client/ClientTest.h"
#include "tests/support/client/OutsideServices.h"

#include <fstream>

namespace Kiv {
namespace {

struct LoginTest : ClientTest {
  OutsideServices services;
  std::string news = "[]";
  std::map<std::string, std::string>
      written;          // what login replies say in place of something else; {0} changes
  int miswritten = 99;  // how many of them

  WebAnswer answer(const WebRequest& request) override {
    if (request.url.find("announcement") != std::string::npos)
      return {.status = 200, .body = R"({"code": 0, "data": )" + news + "}"};
    WebAnswer reply = ClientTest::answer(request);
    if (header(request, "p") == "10002" && miswritten-- > 0)
      for (auto& [from, to] : written) reply.body = replaced(reply.body, from, format(to, miswritten));
    return reply;
  }
  int openAnnouncements() {
    return mvc()->FindAll([](IMVCComponent& each) { return dynamic_cast<AnnouncementPanel*>(&each); }).size();
  }
};

TEST_F(LoginTest, WhoComesBackWithoutAnAnswerOfTheSocialServiceHasHisButtons) {
  services.social->hesitates = true;
  launch();
  auto panel = waitFor<LoginPanel>();
  tap(panel->BtnFBLogin);
  EXPECT_FALSE(loginButton());
  sleepFor(30);
  ASSERT_TRUE(until([this] { return bool(loginButton()); }));
  EXPECT_TRUE(playToHome());
}

TEST_F(LoginTest, WhomTheServerDoesNotKnowMayBeginAnew) {
  launch();
  ASSERT_TRUE(playToHome());
  std::string before = preferences().text("wex.guest.account.id");
  quit();
  world.accounts().clear();
  launch();
  EXPECT_TRUE(sees("This server does not know your account.", 20));
  EXPECT_EQ(preferences().text("wex.guest.account.id"), before);
  auto panel = waitFor<LoginPanel>();
  tap(panel->BtnContinue);
  EXPECT_TRUE(sees("This server does not know your account."));
  tap(panel->BtnGuestLogin);
  EXPECT_TRUE(playToHome());
  EXPECT_NE(preferences().text("wex.guest.account.id"), before);
}

TEST_F(LoginTest, OnlyTheSameAnswerTwiceMakesSomebodyElseOfThePlayer) {
  auto stored = [] { return preferences().text("wex.guest.account.id"); };
  launch();
  ASSERT_TRUE(playToHome());
  std::string own = stored();
  written = {{"\"" + own + "\"", "\"987654\""}};
  miswritten = 1;
  launch();
  EXPECT_TRUE(playToHome());
  EXPECT_EQ(stored(), own);
  miswritten = 2;
  launch();
  EXPECT_TRUE(until([&] { return stored() == "987654"; })) << "the server stands by it";
}

TEST_F(LoginTest, WhoGetsAnotherNameEachTimeMayBeginAnew) {
  launch();
  ASSERT_TRUE(playToHome());
  written = {{"\"" + preferences().text("wex.guest.account.id") + "\"", "\"98765{0}\""}};
  miswritten = 2;
  launch();
  EXPECT_TRUE(sees("This server does not know your account.", 20));
  tap(waitFor<LoginPanel>()->BtnGuestLogin);
  EXPECT_TRUE(playToHome());
}

TEST_F(LoginTest, APlayerWithoutANameComesIn) {
  written = {{"\"name\":", "\"unread\":"}};
  launch();
  EXPECT_TRUE(playToHome());
}

TEST_F(LoginTest, WhomTheDeviceCannotStoreIsToldAtOnce) {
  expectComplaint("cannot write");
  launch();
  auto panel = waitFor<LoginPanel>();
  std::filesystem::path aside = saved_.string() + " aside";
  std::filesystem::rename(saved_, aside);
  std::ofstream(saved_) << "in the folder's place, since rights do not bind every user";
  tap(panel->BtnGuestLogin);
  ASSERT_TRUE(sees("the storage is full"));
  tapText("Try again");
  ASSERT_TRUE(sees("the storage is full"));
  tapText("Play anyway");
  EXPECT_TRUE(playToHome());

  std::filesystem::remove(saved_);
  std::filesystem::rename(aside, saved_);
  wait(11);
  std::string file = saved().read("preferences.json").orElse("");
  EXPECT_NE(file.find(mvc()->Find<AccountModel>()->uuid), file.npos) << "as soon as there is room";
}

TEST_F(LoginTest, AnnouncementsForThisDeviceStandInTheirOrderInOnePanel) {
  news = R"([{"id": "1", "type": 1, "showType": 3, "order": 1, "title": "third"},
             {"id": "2", "type": 2, "platform": 1, "title": "for other devices"},
             {"id": "3", "type": 1, "showType": 3, "order": 1, "platform": 2, "title": "second"},
             {"id": "0", "type": 1, "showType": 2, "order": 5, "title": "first"}])";
  launch();
  auto panel = waitFor<AnnouncementPanel>();
  ASSERT_TRUE(panel);
  std::string titles;
  for (int i = 0; i < panel->Content->childCount(); i += 2)
    titles += panel->Content->child(i)->component<Text>()->text() + " ";
  EXPECT_EQ(titles, "first second third ");
  Node::create("Picture", panel->Content.get())->moveToBack();
  panel->Refresh();
  EXPECT_EQ(panel->TxtTittle->text(), "first") << "whatever else the layout has there";

  tap(panel->BtnClose);
  NotifyHelper::Send(GameNotifyIds::LOGIN_SHOWUP);
  NotifyHelper::Send(GameNotifyIds::ANNOUNCEMENT_ACQUIRED);
  wait();
  EXPECT_EQ(openAnnouncements(), 1);
}

TEST_F(LoginTest, TheFirstBattleIsLoadedBehindTheStory) {
  launch();
  ASSERT_TRUE(playToHome());
  auto account = mvc()->Find<AccountModel>()->GameAccount;
  account->level = 1;
  account->exp = 0;
  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10101));
  ASSERT_TRUE(until([this] { return isIn<BattleScene>(); }));
  auto loading = view<CommLoading>();
  ASSERT_TRUE(loading) << "the battle takes it away itself";
  EXPECT_TRUE(loading->FirstBattleLoadingText->running());
  EXPECT_FALSE(loading->Tips->running());
  EXPECT_TRUE(closes<CommLoading>());
}

TEST_F(LoginTest, TheLoadingPictureComesAtOnceAndAloneTellsToWait) {
  launch();
  ASSERT_TRUE(playToHome());
  NotifyHelper::ChangeScene(SceneOf(SceneRole::StageMap));  // it takes a second at least
  ASSERT_TRUE(until([this] { return !view<HomePanel>(); }));
  EXPECT_TRUE(findNode("ImgDefaultBg")) << "in the very frame in which the old scene's screens go";
  ASSERT_TRUE(until([this] { return bool(view<CommLoading>()); }));
  auto request = make<Object>();
  NotifyHelper::Send(GameNotifyIds::SCENE_LOCK, request);
  auto turns = [] { return bool(findNode("Elves")); };
  EXPECT_TRUE(until([&] { return turns() || !view<CommLoading>(); }));
  EXPECT_FALSE(turns());
  EXPECT_TRUE(until(turns, 2)) << "the request goes on";
}

TEST_F(LoginTest, ASceneThatCannotBeShownLeadsBackToTheLogin) {
  expectComplaint("without a battle");
  launch();
  ASSERT_TRUE(playToHome());
  NotifyHelper::ChangeScene<BattleScene>("no battle");
  ASSERT_TRUE(waitFor<LoginPanel>());
  EXPECT_TRUE(playToHome());
}

TEST_F(LoginTest, ATaskHandsOutTheAccountToo) {
  playAsVeteran();
  int before = timesAsked(ProtocolIds::LOGIN_GAME_UPDATE);
  auto group = make<TaskGroup>();
  group->tasks = {make<Startup::TaskRegisterModels>()};
  group->Execute();
  wait();
  EXPECT_EQ(group->errorMsg, "");
  EXPECT_EQ(timesAsked(ProtocolIds::LOGIN_GAME_UPDATE), before + 1);
}

}  // namespace
}  // namespace Kiv
