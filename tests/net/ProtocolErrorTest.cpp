/*
 * Checks what ProtocolErrorController offers the player when requests fail: a popup, a question or
 * the end of the session, and which scene follows. Most tests hand it invented responses through
 * fail; where a repeated or successful request matters, a LocalServer answers real ones. The
 * fixture counts notifications and keeps the last argument of each, so a test can fetch a dialog,
 * press its buttons through onYes or onCancel and see what is sent next. What follows a button may
 * need some frames or a waitFor before it can be seen.
 */
#include "net/ProtocolErrorController.h"
#include "net/ProtocolIds.h"
#include "tests/support/net/NetTest.h"

#include "framework/IAccount.h"
#include "framework/messages/NotifyIds.h"
#include "framework/messages/SceneNotifyArg.h"

#include "engine/core/class_tables.h"

// The scenes belong to a higher room; here they only have to have their roles.
namespace Kiv::Scenes {
struct SlashScene : Object {};
struct HomeScene : Object {};
struct BattleScene : Object {};
}  // namespace Kiv::Scenes
namespace Kiv::Scene {
struct SceneQuest : Object {};
}  // namespace Kiv::Scene
ENGINE_CLASS(Kiv::Scenes::SlashScene, (), ())
ENGINE_CLASS(Kiv::Scenes::HomeScene, (), ())
ENGINE_CLASS(Kiv::Scenes::BattleScene, (), ())
ENGINE_CLASS(Kiv::Scene::SceneQuest, (), ())

namespace Kiv {
namespace {

using Game::ProtocolIds::SELL_ITEM;
using Game::ProtocolIds::USE_ITEM;
using Networking::HttpRequest;

// Holds classOf itself, uncalled, whereas CurrentScene::type below points to the result of calling
// it.
const SceneAttribute scenes[] = {
    {.Scene = &classOf<Scenes::SlashScene>, .Role = SceneRole::Login},
    {.Scene = &classOf<Scenes::HomeScene>, .Role = SceneRole::Home},
    {.Scene = &classOf<Scenes::BattleScene>, .Role = SceneRole::Battle},
    {.Scene = &classOf<Scene::SceneQuest>, .Role = SceneRole::StageMap}};

struct Account : MVCModel, IAccount {
  // Decides where a player is sent from the stage map after a failure: home with heroes, to the
  // login scene without.
  bool hasHeroes = false;
  bool HasHeroes() const override { return hasHeroes; }
  void ResetNewEquip() override {}
};

struct CurrentScene : Object, IMVCScene {
  const ClassInfo* type = &classOf<Scenes::HomeScene>();
  const ClassInfo& SceneType() const override { return *type; }
  Ref<Object> FindDependency(const std::string&) const override { return {}; }
};

struct ProtocolErrorTest : NetTest {
  Ref<CurrentScene> scene = make<CurrentScene>();

  ProtocolErrorTest() {
    for (NotifyId id :
         {GameNotifyIds::SHOW_CONFIRM_DIALOG, GameNotifyIds::SHOW_NET_ERROR_QUIT,
          GameNotifyIds::SHOW_NET_ERROR_POPUP_MSG, GameNotifyIds::SHOW_POPUP_MSG,
          GameNotifyIds::LOGOUT_SUCCESS, GameNotifyIds::NETWORK_ERR_RETRY, GameNotifyIds::NETWORK_CONNECTED,
          NotifyIds::SCENE_CHANGE})
      count(id);
    mvc().SetScene(scene);
    declareScenes(scenes);
    mvc().Register<ProtocolErrorController>().Register<Account>();
    clock.frame();
  }

  // Passed to fail as the code, this gives a response with status 200 that has no Body.
  static constexpr int unreadable = -1;

