#ifdef DEVELOPER_BUILD
#include "battle/BattleScene.h"
#include "battle/hud/BattleUIController.h"
#include "battle/playback/BattleMsgID.h"
#include "config/Lookup.h"
#include "demo/server/features/clans.h"
#include "demo/server/features/gm.h"
#include "devtools/BattleDebugController.h"
#include "devtools/BattleDebugView.h"
#include "devtools/GMController.h"
#include "devtools/NewGMPanel.h"
#include "devtools/probes/LogicProbes.h"
#include "devtools/probes/NetworkProbes.h"
#include "devtools/probes/SceneProbes.h"
#include "engine/net/socket_line.h"
#include "features/arena/ArenaMatchPopup.h"
#include "features/arena/ArenaPanel.h"
#include "features/mail/MailModel.h"
#include "features/stages/QuestPanel.h"
#include "features/stages/shared/SceneQuest.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"
#include "net/WebsocketRequest.h"
#include "startup/login/ServerListController.h"
#include "tests/support/client/DrawnClientTest.h"
#include "tests/support/client/OutsideServices.h"

namespace Kiv {
namespace {

using namespace Battle3;

struct DeveloperToolsTest : DrawnClientTest {
  DeveloperToolsTest() {
    GameSettingInstance::DevEnvironment = true;
    demo::obeyGm(true);
  }
  ~DeveloperToolsTest() override {
    GameSettingInstance::DevEnvironment = GameSettingInstance::SelectServerManually = false;
    GameSettingInstance::DebugBattle(false);
    demo::obeyGm(false);
  }

  WebAnswer answer(const WebRequest& request) override {
    if (header(request, "p") == "11020") lastCommand = request.body;
    return ClientTest::answer(request);
  }

  void swipe() {
    Vec2 screen = gpu::backend().screenSize();
    app->press(screen * Vec2(0.1f, 0.5f));
    for (int step = 0; step <= 20; ++step) app->move(screen * Vec2(0.1f + 0.04f * float(step), 0.5f));
    app->release(screen * Vec2(0.9f, 0.5f));
    wait();
  }
  Ref<Node> entry(const std::string& label) {
    if (!view<NewGMPanel>()) swipe();
    auto labels = view<NewGMPanel>()->Content->componentsBelow<Text>(false);
    return labels.find([&](const Ref<Text>& each) { return each->text() == label; })->node().parent();
  }
  void run(const std::string& label, const std::string& text) {
    Ref<Node> button = entry(label);
    button->parent()->componentBelow<InputField>()->setText(text);
    tap(button);
    wait(0.3);
  }
  Ref<DAOGameAccount> account() { return mvc()->Find<AccountModel>()->GameAccount; }

