// The camera, cut-scenes, and what animations tell.
#include "assets/ModelShowcase.h"
#include "battle/actors/BattleCameraController.h"
#include "battle/for_scripts/AnimationEventProxy.h"
#include "battle/for_scripts/TimelineAssetsMap.h"
#include "engine/assets.h"
#include "engine/loop/workers.h"
#include "tests/battle/actors/ActorsTest.h"

namespace Kiv::Battle3 {
namespace {

TEST_F(ActorsTest, TheCameraFollowsThePlayersSide) {
  // Each shot stands at an x of its own, so the position of the lens tells which one is in use.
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
  // Half a second leaves time to change from one shot to the other, and rounding forgives a small
  // remainder. A move of the player's actor to a rival leads to the near shot at 2, a move to its
  // own place back to the middle at 1, and a rival's move changes nothing.
  auto after = [&](int mover, int target) {
    tell(BattleMsgID::AVATAR_MOVE, actor(mover), target, make<TimelineMovement>());
    clock.advance(0.5);
    return roundAway(lens->node().position().x);
  };
  EXPECT_EQ(roundAway(lens->node().position().x), 1) << "the opening";
  EXPECT_EQ(after(2, 1), 1) << "rivals go alone";
  EXPECT_EQ(after(1, 2), 2);
  EXPECT_EQ(after(1, 1), 1);
}

TEST_F(ActorsTest, AShakeEndsWhereItBegan) {
  begin(create(1, 1, 1));
  mvc().Register<BattleCameraController>();
  clock.frames(2);
  Vec3 rest = scene->sceneCamera->position();
  tell(BattleMsgID::SHACK_CAMERA, actor(1), make<TimelineEventShakeCamera>());
  clock.frames(2);
  EXPECT_NE(scene->sceneCamera->position(), rest);
  clock.advance(0.5);
  EXPECT_TRUE(near(scene->sceneCamera->position(), rest));
}

TEST_F(ActorsTest, ASkillHasItsCameraUntilItsNewestMoveEnds) {
  begin(create(1, 1, 1));
  mvc().Register<BattleCameraController>();
  clock.frames(2);
  auto effects = Node::create("CameraFx")->add<Camera>();
  prefab("Model/Camera/anim_camera",
         R"({"name": "skill", "components": [{"is": "Camera"}, {"is": "Animator"}]})");
  auto sweep = make<AnimationClip>();
  sweep->length = 1;
  auto moves = make<AnimatorController>();
  moves->layers.add({}).states.add({.name = "sweep", .clip = sweep});
  asset("Model/Camera/moves", moves);
  auto event = make<TimelineEventCameraAnimation>();
  // The folder and the extension do not count: this name has to find the asset stored as
  // Model/Camera/moves.
  event->cameraName = "Art/moves.controller";
  event->animName = "sweep";

  // Each move lasts 1 s and the second starts at 0.7 s. The check at 1.4 s lies after the end of
  // the first, which must not take the camera away from the second. That one ends at 1.7 s, so at
  // 1.9 s the skill's camera is gone and the effects camera is on again.
  for (int i = 0; i < 2; ++i) {
    tell(BattleMsgID::PLAY_CAMERA_ANIMATION, actor(1), event);
    clock.advance(0.7);
    EXPECT_TRUE(body(1)->componentBelow<Camera>(false)) << i;
    EXPECT_FALSE(effects->enabled()) << i;
  }
  clock.advance(0.5);
  EXPECT_FALSE(body(1)->componentBelow<Camera>(false));
  EXPECT_TRUE(effects->enabled());
}

/// A battle at three times the speed, with the cut-scenes of the demo world.
struct CutsceneTest : ActorsTest {
  CutsceneTest() {
    // The content is looked up beside the executable, so the working directory does not matter.
    // The link in /proc exists on Linux.
    auto here = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    catalogue().initialise({.packaged = {Folder((here / "demo/world/content").string())}});
    begin(create(1, 1, 1));
    setTimeScale(3);
  }
  // The catalogue outlives the test, so it is emptied for the next one.
  ~CutsceneTest() override { catalogue().initialise({}); }