  // Everything but a poll is awaited. Without a url the request serves only to be reported as
  // failed; tests that wait for an answer pass their server's.
  static Ref<HttpRequest> request(int protocol = Game::ProtocolIds::USE_ITEM, std::string url = {}) {
    auto made = make<HttpRequest>();
    made->Protocol = protocol;
    made->Kind = Networking::Impl::KivProtocolRoute::KindOf(protocol);
    made->IsAwaited = made->Kind != Networking::RequestKind::Poll;
    made->Url = std::move(url);
    made->Rawdata = std::string("p=1");
    return made;
  }
  // Reports a response as failed and lets two frames go by, so that the reaction is there when the
  // test looks. The default argument is evaluated on each call, so every call without a request
  // fails a new one.
  void fail(int64_t status, int code = 0, Ref<HttpRequest> request = ProtocolErrorTest::request()) {
    auto response = make<HttpResponse>();
    response->ResponseCode = status;
    response->Request = request;
    if (status == 200 && code != unreadable) {
      response->Body = make<ProtocolValue>();
      response->Body->code = code;
    }
    // A readable code below 90000 is the game's own refusal, such as 17 or 1120. Codes like 95000,
    // a missing Body and any other status count as network errors.
    bool logic = response->Body && code < 90000;
    messages().Send(
        logic ? GameNotifyIds::NETWORK_PROTOCOL_ERR : GameNotifyIds::NETWORK_ERR,
        make<NotifyArg>(Value(response)));
    clock.frames(2);
  }
  Ref<ConfirmMessage> dialog(NotifyId id) {
    // The count decides, because last still holds the argument of an earlier case after the counts
    // have been cleared.
    return (*heard)[id] ? heard->last[std::string(id.text())]->As<Ref<ConfirmMessage>>() : nullptr;
  }
  std::string wentTo() {
    if (!(*heard)[NotifyIds::SCENE_CHANGE]) return "";
    return heard->last[std::string(NotifyIds::SCENE_CHANGE.text())]->to<SceneNotifyArg>()->Scene->shortName;
  }