  std::string lastCommand;
};

TEST(GmSwipeTest, OnlyTheEndsOfASlowSwipeCount) {
  struct {
    int points;
    Vec2 way;
    bool opens;
  } cases[] = {{16, {710, 190}, true}, {16, {710, -190}, true}, {15, {900, 0}, false},
               {16, {700, 0}, false},  {16, {900, 200}, false}, {16, {-900, 0}, false}};
  for (auto [count, way, opens] : cases) {
    List<Vec2> points{Vec2(0)};
    while (points.size() < count - 1) points.add({5, 999});
    points.add(way);
    EXPECT_EQ(GMController::InputListener::IsSwipe(points, Vec2(1000)), opens) << count << " " << way.x;
  }
}

TEST_F(DeveloperToolsTest, PlayersHaveNoConsole) {
  GameSettingInstance::DevEnvironment = false;
  playAsVeteran();
  swipe();
  EXPECT_FALSE(view<NewGMPanel>());
}

TEST_F(DeveloperToolsTest, TheConsoleChangesTheAccount) {
  playAsVeteran();
  int coins = account()->coin, pieces = account()->equipments.size();
  demo::obeyGm(false);
  tap(entry("金币 + 1M"));
  picture("gm console", 0.1);
  EXPECT_TRUE(sees("This server does not offer that."));
  demo::obeyGm(true);
  tap(entry("金币 + 1M"));
  EXPECT_TRUE(sees("Done."));
  EXPECT_EQ(account()->coin, coins + 1'000'000);

  for (const char* label : {"发全部装备", "英雄满级", "解锁全部关卡", "账号满级"}) {
    tap(entry(label));
    wait(0.3);
  }
  EXPECT_GT(account()->equipments.size(), pieces);
  EXPECT_EQ(account()->heros[0]->level, mvc()->Find<AccountModel>()->GetCurrHeroMaxLevel());
  EXPECT_EQ(account()->stageList.size(), tables().QuestStage.size());
  EXPECT_GT(account()->level, 15);
  run("NPC获取", "");
  EXPECT_EQ(account()->npcs.size(), tables().NPCInfo.size());
  picture("gm console, commands");

  int mission = account()->missions[0]->configId;
  run("修改任务计数", format("{0},7", mission));
  EXPECT_EQ(onServer().list("missions")[0].at("targetCount"), 7);
  run("完成任务", std::to_string(mission));
  EXPECT_TRUE(account()->missions[0]->claimed);
  run("加熟练度等级", "9,1");
  EXPECT_EQ(account()->heros[0]->weaponProficiencies->first()->occLevel, 5);
  run("签到", "3");
  EXPECT_EQ(account()->cycleCheckInFlag->day, 3);
  run("设置爬塔层数", "2");
  EXPECT_EQ(onServer().hidden.at("tower").at("currentLevel"), 2);
  run("发邮件", "1");
  EXPECT_TRUE(mvc()->Find<MailModel>()->mails.any([](auto& mail) { return mail->subject == "Test mail 1"; }));

  tap(entry("工会钱 + 1M"));
  EXPECT_TRUE(until([&] { return demo::Clan::of(world, onServer())->number("wealth") >= 1'000'000; }));
  tap(entry("拷贝工会ID"));
  EXPECT_EQ(phone->copied, demo::Clan::of(world, onServer())->id());
  std::string id = account()->accountId;
  tap(entry("拷贝账号ID"));
  EXPECT_EQ(phone->copied, id);
  tap(entry("重置账号"));
  ASSERT_TRUE(until([&] { return onServer().number("level") == 1; }));
  playAsVeteran();
  EXPECT_EQ(account()->level, 1);
}

TEST_F(DeveloperToolsTest, TheConsoleReadsWhatIsTyped) {
  playAsVeteran();
  refuse(ProtocolIds::INTERNAL_GM_NEW);
  expectComplaint("id:1 currentNewbieGuideId:0");  // no guide runs for him
  struct {
    const char *label, *typed, *sent, *said = "";
  } cases[] = {
      {"加英雄等级", "10", "cmd=7&p1=10&p2=-1&p3=0"},
      {"加熟练度等级", "10", "cmd=15&p1=-1&p2=10&p3=0"},
      {"加资源", "1, 2,3", "cmd=3&p1=1&p2=2&p3=0"},
      {"加资源", "1;2", "", "第1个参数不是整数"},
      {"发物品", "5,,3", "cmd=4&p1=5&p2=1&p3=3"},
      {"发物品", " ", "", "需要填参数"},
      {"测试跳转点", "987654", "", "跳转点不存在"},
      {"完成新手引导", "1", ""},
      {"签到", "0", "", "请填写整数"},
      {"签到", " 7", "cmd=19&p1=7&"},
      {"签到", "7,1", ""},
      {"设置爬塔层数", "", "cmd=21&p1=0&"},
  };
  for (auto [label, typed, sent, said] : cases) {
    SCOPED_TRACE(std::string(label) + " " + typed);
    lastCommand.clear();
    run(label, typed);
    EXPECT_EQ(lastCommand.empty(), !*sent);
    EXPECT_THAT(lastCommand, testing::HasSubstr(sent));
    EXPECT_TRUE(sees(said));
  }
}

TEST_F(DeveloperToolsTest, TheConsoleOpensAgainHoweverItWent) {
  playAsVeteran();
  swipe();
  tap(view<NewGMPanel>()->BtnClose);
  ASSERT_TRUE(closes<NewGMPanel>());
  swipe();
  ASSERT_TRUE(view<NewGMPanel>());
  NotifyHelper::ChangeScene<HomeScene>();
  ASSERT_TRUE(closes<NewGMPanel>() && reaches<HomeScene>());
  swipe();
  ASSERT_TRUE(view<NewGMPanel>());

  mvc()->Find<AccountModel>()->RequestLogout();
  NotifyHelper::ChangeScene<SlashScene>(SlashScene::EnterStatus::Logout);
  ASSERT_TRUE(waitFor<LoginPanel>());
  EXPECT_FALSE(findNode("GMInputListener"));
}

TEST_F(DeveloperToolsTest, FourTimesTheSpeedOutlivesABattle) {
  playAsVeteran();
  setTimeScale(4);
  tap(entry("4倍速 [ON]"));
  EXPECT_EQ(clock().timeScale, 1);
  tap(entry("4倍速 [OFF]"));
  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10101));
  ASSERT_TRUE(reaches<BattleScene>());
  ASSERT_TRUE(until([this] { return !mvc()->Find<BattleUIController>()->IsInputComplete; }));
  NotifyHelper::ChangeScene<HomeScene>();
  ASSERT_TRUE(reaches<HomeScene>());
  EXPECT_EQ(clock().timeScale, 4);
  tap(entry("4倍速 [ON]"));
  EXPECT_EQ(clock().timeScale, 1);
}

