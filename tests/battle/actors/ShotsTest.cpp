// The camera, cut-scenes, and what animations tell.
#include "battle/actors/AnimationEventProxy.h"
#include "battle/actors/BattleCameraController.h"
#include "battle/actors/TimelineAssetsMap.h"
#include "battle/actors/TimeLineCutsceneController.h"
#include "tests/battle/actors/ActorsTest.h"

namespace Kiv::Battle3 {
namespace {

TEST_F(ActorsTest, TheCameraFollowsThePlayersSide) {
  auto shot = [](float x) {
    auto node = Node::create("shot");
    node->setPosition({x, 0, 0});
    return node->add<VirtualCamera>();
  };
  auto lens = Node::create("lens")->add<Camera>();
  auto config = Node::create("config")->add<CameraConfig>();
  config->camera = lens;
  config->middle = shot(1);
  config->near = shot(2);
  begin(create(1, 1, 1) + "," + create(2, 2, 1));
  mvc().Register<BattleCameraController>();
  clock.frames(2);
  auto after = [&](int mover, int target) {
    messages().Send(
        BattleMsgID::AVATAR_MOVE, make<NotifyArg>(Value::of(actor(mover), target, make<TimelineMovement>())),
        true);
    clock.advance(0.5);
    return roundAway(lens->node().position().x);
  };
  EXPECT_EQ(roundAway(lens->node().position().x), 1) << "the opening";
  EXPECT_EQ(after(2, 1), 1) << "rivals go alone";
  EXPECT_EQ(after(1, 2), 2);
  EXPECT_EQ(after(1, 1), 1);
}

TEST_F(ActorsTest, ALostCutsceneDoesNotHoldTheBattle) {
  begin(create(1, 1, 1));
  auto cutscenes = make<TimeLineCutsceneController>();
  mvc().Register(cutscenes);
  setTimeScale(3);
  clock.frames(2);
  List<std::string> heard;
  cutscenes->PlayStageCutscene(
      "nowhere", {cutscenes, [&] { heard.add("loaded"); }}, {cutscenes, [&] { heard.add("over"); }});
  clock.frames(10);
  EXPECT_EQ(heard, (List<std::string>{"loaded", "over"}));
  EXPECT_EQ(engine::clock().timeScale, 3);
  EXPECT_EQ(complaints("关卡TimeLine资源不存在:nowhere"), 1);
}

TEST_F(ActorsTest, CutscenesFindTheirActorsAgain) {
  auto timeline = make<engine::Timeline>();
  timeline->length = 1;
  for (TrackKind kind : {TrackKind::Activation, TrackKind::Shot, TrackKind::Signal})
    timeline->tracks.add({.name = "track " + std::to_string(int(kind)), .kind = kind});
  auto stage = Node::create("stage");
  auto hero = Node::create("hero", Node::create("world").get());
  auto player = stage->add<TimelinePlayer>();
  player->setTimeline(timeline);
  player->bind(0, hero);
  player->bind(1, hero->add<CameraBrain>());
  player->bind(2, hero);
  auto view = Node::create("inside", stage.get())->add<CameraConfig>();
  view->near = hero->add<VirtualCamera>();
  view->far = view->node().add<VirtualCamera>();

  auto map = stage->add<Wex::Timeline::TimelineAssetsMap>();
  map->MapAssets();
  EXPECT_EQ(map->goPaths, (List<std::string>{"/world/hero", "/world/hero", ""}));
  ASSERT_EQ(map->nodes.size(), 1) << "what lies inside needs no help";
  for (int i = 0; i < 3; ++i) player->bind(i, nullptr);
  view->near = nullptr;
  map->BindAssets();
  EXPECT_EQ(player->binding(0), hero);
  EXPECT_EQ(player->binding(1), hero->component<CameraBrain>());
  EXPECT_FALSE(player->binding(2));
  EXPECT_EQ(view->near, hero->component<VirtualCamera>());
}

TEST_F(ActorsTest, AnimationsTellWhoeverCares) {
  auto node = Node::create("hero");
  auto proxy = AnimationEventProxy::AttatchAnimatorProxy(node);
  EXPECT_EQ(AnimationEventProxy::AttatchAnimatorProxy(node), proxy);
  List<int> heard;
  proxy->OnAttackEvent = {proxy, [&](BattleAttackEventType type) { heard.add(int(type)); }};
  proxy->OnRunStep = {proxy, [&](int foot) { heard.add(foot * 10); }};
  proxy->OnDieEnd = {proxy, [&] { heard.add(100); }};
  for (const char* name : {"EventAttackOn", "EventStepLeft", "EventDieEnd", "EventHurtEnd", "Other"})
    sendAnimationEvent(*node, name, {});
  EXPECT_EQ(heard, (List<int>{3, 20, 100}));
}

}  // namespace
}  // namespace Kiv::Battle3