  void plan(const std::string& name, int wave, BattleStateId state) {
    battle->displayInfo->cfgCutscene = read<Ref<ConfigQuestTimeLineCutscene>>(
        filled(R"({"timeLineName": "$0", "waveIndex": $1, "playState": $2})", name, wave, int(state)));
  }
  /// Whether the state of this wave is still being shown a second later.
  bool isHeld(int wave, BattleStateId state) {
    model()->enemyWaveIndex = wave;
    say(filled(R"({"type": 12, "state": $0})", int(state)));
    // Loading runs on workers, and what one frame receives may ask for more. Waiting before each
    // frame keeps the result independent of how fast they are.
    for (int i = 0; i < 30; ++i) {
      waitForWorkers();
      clock.frame();
    }
    return battle->currentStateId == state;
  }
};

TEST_F(CutsceneTest, IsPlayedOnceInItsWaveAndState) {
  plan("grumble_enters", 2, BattleStateId::BattleOver);
  // First the wave is wrong, then the state; only when both fit does the cut-scene hold the
  // battle. It is played at speed 1, and the 3 chosen before returns when it ends.
  EXPECT_FALSE(isHeld(1, BattleStateId::BattleOver));
  EXPECT_FALSE(isHeld(2, BattleStateId::BattleStart));
  EXPECT_TRUE(isHeld(2, BattleStateId::BattleOver));
  EXPECT_EQ(engine::clock().timeScale, 1);
  clock.advance(2.5);
  EXPECT_EQ(battle->currentStateId, BattleStateId::None);
  EXPECT_EQ(engine::clock().timeScale, 3);
}

TEST_F(CutsceneTest, ASpeedThatIsChosenMeanwhileWaitsForItsEnd) {
  plan("grumble_enters", 1, BattleStateId::BattleOver);
  ASSERT_TRUE(isHeld(1, BattleStateId::BattleOver));
  // The new pace is only remembered while the cut-scene runs. Afterwards it is 2 that applies and
  // not the 3 from before; with nothing playing, a pace applies at once.
  mvc().Find<TimeLineCutsceneController>()->SetPace(2);
  EXPECT_EQ(engine::clock().timeScale, 1);
  clock.advance(2.5);
  EXPECT_EQ(engine::clock().timeScale, 2);
  mvc().Find<TimeLineCutsceneController>()->SetPace(3);
  EXPECT_EQ(engine::clock().timeScale, 3);
}

TEST_F(CutsceneTest, ALostOneDoesNotHoldTheBattle) {
  // Without its asset the cut-scene must neither stop the battle nor touch the speed, and it is
  // reported just once.
  plan("nowhere", 1, BattleStateId::BattleStart);
  EXPECT_FALSE(isHeld(1, BattleStateId::BattleStart));
  EXPECT_EQ(engine::clock().timeScale, 3);
  EXPECT_EQ(complaints("关卡TimeLine资源不存在:nowhere"), 1);
}

TEST_F(CutsceneTest, TheBattlesSpeedDoesNotOutliveIt) {
  plan("grumble_enters", 1, BattleStateId::BattleStart);
  ASSERT_TRUE(isHeld(1, BattleStateId::BattleStart));
  // The battle is left in the middle of the cut-scene. Its end must not bring back the battle's
  // speed of 3.
  leave();
  clock.advance(3);
  EXPECT_EQ(engine::clock().timeScale, 1);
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
  // The tracks point at a node or a component outside the stage. MapAssets() notes such targets by
  // path, but leaves the path of the signal track empty. The two nodes it lists are for the near
  // shot and the turner's target, since the far shot lies inside the stage.
  player->bind(0, hero);
  player->bind(1, hero->add<CameraBrain>());
  player->bind(2, hero);
  auto view = Node::create("inside", stage.get())->add<CameraConfig>();
  view->near = hero->add<VirtualCamera>();
  view->far = view->node().add<VirtualCamera>();
  auto turner = view->node().add<UI::HeroRotate>();
  turner->Target = hero;

  auto map = stage->add<Wex::Timeline::TimelineAssetsMap>();
  map->MapAssets();
  EXPECT_EQ(map->goPaths, (List<std::string>{"/world/hero", "/world/hero", ""}));
  ASSERT_EQ(map->nodes.size(), 2) << "what lies inside needs no help";
  // Clears the references that lead outside, so that BindAssets() has only the noted paths to go
  // by. The second track must get the CameraBrain at its path and not the node itself.
  for (int i = 0; i < 3; ++i) player->bind(i, nullptr);
  view->near = nullptr;
  turner->Target = nullptr;
  map->BindAssets();
  EXPECT_EQ(player->binding(0), hero);
  EXPECT_EQ(player->binding(1), hero->component<CameraBrain>());
  EXPECT_FALSE(player->binding(2));
  EXPECT_EQ(view->near, hero->component<VirtualCamera>());
  EXPECT_EQ(turner->Target, hero);

  // The entry now names a node outside the stage that does have a CameraConfig. Its near shot must
  // stay empty all the same, because only views below the stage may be filled.
  auto outside = hero->add<CameraConfig>();
  map->nodes[0]->goPath = "/world/hero";
  map->types.clear();
  map->BindAssets();
  EXPECT_FALSE(outside->near) << "content reaches only what it has brought";
}

TEST_F(ActorsTest, AnimationsTellWhoeverCares) {
  auto node = Node::create("hero");
  // Attaching a second time returns the proxy that is already there, so listeners are not lost.
  auto proxy = AnimationEventProxy::AttatchAnimatorProxy(node);
  EXPECT_EQ(AnimationEventProxy::AttatchAnimatorProxy(node), proxy);
  List<int> heard;
  proxy->OnAttackEvent = {proxy, [&](BattleAttackEventType type) { heard.add(int(type)); }};
  proxy->OnRunStep = {proxy, [&](int foot) { heard.add(foot * 10); }};
  proxy->OnDieEnd = {proxy, [&] { heard.add(100); }};
  // The attack arrives as 3, the left step as foot 2 and thus 20, and the end of dying as 100.
  // EventHurtEnd has no listener and Other is no known event; both pass without a trace.
  for (const char* name : {"EventAttackOn", "EventStepLeft", "EventDieEnd", "EventHurtEnd", "Other"})
    sendAnimationEvent(*node, name, {});
  EXPECT_EQ(heard, (List<int>{3, 20, 100}));
}

}  // namespace
}  // namespace Kiv::Battle3