TEST_F(DeveloperToolsTest, TheMapOpensWithItsStages) {
  playAsVeteran();
  NotifyHelper::ChangeScene<Scene::SceneQuest>();
  auto map = waitFor<QuestPanel>();
  ASSERT_TRUE(until([&] { return map->islandItems.last()->Lock->active(); }));
  tap(entry("解锁全部关卡"));
  EXPECT_TRUE(until([&] { return !map->islandItems.last()->Lock->active(); }));
}

TEST_F(DeveloperToolsTest, ADeveloperChoosesEveryMove) {
  playAsVeteran();
  tap(entry("调试战斗 [OFF]"));
  EXPECT_TRUE(sees("调试战斗 [ON]"));
  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, Value::of(BattleType::PVE, 10101));
  ASSERT_TRUE(reaches<BattleScene>());
  auto debugger = view<BattleDebugView>();
  auto waits = [&] {
    return until([&] { return debugger->BtnGo->running() && debugger->BtnGo->interactable(); });
  };
  ASSERT_TRUE(waits());
  auto battle = mvc()->Find<Battle3::BattleModel>();
  EXPECT_EQ(debugger->caster, battle->allAvatars()[0]);
  EXPECT_EQ(debugger->targetSlot->slot, 1);

  Ref<AvatarInfo> comrade = battle->hostAvatars().last();
  float health = comrade->hp();
  tap(debugger->DpdTarget);
  tap(findNode("DpdTarget list")->descendant(format("Host | {0}", comrade->slot->slot)));
  picture("battle debugger");
  tap(debugger->BtnGo);
  EXPECT_FALSE(debugger->BtnGo->interactable());
  ASSERT_TRUE(waits());
  EXPECT_LT(comrade->hp(), health) << "against all rules";
  EXPECT_TRUE(debugger->targetSlot->Equals(*comrade->slot)) << "what was chosen stays chosen";

  NotifyHelper::Send(BattleMsgID::GIVE_UP_BATTLE);
  EXPECT_TRUE(until([&] { return timesAsked(ProtocolIds::BATTLE_PVE_RESULT_SUBMIT) == 1; }));
  EXPECT_EQ(battle->battleResult, BattleResultType::RUN);
}

TEST_F(DeveloperToolsTest, ADeveloperChoosesHisRivalInTheArena) {
  playAsVeteran();
  world.accountBy("uuid", "other").data["name"] = "Chosen";
  tapBuilding(BUILD_CATEGORY::ARENA);
  choose(HomePopMenuId::MENUID_ARENA);
  ASSERT_TRUE(waitFor<ArenaPanel>());
  run("匹配指定对手", " OTHER ");
  EXPECT_TRUE(waitFor<ArenaMatchPopup>());
  EXPECT_TRUE(sees("Chosen"));
  EXPECT_TRUE(reaches<BattleScene>());
}

