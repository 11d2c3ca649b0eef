/*
 * Plays the game and checks which events it reports about the player. One fixture answers the web
 * requests itself: it keeps each upload it sees, passes it on to the demo server or fails it on
 * purpose, and turns the accepted ones into short lines of text that a test can compare. Since
 * uploads travel through a queue, the tests drain that queue before they look. One test uses a
 * real socket instead, to see how the game behaves while an answer is outstanding. The last tests
 * cover the wrappers around social login, messaging and attribution, whose libraries are played by
 * OutsideServices.
 */
#include <netinet/in.h>
#include <poll.h>
#include <unistd.h>
#include <thread>

#include "battle/BattleScene.h"
#include "battle/hud/BattleUIController.h"
#include "config/Lookup.h"
#include "core/AccountPrefs.h"
#include "core/AppConfig.h"
#include "features/services/shared/AppsFlyerSDK.h"
#include "features/services/shared/FacebookSDK.h"
#include "features/services/shared/FirebaseSDK.h"
#include "features/shop/NewMallController.h"
#include "features/teams/FormationPanel.h"
#include "features/tower/ClimbingTowerPanel.h"
#include "features/tower/shared/ScenePagoda.h"
#include "features/tracking/for_scripts/TableStoreComponent.h"
#include "features/tracking/shared/BattleEvents.h"
#include "features/tracking/shared/TableStoreSDK.h"
#include "features/tracking/shared/TrackEvents.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/ServerClock.h"
#include "tests/client/ArenaPlay.h"
#include "tests/support/client/OutsideServices.h"

namespace Kiv {
namespace {

using namespace NSThirdSDK;
using namespace GameNotifyIds;
using testing::ElementsAre;

struct TrackingTest : ArenaPlay<ClientTest> {
  // Set before the game is launched. The ending of this address is how answer() tells uploads from
  // other requests.
  TrackingTest() { GameLaunch::LaunchOptions::Current().tracking = "http://demo/tracking"; }

  // An upload goes into attempts as soon as it arrives, but into uploads only when it was not
  // failed on purpose. Comparing the two lists shows what was repeated or given up.
  WebAnswer answer(const WebRequest& request) override {
    if (!request.url.ends_with("/tracking")) {
      if (request.body.find("pushToken") != std::string::npos) loginForm = request.body;
      return ClientTest::answer(request);
    }
    EXPECT_LE(request.silenceLimit, 10) << "one that hangs must not stop the others for long";
    attempts.add(parseJson(request.body).value);
    // The first test keeps the count from falling below zero. With failures at 1, this request
    // gets a 500 and the next one passes.
    if (failures > 0 && failures--) return {.status = 500};
    WebAnswer taken = ClientTest::answer(request);
    EXPECT_EQ(taken.status, 204) << request.body;
    uploads.add(attempts.last());
    return taken;
  }

  Ref<TrackEventSDKComponent> uploader() {
    return ThirdSDK::Instance()->GetSDK<TableStoreSDK>()->component.as<TrackEventSDKComponent>();
  }
  // The short wait lets messages that were just sent become queued events. Without it the queue
  // could still be empty and the drain would end too early.
  void drain(double seconds = 20) {
    wait(0.1);
    EXPECT_TRUE(until([&] { return uploader()->queued() == 0; }, seconds));
  }
  // Forgets the events of the login, so that a test sees only what it causes itself.
  void arrive() {
    playAsVeteran();
    drain();
    attempts.clear();
    uploads.clear();
  }
  /// "lottery 2 500": the name and these members of each upload since the last look.
  std::string uploaded(std::initializer_list<const char*> members = {}) {
    drain();
    // The exchange empties uploads, so each call starts where the last one ended.
    return join(std::exchange(uploads, {}).map([&](const JsonValue& event) {
      // Members that an event lacks are left out, not written as blanks. One list of names thus
      // serves different events: "change_scene SceneHome 1" can stand beside a plain "login".
      std::string line = textOf(member(event, "evtName"));
      for (const char* name : members)
        if (has(event, name)) line += " " + textOf(member(event, name));
      return line;
    }),
                ", ");
  }