 private:
  using HttpResponse = Networking::HttpResponse;
  using ProtocolValue = Networking::ProtocolValue;
};

TEST_F(ProtocolErrorTest, EveryFailureLeavesAWayOn) {
  struct Case {
    int64_t status;
    int code;
    const ClassInfo& scene;
    bool heroes;
    NotifyId dialog;
    const char *text, *goes;
  };
  const ClassInfo &home = classOf<Scenes::HomeScene>(), &battle = classOf<Scenes::BattleScene>(),
                  &map = classOf<Scene::SceneQuest>();
  // Popups for the game's own refusals show the code, as in (17); for 95000 or an unreadable body
  // they show the status. The last column is the scene after yes, and stays empty where the player
  // remains where he is.
  Case cases[] = {
      {200, 17, home, true, GameNotifyIds::SHOW_POPUP_MSG, "net_error_200 (17)", ""},
      {200, 1120, home, true, GameNotifyIds::SHOW_CONFIRM_DIALOG, "net_error_200 (1120)", "SlashScene"},
      {200, 95000, home, true, GameNotifyIds::SHOW_POPUP_MSG, "net_error_200 (200)", ""},
      {200, 95000, battle, true, GameNotifyIds::SHOW_POPUP_MSG, "net_error_200 (200)", ""},
      {200, unreadable, home, true, GameNotifyIds::SHOW_POPUP_MSG, "net_error_200 (200)", ""},
      {302, 0, home, true, GameNotifyIds::SHOW_POPUP_MSG, "net_error_200 (302)", ""},
      {401, 0, home, true, GameNotifyIds::SHOW_NET_ERROR_QUIT, "TEXT_SESSION_EXPIRE", "SlashScene"},
      {404, 0, home, true, GameNotifyIds::SHOW_NET_ERROR_QUIT, "TEXT_NETERR_TRY", ""},
      {404, 0, battle, true, GameNotifyIds::SHOW_NET_ERROR_QUIT, "TEXT_NETERR_TRY", ""},
      {404, 0, map, true, GameNotifyIds::SHOW_NET_ERROR_QUIT, "TEXT_NETERR_TRY", "HomeScene"},
      {500, 0, map, false, GameNotifyIds::SHOW_NET_ERROR_QUIT, "TEXT_NETERR_TRY", "SlashScene"},
  };
  for (auto& test : cases) {
    SCOPED_TRACE(std::to_string(test.status) + " " + std::to_string(test.code));
    heard->counts.clear();
    scene->type = &test.scene;
    mvc().Find<Account>()->hasHeroes = test.heroes;
    fail(test.status, test.code);
    // Fails twice on purpose: a popup comes each time, but a dialog that is already open isn't
    // opened again.
    fail(test.status, test.code);
    bool pops = test.dialog == GameNotifyIds::SHOW_POPUP_MSG;
    EXPECT_EQ((*heard)[test.dialog], pops ? 2 : 1);
    if (pops) {
      EXPECT_EQ(heard->last[std::string(test.dialog.text())]->As<std::string>(), test.text);
    } else {
      EXPECT_EQ(dialog(test.dialog)->msg, test.text);
      // Nothing may move before the player has answered.
      EXPECT_EQ(wentTo(), "");
      dialog(test.dialog)->onYes();
      clock.frames(2);
    }
    EXPECT_EQ(wentTo(), test.goes);
    // The comparison yields 0 or 1, so there must be exactly one logout on the way to the login
    // scene and none on any other way.
    EXPECT_EQ((*heard)[GameNotifyIds::LOGOUT_SUCCESS], wentTo() == "SlashScene");
  }
}

TEST_F(ProtocolErrorTest, AFirstConnectionThatFailedIsTriedAgain) {
  // Only the fifth answer is a success. Even 204 counts as a failed connection, and 401 brings the
  // same question as the others, since there is no session yet to end. Each yes makes one more
  // attempt, which takes the next answer.
  std::string answers[] = {"204 No Content", "302 Found", "401 Who", "500 Oh", "200 OK"};
  std::atomic<int> asked = 0;
  LocalServer server([&](ServerLine& line) {
    while (!line.readRequest().empty()) line.write(ServerLine::answer(answers[asked++], ""));
  });
  http()->Connect("localhost", server.port(), false);
  for (int failures = 1; failures <= 4; ++failures) {
    ASSERT_TRUE(waitFor([&] { return (*heard)[GameNotifyIds::SHOW_CONFIRM_DIALOG] == failures; }));
    dialog(GameNotifyIds::SHOW_CONFIRM_DIALOG)->onYes();
  }
  EXPECT_TRUE(waitFor([&] { return (*heard)[GameNotifyIds::NETWORK_CONNECTED] == 1; }));
}

TEST_F(ProtocolErrorTest, WhatIsWrongWithPollsIsSaidOnceUntilTheySucceed) {
  using namespace Game::ProtocolIds;
  scene->type = &classOf<Scenes::BattleScene>();
  struct {
    int64_t status;
    int code;
  } const faults[] = {{0, 0}, {404, 0}, {502, 0}, {503, 0}, {302, 0}, {200, unreadable}, {200, 95000}};
  auto failAll = [&] {
    for (auto [status, code] : faults)
      for (int poll : {HEARTBEAT_SYNC, FRIEND_CHAT_RECEIVE}) fail(status, code, request(poll));
  };
  // Seven faults for two polls make 14 failures, which have to share one popup.
  failAll();
  EXPECT_EQ((*heard)[GameNotifyIds::SHOW_POPUP_MSG], 1);
  fail(200, 17, request(HEARTBEAT_SYNC));
  EXPECT_EQ((*heard)[GameNotifyIds::SHOW_POPUP_MSG], 2) << "another reason";

  LocalServer server([](ServerLine& line) {
    while (!line.readRequest().empty()) line.write(ServerLine::answer("200 OK", R"({"code":0,"data":1})"));
  });
  // Real answers are needed here, because a success of the polls is what allows the next failure
  // to be told again.
  for (int poll : {HEARTBEAT_SYNC, FRIEND_CHAT_RECEIVE}) http()->Send(request(poll, server.url("/api")));
  ASSERT_TRUE(waitFor([&] { return http()->IsIdle(); }));
  failAll();
  EXPECT_EQ((*heard)[GameNotifyIds::SHOW_POPUP_MSG], 3) << "they had been mended meanwhile";
  EXPECT_EQ((*heard)[GameNotifyIds::SHOW_CONFIRM_DIALOG], 0);
  EXPECT_EQ(wentTo(), "");
}

TEST_F(ProtocolErrorTest, OfThePollsOnlyTheHeartbeatEndsASession) {
  struct {
    int64_t status;
    int code;
  } const ends[] = {{401, 0}, {200, 1120}, {200, 10003}, {200, 80000}};
  // The same answers that end a session elsewhere bring just one popup among the four when they
  // come to the chat poll.
  for (auto [status, code] : ends) fail(status, code, request(Game::ProtocolIds::FRIEND_CHAT_RECEIVE));
  EXPECT_EQ((*heard)[GameNotifyIds::SHOW_POPUP_MSG], 1);
  EXPECT_FALSE(dialog(GameNotifyIds::SHOW_CONFIRM_DIALOG) || dialog(GameNotifyIds::SHOW_NET_ERROR_QUIT));
  fail(200, 1120, request(Game::ProtocolIds::HEARTBEAT_SYNC));
  EXPECT_TRUE(dialog(GameNotifyIds::SHOW_CONFIRM_DIALOG));
}

TEST_F(ProtocolErrorTest, WhatHasFailedAllDayLetsThePlayerGoOnAtOnce) {
  // A dialog with YES_NO can also be declined. This reads the current dialog, so it may be called
  // only after one has been shown.
  auto offers = [this] { return dialog(GameNotifyIds::SHOW_CONFIRM_DIALOG)->type == ShowDialogType::YES_NO; };
  auto stubborn = request();
  fail(502, 0, stubborn);
  EXPECT_FALSE(offers()) << "it may be over in a moment";
  dialog(GameNotifyIds::SHOW_CONFIRM_DIALOG)->onYes();
  // The same request fails a second time, so now the player may give up. After that, a new request
  // of this protocol offers it at its first failure, while SELL_ITEM starts afresh.
  fail(502, 0, stubborn);
  ASSERT_TRUE(offers());
  dialog(GameNotifyIds::SHOW_CONFIRM_DIALOG)->onCancel();
  fail(502);
  EXPECT_TRUE(offers());
  dialog(GameNotifyIds::SHOW_CONFIRM_DIALOG)->onCancel();
  fail(502, 0, request(Game::ProtocolIds::SELL_ITEM));
  EXPECT_FALSE(offers()) << "another service";
}

TEST_F(ProtocolErrorTest, AResultThatIsOnItsWayWhenANewBattleBeginsIsNotSentAgain) {
  std::atomic<int> asked = 0;
  std::atomic<bool> hangs = true;
  LocalServer server([&](ServerLine& line) {
    for (std::string request; !(request = line.readRequest()).empty();) {
      if (!request.starts_with("POST /result")) {
        line.write(ServerLine::answer("200 OK", R"({"code":0,"data":1})"));
        continue;
      }
      ++asked;
      while (hangs) std::this_thread::sleep_for(std::chrono::milliseconds(1));
      return line.reset();
    }
  });
  using namespace Game::ProtocolIds;
  mvc().Find<Account>()->hasHeroes = true;
  auto result = request(BATTLE_PVE_RESULT_SUBMIT, server.url("/result"));
  fail(502, 0, result);
  // The second failure is what makes the question one that can be cancelled. Cancelling leaves the
  // result unsent, for SEND_UNHEARD to try again.
  fail(502, 0, result);
  dialog(GameNotifyIds::SHOW_CONFIRM_DIALOG)->onCancel();

  messages().Send(GameNotifyIds::SEND_UNHEARD, true);
  // The second call finds the result already on its way and must not send it twice.
  messages().Send(GameNotifyIds::SEND_UNHEARD, true);
  bool hasBegun = false;
  auto start = request(BATTLE_PVE_ASK, server.url("/start"));
  start->Callback = {
      result, [&] {
        // Comes while the server still holds the result, so the result has to be given up although
        // it can't be called back. For this, hangs may be cleared only after hasBegun.
        messages().Send(GameNotifyIds::FORGET_RESULTS, true);
        hasBegun = true;
      }};
  http()->Send(start);
  ASSERT_TRUE(waitFor([&] { return hasBegun; }));
  hangs = false;
  EXPECT_TRUE(waitFor([&] {
    auto said = heard->last[std::string(GameNotifyIds::SHOW_POPUP_MSG.text())];
    return said && said->As<std::string>() == "Your last battle may not have been counted.";
  }));
  // Gives a delayed repetition 3900 frames in which to show itself; asked must still be 1
  // afterwards.
  clock.frames(60 * 65);
  EXPECT_TRUE(waitFor([&] { return http()->IsIdle(); }));
  EXPECT_EQ(asked, 1);
}

TEST_F(ProtocolErrorTest, TheEndOfASessionTakesThePlaceOfAQuestion) {
  fail(0);
  auto sendAgain = dialog(GameNotifyIds::SHOW_CONFIRM_DIALOG);
  fail(401);
  fail(200, 1120);
  // Code 1120 alone would open a confirm dialog, but the end of the session announced by 401 is
  // already on the screen.
  EXPECT_EQ((*heard)[GameNotifyIds::SHOW_CONFIRM_DIALOG], 1);
  // The question that was replaced may still be pressed; it must no longer send anything.
  sendAgain->onYes();
  clock.frames(2);
  EXPECT_EQ((*heard)[GameNotifyIds::NETWORK_ERR_RETRY], 0);
  dialog(GameNotifyIds::SHOW_NET_ERROR_QUIT)->onYes();
  clock.frames(2);
  EXPECT_EQ((*heard)[GameNotifyIds::LOGOUT_SUCCESS], 1);
  EXPECT_EQ(wentTo(), "SlashScene");
}

TEST_F(ProtocolErrorTest, AQuestionCanBeAnsweredWhileOtherRequestsAreOnTheirWay) {
  // The fixture doesn't count these two by itself.
  for (NotifyId id : {GameNotifyIds::SCENE_LOCK, GameNotifyIds::SCENE_UNLOCK}) count(id);
  // Never answers, so the requests stay on their way until Disconnect.
  LocalServer server([](ServerLine& line) { line.waitUntilGone(); });
  for (int each : {USE_ITEM, SELL_ITEM}) http()->Send(request(each, server.url("/silent")));
  auto isClosed = [this] {
    return (*heard)[GameNotifyIds::SCENE_LOCK] > (*heard)[GameNotifyIds::SCENE_UNLOCK];
  };
  EXPECT_TRUE(isClosed());
  fail(502);
  // The question must open the scene to input although two requests are unanswered, and a further
  // request must not close it again. Only the answer closes it.
  EXPECT_FALSE(isClosed());
  http()->Send(request(USE_ITEM, server.url("/silent")));
  EXPECT_FALSE(isClosed());
  dialog(GameNotifyIds::SHOW_CONFIRM_DIALOG)->onYes();
  EXPECT_TRUE(isClosed());
  http()->Disconnect();
  EXPECT_FALSE(isClosed());
}

TEST_F(ProtocolErrorTest, OneQuestionSendsEverythingAgain) {
  std::atomic<int> asked = 0;
  LocalServer server([&](ServerLine& line) {
    while (!line.readRequest().empty()) {
      ++asked;
      line.write(ServerLine::answer("200 OK", R"({"code":0,"data":1})"));
    }
  });
  // Hides the fixture's function, so that each request here has an address to which it can be sent
  // again.
  auto request = [&](int protocol) { return ProtocolErrorTest::request(protocol, server.url("/api")); };
  using namespace Game::ProtocolIds;
  fail(0, 0, request(USE_ITEM));
  fail(502, 0, request(SELL_ITEM));
  fail(0, 0, request(HEARTBEAT_SYNC));
  ASSERT_EQ((*heard)[GameNotifyIds::SHOW_CONFIRM_DIALOG], 1);
  dialog(GameNotifyIds::SHOW_CONFIRM_DIALOG)->onYes();
  EXPECT_TRUE(waitFor([&] { return http()->IsIdle() && (*heard)[GameNotifyIds::NETWORK_ERR_RETRY] == 1; }));
  // Only the two awaited requests are repeated; the failed heartbeat is a poll and is left out.
  EXPECT_EQ(asked, 2);

  fail(0, 0, request(USE_ITEM));
  messages().Send(NotifyIds::SWITCH_SCENE, true);  // closes the dialog unanswered
  // Status 500 alone would bring the quit dialog. Here USE_ITEM still waits for its answer, so the
  // question is asked anew, as the third, and its yes sends both requests: 2 + 2 = 4.
  fail(500, 0, request(SELL_ITEM));
  EXPECT_EQ((*heard)[GameNotifyIds::SHOW_CONFIRM_DIALOG], 3);
  EXPECT_EQ((*heard)[GameNotifyIds::SHOW_NET_ERROR_QUIT], 0);
  dialog(GameNotifyIds::SHOW_CONFIRM_DIALOG)->onYes();
  EXPECT_TRUE(waitFor([&] { return asked == 4; }));
}

}  // namespace
}  // namespace Kiv