TEST_F(DeveloperToolsTest, ADeveloperPlaysAsSomebodyElse) {
  GameSettingInstance::SelectServerManually = true;
  world.accountBy("uuid", "abc-1").data["name"] = "Somebody";
  auto reachPanel = [&] {
    launch();
    tapText("Demo");
    return waitFor<ServerListPanel>();
  };
  auto panel = reachPanel();
  type(*panel->InputUUID, " ABC-1 ");
  tap(panel->BtnApplyUUID);
  tap(panel->BtnCopyUUID);
  EXPECT_EQ(phone->copied, "abc-1");
  picture("server panel");
  tapText("Go on");
  ASSERT_TRUE(playToHome());
  EXPECT_EQ(account()->name, "Somebody");

  panel = reachPanel();
  tapText("New Account");
  EXPECT_EQ(panel->InputUUID->hint()->text(), "");
  EXPECT_EQ(panel->InputDeviceID->hint()->text().size(), 36u);
  tapText("Go on");
  ASSERT_TRUE(playToHome());
  EXPECT_NE(account()->name, "Somebody");
}

struct ProbesTest : DeveloperToolsTest {
  Ref<Component> place(const char* probe) {
    logged.clear();
    auto made = Node::create(probe)->add(probe);
    wait(0.1);
    return made;
  }
  void remove(const Ref<Component>& probe) {
    destroy(Ref<Object>(&probe->node()));
    wait(0.1);
  }

  std::string logged;
  std::shared_ptr<void> listening =
      listenToLog([this](LogLevel, const std::string& text, const std::string&) { logged += text + " "; });
};

TEST_F(ProbesTest, TheyDoWhatTheirButtonsSay) {
  OutsideServices services;
  playAsVeteran();
  place("YieldTest");
  EXPECT_EQ(logged, "7 5 ");

  for (const char* printed : {"udpateAt:", "syncTime:", "ServerTime:", "Europe/Paris"})
    expectComplaint(printed);
  auto times = place("TimeTest");
  tapText("打印");
  EXPECT_THAT(logged, testing::HasSubstr("ServerTime:2024-05-15 10:00"));
  tapText("打印2");
  EXPECT_THAT(logged, testing::HasSubstr("   Europe/Paris: "));
  remove(times);

  auto purchase = place("AppsFlyerTest");
  tapText("发送数据");
  ASSERT_FALSE(services.attribution->events.empty());
  EXPECT_EQ(services.attribution->events.back().first, "af_purchase");
  remove(purchase);

  place("CameraTest");
  Vec2 middle = Vec2(gpu::backend().screenSize()) / 2.f;
  Vec3 before = mainCamera()->node().position();
  app->press(middle);
  wait(0.1);
  EXPECT_NE(mainCamera()->node().position(), before);
  app->release(middle);
}