  // Compares only the beginning, so "battle_start" also finds "battle_start_pvp". The text is
  // captured by value because the returned function outlives the parameter.
  static std::function<bool(const JsonValue&)> named(std::string beginning) {
    return [beginning](const JsonValue& event) {
      return textOf(member(event, "evtName")).starts_with(beginning);
    };
  }
  /// The event of the battle that was asked for, which must name all who fight on the player's side.
  JsonValue awaitBattleStart() {
    // Thrown and not merely noted, since the lookup below needs an event to be there. The uploads
    // are left in place, so the test can still call uploaded() afterwards.
    if (!playersTurn()) throw Failure("the player's turn did not come");
    drain();
    JsonValue start = uploads[uploads.indexWhere(named("battle_start"))];
    EXPECT_EQ(member(start, "heroCount"), battle()->hostAvatars().size());
    return start;
  }

  OutsideServices services;
  List<JsonValue> attempts, uploads;
  // How many of the next uploads are to be answered with a 500.
  int failures = 0;
  std::string loginForm;
};

TEST_F(TrackingTest, AShortSessionIsReported) {
  std::string logged;
  // Listens from before the login, so that the search for secrets covers the whole session.
  auto listening = listenToLog([&](LogLevel, const std::string& text, const std::string&) {
    logged += text;
  });
  // Not arrive(), which would throw away the opening events that the last check lists.
  playAsVeteran();
  std::string guestId = onServer().id();
  NotifyHelper::Send(REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10101));
  ASSERT_TRUE(reaches<BattleScene>());
  auto isFinish = [](const JsonValue& event) { return member(event, "evtName") == "battle_finish"; };
  // Also plays the battle: whenever the panel waits for input it is completed without a choice, so
  // the turns go on by themselves. The panel is missing while the battle loads, hence the check.
  auto isOver = [&] {
    auto hud = mvc()->Find<Battle3::BattleUIController>();
    if (hud->battlePanel && !hud->IsInputComplete) hud->InputComplete();
    return uploads.any(isFinish);
  };
  ASSERT_TRUE(until(isOver, 200));

  JsonValue finish = uploads[uploads.indexWhere(isFinish)];
  for (auto [name, value] : {std::pair{"result", 0}, {"island", 1}, {"stage", 1}, {"isAi", 0}, {"lv", 15}})
    EXPECT_EQ(member(finish, name), value) << name;
  EXPECT_GT(member(finish, "duration").as_int64(), 1000);
  EXPECT_GT(member(finish, "heroCount").as_int64(), 0);
  EXPECT_FALSE(member(finish, "avatars").at(0).at("skills").as_array().empty());
  EXPECT_EQ(services.attribution->events.back().first, "Stage-1-1-0");

  // The events join the log text, so one search covers both ways in which a secret could get out.
  for (const JsonValue& event : uploads) logged += writeJson(event);
  for (const std::string& secret : {guestId, KivGameHttp::Instance()->Token(), services.messaging->pushToken})
    EXPECT_THAT(logged, testing::Not(testing::HasSubstr(secret)));
  // The push token did reach the login, so its absence from the text above means something.
  EXPECT_NE(loginForm.find(services.messaging->pushToken), std::string::npos);