TEST_F(ProbesTest, TheyRunWhereTheyArePlaced) {
  playAsVeteran();
  place("GM");
  EXPECT_TRUE(logged.ends_with("1 1 0 0 0 0 0 0 -------------------- 1 0 1 0 1 0 0 0 -------------------- "));
  place("Kiv.Battle3.TestRacket");
  EXPECT_THAT(logged, testing::HasSubstr("(max 1 2 8 1 2 10 -10) = 10 "));
  expectComplaint("GameMain");  // the demo world's scripts have nothing to do at the end
  place("TestLuaScript");
  EXPECT_THAT(logged, testing::HasSubstr("110103"));
  place("PrintLogEvent");
  PrintLogEvent::Instance()->Print("a line");
  EXPECT_EQ(*saved().read("12.txt"), "a line\n");

  Node& box = place("ColliderTest")->node();
  box.setPosition({500, 500, 500});
  box.add<BoxCollider>();
  auto other = Node::create("other");
  other->add<BoxCollider>();
  other->setPosition({500.9f, 500, 500});
  wait(0.1);
  EXPECT_THAT(logged, testing::StartsWith("[ColliderTest] Trigger enter [ColliderTest] Trigger stay"));
  other->setPosition({501.1f, 500, 500});

  auto mover = place("TimelineMovementTest").as<TimelineMovementTest>();
  mover->startPoint = Node::create("start");
  mover->endPoint = other;
  mover->go = Node::create("arrow");
  mover->moveParam = make<TimelineMovement>();
  mover->Move();
  wait(0.5);
  EXPECT_NEAR(mover->go->position().y, 250, 40);
  wait(0.6);
  EXPECT_EQ(logged, "arrow move complete! ");

  auto colour = place("TestFontColor").as<TestFontColor>();
  colour->label = Node::create("Icon", Node::create("Item", Node::create("Canvas").get()).get())->add<Text>();
  colour->clr = {1, 0, 0, 1};
  wait(0.1);
  EXPECT_THAT(colour->label->text(), testing::HasSubstr("<color=#FF0000>hero"));
  EXPECT_EQ(CopyButtonPath::GetTransPath(&colour->label->node()), "Item/Icon");

  auto echo = place("WebSocketSample").as<WebSocketSample>();
  expectComplaint("not a websocket address");
  tapText("Open Web Socket");
  EXPECT_TRUE(sees("-An error occured")) << "it has no address";
  picture("probe");
}

/// Keeps what is sent.
struct HeardLine : engine::net::SocketLine {
  explicit HeardLine(std::string& heard) : heard(heard) {}
  void send(engine::net::SocketMessage message) override { heard += message.bytes; }
  std::string& heard;
};

TEST_F(ProbesTest, TheyUseWhatTheyAreGiven) {
  playAsVeteran();
  auto particles = Node::create("sparks")->add<Particles>();
  particles->duration = 2.5f;
  logged.clear();
  setMember(*Node::create("effect")->add("EffTEST"), "ps", particles);
  wait(0.1);
  EXPECT_EQ(logged, "2.5 ");

  auto chart = Node::create("chart")->add<LumoSDK::UI::Radar::UIRadarChart6>();
  auto radar = chart->node().add<RadarTest>();
  radar->Pos[5] = {1, 2};
  wait(0.1);
  EXPECT_EQ(chart->corners()[5], Vec2(0, chart->rect().height() / 4));

  auto patched = Node::create("newScriptTest")->add<Button>();
  auto test = Node::create("scripts")->add("Test.LuaScriptTest");
  auto log = Node::create("log")->add<Button>(), another = Node::create("another")->add<Button>();
  setMember(*test, "btnTest", log);
  setMember(*test, "btnNewScript", another);
  wait(0.1);
  logged.clear();
  another->clicked(PointerEvent());
  wait(0.1);
  for (const Ref<Button>& button : {log, patched}) button->clicked(PointerEvent());
  EXPECT_EQ(logged, "1 未能正常替换! ");

  auto page = make<MyYield>();
  page->Begin("http://127.0.0.1/page");
  EXPECT_TRUE(until([&] { return page->www.done(); }));

  std::string sent;
  engine::net::answerSockets("ws://room:30080", [&](auto tell) {
    tell({engine::net::SocketEvent::Kind::Opened});
    return std::make_shared<HeardLine>(sent);
  });
  place("a.WebsocketTest").as<a::WebsocketTest>()->host = "room";
  tapText("测试连接");
  EXPECT_TRUE(until([] { return WebsocketRequest::IsConnect(); }));
  tapText("发送测试数据");
  EXPECT_TRUE(until([&] { return sent.find("232323123") != sent.npos; }));
  tapText("主动关闭连接");
  EXPECT_TRUE(until([] { return !WebsocketRequest::IsConnect(); }));

  engine::net::answerSockets("", [&](auto tell) {
    tell({engine::net::SocketEvent::Kind::Failed, "declined", 403});
    return std::make_shared<HeardLine>(sent);
  });
  place("WebSocketSample");
  expectComplaint("declined");
  tapText("Open Web Socket");
  EXPECT_TRUE(sees("Status Code from Server: 403 and Message: declined"));
}

}  // namespace
}  // namespace Kiv
#endif