  uploads.removeWhere([](const JsonValue& event) {  // how many of these come is a matter of the demo world
    std::string name = textOf(member(event, "evtName"));
    return name == "mission_complete" || name == "heart_beat" || name == "hero_level_up";
  });
  // The changes to home and to battle each give a pair, isStart 1 and then 0. The first scene has
  // only the 0.
  EXPECT_EQ(
      uploaded({"to", "isStart"}),
      "loading, change_scene SceneSlash 0, loading, login, change_scene SceneHome 1, "
      "change_scene SceneHome 0, change_scene SceneBattle 1, battle_start, change_scene SceneBattle 0, "
      "battle_finish");
}

TEST_F(TrackingTest, EachKindOfBattleHasItsEvent) {
  using namespace Battle3;
  using enum BattleType;
  playAsVeteran();
  NotifyHelper::Send(REQUEST_BATTLE_START, Value::of(PVE, 10101));
  ASSERT_TRUE(reaches<BattleScene>());
  auto model = mvc()->Find<Battle3::BattleModel>();
  Ref<BattleDataProvider> battle = model->dataProvider;
  // The scene alone is not enough: the battle must have its panel and a caster before its data can
  // be exchanged.
  ASSERT_TRUE(until([&] { return mvc()->Find<BattleUIController>()->battlePanel && model->caster; }));
  drain();
  uploads.clear();

  // The running battle is passed off as others.
  auto stage = battle->displayInfo;
  auto dungeon = make<BattleDungeonDisplayInfo>();
  dungeon->cfgDungeon = tables().Dungeons.at(1).value;
  auto hidden = make<BattleHiddenLevelDisplayInfo>();
  hidden->cfgHiddenLevel = make<ConfigQuestHidden>();
  hidden->cfgHiddenLevel->id = 77;
  auto tower = make<BattleClimbTowerDisplayInfo>();
  tower->cfgClimbTower = make<ConfigPagoda>();
  tower->cfgClimbTower->level = 9;
  battle->battleLog = make<SyncMsgBattleLog>();
  // The second number is the result as reported, and its meaning depends on the kind of battle: a
  // WIN is 0 in the tower but 2 in PvP, and a RUN is 2 in a dungeon but 0 in PvP.
  struct {
    BattleType type;
    Ref<BattleDisplayInfo> display;
    BattleResultType result;
    std::string expected;
  } cases[] = {
      {DUNGEON_RETRY, dungeon, BattleResultType::RUN,
       format("battle_finish_dungen 2 2 {0} 2", dungeon->cfgDungeon->sort)},
      {HIDELEVEL, hidden, BattleResultType::LOSE, "battle_finish_hidden 6 1 77"},
      {PAGODA, tower, BattleResultType::WIN, "battle_finish_pagoda 7 0 9"},
      {PVP, tower, BattleResultType::WIN, "battle_finish_pvp 1 2"},
      {PVP_REVENGE, tower, BattleResultType::RUN, "battle_finish_pvp 4 0"},
      {PVP_SPAR, tower, BattleResultType::NONE, "battle_finish_pvp 5 -1"},
      {CLAN_HUNTING, tower, BattleResultType::WIN, ""},
      {DUNGEON, tower, BattleResultType::WIN, ""},  // it is not what it says
  };
  // The last two cases must stay silent: a clan hunt has no such event, and the display of a tower
  // does not fit a battle that calls itself a dungeon.
  for (const auto& [type, display, result, expected] : cases) {
    battle->displayInfo = display;
    display->battleType = type;
    model->battleResult = result;
    NotifyHelper::Send(BATTLE_FINISH, battle);
    // Delivers the message now and not in a later frame, because the borrowed display and result
    // are taken back right after.
    NotifyCenter::Instance()->NativeNotifyProc();
    battle->displayInfo = stage;
    model->battleResult = BattleResultType::NONE;  // or the battle would really be given up
    EXPECT_EQ(uploaded({"type", "result", "configId", "stage", "level"}), expected);
  }
}

TEST_F(TrackingTest, ADungeonIsReportedWithItsKindAndLevel) {
  arrive();
  NotifyHelper::Send(REQUEST_BATTLE_START, Value::of(BattleType::DUNGEON, 1));
  awaitBattleStart();
  // The comma belongs to the next event in the list. It makes sure that the level is 1 and not a
  // longer number that starts with 1.
  EXPECT_THAT(uploaded({"type", "stage", "level"}), testing::HasSubstr("battle_start_dungeon 2 1 1,"));
}

TEST_F(TrackingTest, ATowerBattleIsReportedWithItsFloor) {
  arrive();
  NotifyHelper::ChangeScene<Scene::View::ScenePagoda>();
  tap(waitFor<ClimbingTowerPanel>()->BtnGo);
  tap(waitFor<FormationPanel>()->BtnTowerGo);
  awaitBattleStart();
  // A climb that has just begun offers floor 1. The type 7 is the same that a finished tower
  // battle reports.
  EXPECT_THAT(uploaded({"type", "level"}), testing::HasSubstr("battle_start_pagoda 7 1,"));
}

TEST_F(TrackingTest, AnArenaMatchIsReportedWithTheScore) {
  auto arena = enterArena();
  // Read before the match, since the start event must carry the score with which the player went
  // in.
  int score = record()->arenaPanelScore;
  tap(arena->BtnMatch);
  JsonValue start = awaitBattleStart();
  EXPECT_EQ(member(start, "evtName"), "battle_start_pvp");
  EXPECT_EQ(member(start, "type"), TrackEventBattleBase::TYPE_PVP);
  EXPECT_EQ(member(start, "score"), score);
  giveUp();
  ASSERT_TRUE(until([&] { return uploads.any(named("battle_finish_pvp")); }, 60));
  JsonValue finish = uploads[uploads.indexWhere(named("battle_finish_pvp"))];
  // Giving up counts as 0 here, as a RUN does in the PvP cases above.
  EXPECT_EQ(member(finish, "result"), 0);
  EXPECT_NE(member(finish, "enemyType"), 0);
}

TEST_F(TrackingTest, NewcomersBeatUntilTheyLeave) {
  arrive();
  // At one beat each half minute, 61 seconds hold two.
  wait(61);
  EXPECT_EQ(uploaded({"loginCount"}), "heart_beat 1, heart_beat 1");

  mvc()->Find<AccountModel>()->RequestLogout();
  NotifyHelper::ChangeScene<SlashScene>(SlashScene::EnterStatus::Logout);
  ASSERT_TRUE(waitFor<LoginPanel>());
  ASSERT_TRUE(playToHome());
  // This look also empties the list, so the last check covers only the 31 seconds after it, in
  // which a beat would have been due.
  EXPECT_THAT(uploaded({"index"}), testing::HasSubstr("login 2")) << "the tracking outlives a logout";
  wait(31);
  EXPECT_EQ(uploaded(), "");
}

TEST_F(TrackingTest, MessagesOfFeaturesBecomeEvents) {
  arrive();
  auto config = GameConfigMgr::Instance();
  auto a = config->GetEquipments().at(0).value, b = config->GetEquipments().at(1).value;
  // Takes the prices from the loaded tables, so the expected texts follow them when they change.
  auto price = [&](int row) { return config->FindInitConfig(row)->value; };
  // A click sent with 2 is reported the first time and then kept quiet, while 1 reports it again.
  // Equipment is counted by kind, so a, b, a becomes two of a and one of b. Payloads that are too
  // short, of the wrong type or of an unknown kind give no event.
  struct {
    NotifyId id;
    Value payload;
    std::string expected;
  } cases[] = {
      {TRACK_EVENT, "no event", ""},
      {TRACK_EVENT_UI_CLICK, Value::of("once", 2), "ui_click once"},
      {TRACK_EVENT_UI_CLICK, Value::of("once", 2), ""},
      {TRACK_EVENT_UI_CLICK, Value::of("once", 1), "ui_click once"},
      {TRACK_EVENT_UI_CLICK, Value::of("", 1), ""},
      {TRACK_EVENT_UI_CLOSED, Value::of("bag", 1200), "ui_stay bag"},
      {TRACK_EVENT_ACTIVITY, Value::of(2, 1, 0), "activity 1"},
      {TRACK_EVENT_ACTIVITY, Value::of(2, "x"), ""},
      {TRACK_EVENT_EQUIPMENT_RESOLVE, Value::of(a, b, a),
       format("equipment 1 2 {0}, equipment 1 1 {1}", a->id, b->id)},
      {SOCIAL_ACCOUNT_CHANGED, AuthType::Guest, ""},
      {SOCIAL_ACCOUNT_CHANGED, AuthType::Facebook, "bind_facebook"},
      {REQUEST_WISHING_LOTTERY, Value::of(1, 10), format("lottery 10 {0} 2", price(320))},
      {REQUEST_WISHING_LOTTERY, Value::of(2, 10), format("lottery 10 {0} 11112", 10 * price(321))},
      {REQUEST_WISHING_LOTTERY, Value::of(5, 1), ""},
  };
  wait(5);                                        // the home's hints still need their model
  mvc()->UnRegisterAll([](IMVCComponent& each) {  // only the tracking is to hear them
    return dynamic_cast<NetworkModel*>(&each) && !dynamic_cast<AccountModel*>(&each);
  });
  for (const auto& [id, payload, expected] : cases) {
    // The queue is drained after each message, so a stray event shows up in the case that caused
    // it.
    NotifyHelper::Send(id, payload);
    EXPECT_EQ(uploaded({"ui", "action", "count", "item", "configId"}), expected) << id.text();
  }
}

TEST_F(TrackingTest, EachRiseOfAMissionIsReportedOnceForEachAccount) {
  arrive();
  // Tells whether New() made an event at all. Status 0 is a mission under way, 1 a completed one
  // and 2 one whose reward is claimed.
  auto report = [](int id, MissionType type, int status) {
    auto mission = make<DAOMissionInfo>();
    mission->configId = id;
    mission->type = type;
    mission->complete = status >= 1;
    mission->claimed = status == 2;
    return bool(TrackEventMission::New(mission));
  };
  using enum MissionType;
  // The record is a flat list of an id and its status in turn. Here 31 stands at 2, and the 32 at
  // the end has no status.
  AccountPrefs::SetString("mission_tracking_status", "31,2,32");
  TrackEventMission::ClearDailyMissionStatusRecord();
  // Down from 2 to 1 is no rise, so nothing is reported.
  EXPECT_FALSE(report(31, MAIN, 1));
  EXPECT_TRUE(report(2, MAIN, 0)) << "a status is no id";
  EXPECT_FALSE(report(2, MAIN, 0));
  EXPECT_TRUE(report(2, MAIN, 1));
  // Mission 2 has been added with status 1, and the incomplete 32 is gone.
  EXPECT_EQ(AccountPrefs::GetString("mission_tracking_status"), "31,2,2,1");
  // Daily missions are counted apart: 31 already stands at 2 in the record above, and yet its
  // daily namesake is reported at 1 and again at 2.
  EXPECT_TRUE(report(31, DAILY, 1));
  EXPECT_TRUE(report(31, DAILY, 2));
  EXPECT_EQ(AccountPrefs::GetString("daily.mission.status", "none"), "");
  app->frame(2);
  EXPECT_THAT(*saved().read("preferences.json"), testing::HasSubstr("31,2,2,1")) << "a crash may follow";

  // The record belongs to an account. For another one mission 31 is new, so a status of 1 counts
  // as a rise and the list starts afresh.
  mvc()->Find<AccountModel>()->GameAccount->accountId = "another";
  EXPECT_TRUE(report(31, MAIN, 1));
  EXPECT_EQ(AccountPrefs::GetString("mission_tracking_status"), "31,1");
}

TEST_F(TrackingTest, AMissionLastsFromItsStart) {
  arrive();
  // Each call uses a new id, from 901 on. New() gives nothing for a status that was already
  // reported, and the duration could not be read from that.
  auto lasts = [id = 900](int64_t start) mutable {
    auto mission = make<DAOMissionInfo>();
    mission->configId = ++id;
    mission->startTime = start;
    return TrackEventMission::New(mission)->duration;
  };
  EXPECT_EQ(lasts(ServerTimeMills() - 90'000), 90'000);
  EXPECT_EQ(lasts(ServerTimeMills() + 20), 0) << "the clocks differ a little";
  // Without this rule a start of 0 would count as 1970 and give a duration of decades.
  EXPECT_EQ(lasts(0), 0) << "the server does not say it";
}

TEST_F(TrackingTest, ASceneThatIsLeftWhileItLoadsLastsNoTime) {
  arrive();
  NotifyHelper::ChangeScene<Scene::View::ScenePagoda>();
  // Waits only until the tower is the current scene, not until it has finished loading as
  // reaches() would.
  ASSERT_TRUE(until([] { return Scenes::Instance()->CurrentScene.is<Scene::View::ScenePagoda>(); }));
  NotifyHelper::ChangeScene<HomeScene>();
  ASSERT_TRUE(reaches<HomeScene>());
  EXPECT_THAT(uploaded({"from", "isStart", "duration"}), testing::HasSubstr("change_scene ScenePagoda 1 0,"));
}

TEST_F(TrackingTest, APurchaseGoesToTheOutsideServicesOnly) {
  arrive();
  auto shop = mvc()->Find<NewMallController>();
  int pack = tables().ShopRecharge.at(0).key;
  shop->RequestCreateOrder(ShopTypeNew::SHOP_RECHARGE, pack, 1, int(Currency::DOLLAR), 4.5f, "pack");
  wait();
  // The game's own tracking must not hear of the purchase, while both outside libraries do.
  EXPECT_THAT(uploaded(), testing::Not(testing::HasSubstr("Shop")));
  ASSERT_EQ(services.messaging->events.size(), 1u);
  using Parameter = MessagingLibrary::Parameter;
  // Other parameters may come along, so only these are required. 4.5 is exact in float and in
  // double, which allows a plain comparison.
  EXPECT_THAT(
      services.messaging->events[0].second,
      testing::IsSupersetOf(
          {Parameter{"evtName", "Shop"}, Parameter{"cost", 4.5}, Parameter{"lv", int64_t(15)},
           Parameter{"region", "demo"}}));
  EXPECT_THAT(
      services.attribution->events.back().second, testing::Contains(testing::Pair("af_revenue", "4.5")));
}

TEST_F(TrackingTest, AFailingServerKeepsTheOrderAndStartsNoLoop) {
  arrive();
  expectComplaint("[Analytics] Sending Failed!");
  // The first event uses up five failures and is given up. The second fails four times and passes
  // at its fifth attempt, and the third passes at once: 5 + 5 + 1 = 11 attempts, with 2 and 3
  // arriving in order.
  failures = 5 + 4;
  auto changed = TrackEventDialogStep::New(3);
  for (auto event : {TrackEventDialogStep::New(1), TrackEventDialogStep::New(2), changed})
    NotifyHelper::Send(TRACK_EVENT, event);
  wait(0.1);
  // Changed after it was queued. It still arrives as 3, so an event is fixed when it enters the
  // queue.
  changed->stepId = 4;
  EXPECT_EQ(uploaded({"stepId"}), "dialog_step 2, dialog_step 3");
  EXPECT_EQ(attempts.size(), 5 + 5 + 1);
}

TEST_F(TrackingTest, ADeadServerCostsOnlyABoundedQueue) {
  arrive();
  expectComplaint("[Analytics] Sending Failed!");
  failures = INT_MAX;
  // Put straight into the queue, and more than it may hold, so that the limit is reached.
  for (int step = 0; step < 3000; ++step) uploader()->EnqueueEvent(TrackEventDialogStep::New(step));
  EXPECT_EQ(uploader()->queued(), TrackEventSDKComponent::MAX_QUEUED);
  NotifyHelper::Send(SHOW_INVENTORY);
  EXPECT_TRUE(sees("Bag", 1));
  // Few attempts in this short time show that a failing upload is not repeated in a tight loop.
  EXPECT_LE(attempts.size(), 3);
}

TEST_F(TrackingTest, TheOlderUploaderSendsEachFormOnce) {
  arrive();
  List<std::string> forms;
  // The first form is failed and the others are taken. Two forms in the end mean that the failed
  // one was not sent again.
  answerRequests([&](const WebRequest& request) {
    forms.add(request.body);
    return WebAnswer{.status = forms.size() == 1 ? 500 : 204};
  });
  expectComplaint("SendEvent Error !\nHTTP 500");
  auto older = Node::create("Older")->add<TableStoreComponent>();
  older->EnqueueEvent(TrackEventUiClick::New("lost", 1));
  older->EnqueueEvent(TrackEventUiClick::New("a&b", 2));
  wait();
  // The function above refers to the local forms, so it is taken away before they go out of scope.
  answerRequests({});
  ASSERT_EQ(forms.size(), 2);
  EXPECT_THAT(forms[1], testing::StartsWith("evtName=ui_click&"));
  EXPECT_THAT(forms[1], testing::EndsWith("&ui=a%26b&type=2"));
}

/// Listens on this machine, and answers only when it is told to.
class SlowServer {
 public:
  SlowServer() {
    // No port is given, so the system picks a free one when the socket is bound, and getsockname
    // then reads it back for the url.
    sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof place;
    auto* address = reinterpret_cast<sockaddr*>(&place);
    if (::bind(door_, address, size) || ::listen(door_, 8) || getsockname(door_, address, &size))
      throw Failure("there is no free port");
    url = format("http://127.0.0.1:{0}/", ntohs(place.sin_port));
  }
  ~SlowServer() { close(door_); }

  // A listening socket becomes readable when a connection waits to be accepted. This looks for up
  // to 10 milliseconds and leaves the caller in line.
  bool hasCaller() const {
    pollfd waiting{door_, POLLIN, 0};
    return poll(&waiting, 1, 10) > 0;
  }
  /// Answers what was asked.
  std::string serve() const {
    // accept() blocks while nobody is there, so hasCaller() should have said yes first.
    int line = accept(door_, nullptr, nullptr);
    std::string request;
    // Stops at the first closing brace, so it suits only a flat JSON body. Reading on would hang,
    // because the client keeps the line open while it waits for the reply. A closed or broken line
    // ends the loop as well.
    for (char letter; !request.ends_with('}') && recv(line, &letter, 1, 0) == 1;) request += letter;
    std::string_view reply = "HTTP/1.1 204 No Content\r\nConnection: close\r\n\r\n";
    ::send(line, reply.data(), reply.size(), MSG_NOSIGNAL);
    close(line);
    return request;
  }

  std::string url;

 private:
  int door_ = socket(AF_INET, SOCK_STREAM, 0);
};

TEST_F(TrackingTest, TheGameGoesOnWhileASlowServerGetsOneEventAtATime) {
  arrive();
  SlowServer server;
  // Without a function to answer them, the uploads go out over a real connection.
  answerRequests({});
  uploader()->UploadUrl = server.url;
  for (int step : {1, 2}) NotifyHelper::Send(TRACK_EVENT, TrackEventDialogStep::New(step));
  for (int step : {1, 2}) {
    ASSERT_TRUE(until([&] { return server.hasCaller(); }));
    // The game runs on for half a second with its request unanswered, time enough for a second
    // upload to show itself if one were sent alongside.
    wait(0.5);
    std::string request = server.serve();
    // An upload sent in parallel would be waiting in line by now. The next one begins only after
    // the game has noticed this answer.
    EXPECT_FALSE(server.hasCaller());
    EXPECT_THAT(request, testing::HasSubstr("TableName: dialog_step\r\n"));
    EXPECT_THAT(request, testing::HasSubstr("Content-Type: text/json\r\n"));
    // In the format a doubled brace stands for a single one, so step 1 gives "stepId":1} at the
    // end.
    EXPECT_THAT(request, testing::EndsWith(format("\"stepId\":{0}}}", step)));
  }
  // The last answer comes in real time, which passes while the server looks for callers.
  EXPECT_TRUE(until([&] { return !server.hasCaller() && !requestsAreUnderWay(); }));
}

TEST_F(TrackingTest, ErrorsAreReportedWithoutSecrets) {
  arrive();
  expectComplaint("made up");
  // A warning must not become an event; only the exception below does.
  logWarning("a made up warning");
  // The message holds the player's id and the push token on purpose, and both must arrive as ***.
  log(LogLevel::Exception, "made up by " + onServer().id() + " " + services.messaging->pushToken, "here");
  EXPECT_EQ(uploaded({"type", "content", "buildNumber"}), "lumo_error_log 4 made up by *** ***\nhere 1.0.0");
}

// The wrappers

struct ServicesTest : ClientTest {
  // All callbacks write into one list, so a test sees how many answers came and in what order.
  SDKActionCallback noting() {
    return {heard, [this](SDKActionStatus status) { heard->value.push_back(status); }};
  }
  // Waits a moment for answers that are passed on to the main thread, then empties the list, so
  // each look shows only new ones.
  std::vector<SDKActionStatus> statuses() {
    wait(0.1);
    return std::exchange(heard->value, {});
  }
  void start() {
    launch();
    ASSERT_TRUE(waitFor<LoginPanel>());
  }

  OutsideServices services;
  Ref<Box<std::vector<SDKActionStatus>>> heard =
      make<Box<std::vector<SDKActionStatus>>>(std::vector<SDKActionStatus>());
};

using enum SDKActionStatus;

TEST_F(ServicesTest, TheSocialLoginAnswersEveryCallerAndForgetsWhoLeft) {
  start();
  auto facebook = ThirdSDK::Instance()->GetSDK<FacebookSDK>();
  services.social->hesitates = true;
  // A sign-in that ran out a second ago, which must not count as being logged in.
  services.social->signedIn = {{"old", "expired", utcNow() - 1}};
  facebook->Login(noting());
  facebook->Login(noting());
  // The second login takes the place of the first, whose caller is told so at once instead of
  // being left waiting.
  EXPECT_THAT(statuses(), ElementsAre(Canceled));
  services.social->signedIn = services.social->person;
  // The library answers from a thread of its own. join() makes sure that the answer has been
  // given, so the empty userID below shows that it has not yet been applied.
  std::thread(services.social->waiting.back(), SocialLibrary::Result{}).join();
  EXPECT_EQ(facebook->userID(), "") << "only the main thread may change it";
  EXPECT_THAT(statuses(), ElementsAre(Succeed));
  EXPECT_EQ(facebook->userID(), "ann");

  // The second fetch is not forced and is served from the friends already known. The third is
  // forced and cannot be read, so it fails but leaves the old list in place. That makes two
  // requests for three calls.
  auto fetch = [&](const char* reply, bool force) {
    services.social->friends = reply;
    facebook->GetFriendList(noting(), force);
    return statuses();
  };
  EXPECT_THAT(fetch(R"({"data": [{"id": "bo", "name": "Bo"}]})", false), ElementsAre(Succeed));
  EXPECT_THAT(fetch("{}", false), ElementsAre(Succeed));
  EXPECT_THAT(fetch("<html>", true), ElementsAre(Failed));
  EXPECT_EQ(services.social->friendRequests, 2);
  EXPECT_EQ(facebook->friendList()[0]->name, "Bo");

  facebook->Logout();
  EXPECT_TRUE(facebook->friendList().empty());
  expectComplaint("Not Login in");
  EXPECT_THAT(fetch("{}", false), ElementsAre(Failed));
}

TEST_F(ServicesTest, ALinkBringsACodeAndNothingElse) {
  start();
  // The order matters, because a link without a usable code keeps the one before: AB1 outlasts
  // both the bare link and the one with an encoded quote. A # ends the code, while - and _ belong
  // to it.
  for (auto [link, code] :
       {std::pair{"https://x/?invitedCode=AB1&more=1", "AB1"},
        {"https://x/", "AB1"},
        {"https://x/?invitedCode=a%27b", "AB1"},
        {"https://x/?invitedCode=C2#top", "C2"},
        {"https://x/?invitedCode=C-2_b", "C-2_b"}}) {
    services.messaging->listener.link(link);
    wait(0.1);
    EXPECT_EQ(ThirdSDK::Instance()->GetSDK<FirebaseSDK>()->invitedCode, code) << link;
  }
}

TEST_F(ServicesTest, AttributionNeedsItsKey) {
  start();
  auto attribution = ThirdSDK::Instance()->GetSDK(SDKID::AppsFlyer);
  EXPECT_FALSE(attribution->isReady());
  AppConfig::Instance()->attributionKey = "key";
  // Setup can be run again once the key is known, and then starts the library with it.
  attribution->Setup(noting());
  EXPECT_THAT(statuses(), ElementsAre(Succeed));
  EXPECT_EQ(services.attribution->startedWith, "key");
}

}  // namespace
}  // namespace Kiv
