/*
 * Checks how the scene manager changes from one scene to the next. Scenes are declared in a table
 * with their content, layout and components; a change request then loads these, registers the
 * components, runs their start-up jobs and tells listeners about each stage. Hooks, jobs and
 * listeners all write into one string, so the order of a whole switch can be compared in one line.
 * Further scenes fail, never finish or lead on at once, to show what becomes of the switch then.
 */
#include "engine/render.h"
#include "framework/assets/ResourceManager.h"
#include "framework/messages/NotifyIds.h"
#include "framework/mvc/MVCComponents.h"
#include "framework/scenes/MVCSceneMgr.h"
#include "tests/support/framework/FrameworkTest.h"
#include "tests/support/framework/TestContent.h"

#include "engine/core/class_tables.h"

namespace Kiv {
namespace scenes_test {

using LumoSDK::Mvc::MVCModel;
using LumoSDK::Mvc::Mgr::MVCSceneMgr;

std::string told;  // in the order in which it happened

/// A start-up job that takes a frame, or never ends, or fails.
struct Job : Object, IMVCStartup {
  std::string name;
  int order;
  Job(std::string name, int order) : name(std::move(name)), order(order) {}
  // The higher number runs first.
  int priority() const override { return order; }
  Task<> Startup() override {
    // Thrown before anything is written, so a broken job leaves no trace in the text.
    if (name == "broken") throw Failure("broken");
    told += name + " ";
    co_await nextFrame();
    // For the job named "endless" this condition never comes true, so its scene never gets ready.
    co_await until([this] { return name != "endless"; });
  }
};

struct Early : MVCModel {
  void OnRegistered() override {
    told += "registered ";
    // Added in the wrong order on purpose: "first" has priority 1 and must overtake this one with
    // 0.
    AddStartup(*mvc.lock(), make<Job>("second", 0));
    AddStartup(*mvc.lock(), make<Job>("first", 1));
  }
  void OnRemoved() override { told += "removed "; }
};
struct Lasting : MVCModel {};
struct Broken : MVCModel {
  void OnRegistered() override { AddStartup(*mvc.lock(), make<Job>("broken", 0)); }
};
struct Endless : MVCModel {
  void OnRegistered() override { AddStartup(*mvc.lock(), make<Job>("endless", 0)); }
};

struct Harbour : MVCScene {
  void OnSceneReady() override { told += "ready "; }
};
struct Forest : MVCScene {};
/// Leads on to the forest as soon as it is there.
struct Gate : MVCScene {
  // Its body stands below the ENGINE_CLASS lines, since it asks for the class of Forest.
  void OnSceneReady() override;
};
struct Swamp : MVCScene {};
struct Cave : MVCScene {};
// It has a class entry below but no row in the scene table.
struct Nowhere : MVCScene {};  // not declared

}  // namespace scenes_test
}  // namespace Kiv

ENGINE_CLASS(Kiv::scenes_test::Harbour, (LumoSDK::Mvc::MVCScene), ())
ENGINE_CLASS(Kiv::scenes_test::Forest, (LumoSDK::Mvc::MVCScene), ())
ENGINE_CLASS(Kiv::scenes_test::Gate, (LumoSDK::Mvc::MVCScene), ())
ENGINE_CLASS(Kiv::scenes_test::Swamp, (LumoSDK::Mvc::MVCScene), ())
ENGINE_CLASS(Kiv::scenes_test::Cave, (LumoSDK::Mvc::MVCScene), ())
ENGINE_CLASS(Kiv::scenes_test::Nowhere, (LumoSDK::Mvc::MVCScene), ())

namespace Kiv::scenes_test {

// All scenes share one scene file. Harbour also depends on an address without content, which must
// not keep it from opening. Early leaves together with its scene, while Lasting stays on into the
// next.
const SceneAttribute rows[] = {
    {.Scene = &classOf<Harbour>,
     .SceneName = "Harbour",
     .Address = "Scene/Any",
     .LayoutAddress = "Layout",
     .Depend = {"Shared", "NotThere"},
     .Components = {with<Early>(), untilLogout<Lasting>()}},
    {.Scene = &classOf<Forest>, .SceneName = "Forest", .Address = "Scene/Any", .Depend = {"Shared"}},
    {.Scene = &classOf<Gate>, .SceneName = "Gate", .Address = "Scene/Any"},
    {.Scene = &classOf<Swamp>, .SceneName = "Swamp", .Address = "Scene/Any", .Components = {with<Broken>()}},
    {.Scene = &classOf<Cave>, .SceneName = "Cave", .Address = "Scene/Any", .Components = {with<Endless>()}},
};
// Declares the scenes while the program starts, before any test runs. The comma gives the constant
// a value, and nothing reads it.
[[maybe_unused]] const bool declared = (declareScenes(rows), true);

void Gate::OnSceneReady() { ChangeScene(*mvc.lock(), classOf<Forest>(), {}, {}, true); }

struct ScenesTest : FrameworkTest {
  TestContent content{clock};
  Ref<MVCSceneMgr> scenes = MVCSceneMgr::Instance();
  Ref<Object> owner = make<Object>();

  ScenesTest() {
    told.clear();
    content.add("Scene/Any", "scene", R"({"name": "Any"})");
    content.add("Shared", "text", "both need it");
    content.add("Tree", "template", R"({"name": "Tree"})");
    content.add("Rock", "template",
                R"({"name": "Rock", "static": true, "components": [{"is": "engine.MeshRenderer"}]})");
    // Five nodes cover the cases: a static rock with one light entry for its one renderer, a rock
    // with two entries that no longer match, a tree that is placed, a tree of node type 1 that is
    // not, and an address without content.
    content.add("Layout", "data", R"({"is": "LumoSDK.Mvc.SceneInfo", "Fog": true, "FogStrent": 0.5,
      "LightsmapMode": 1, "LightsColors": ["Day", "Night"], "LightsDirs": ["Ways"], "Nodes": [
      {"Address": "Rock", "NodeType": 3, "InstanceName": "Lit", "Position": [4, 5, 6],
       "LightNodes": [{"lightmapIndex": 1, "lightmapOffsetScale": [0.5, 0.5, 0, 0.5]}]},
      {"Address": "Rock", "NodeType": 3, "InstanceName": "Changed since", "LightNodes": [{}, {}]},
      {"Address": "Tree", "NodeType": 3, "InstanceName": "Oak", "Position": [1, 2, 3]},
      {"Address": "Tree", "NodeType": 1, "InstanceName": "House"},
      {"Address": "Missing", "NodeType": 3, "InstanceName": "Ghost"}]})");
    hear(NotifyIds::PRE_SWITCH_SCENE, "pre ");
    hear(NotifyIds::SWITCH_SCENE, "switch ");
    hear(NotifyIds::POST_SWITCH_SCENE, "post ");
    hear(NotifyIds::SCENE_CHANGED, "changed ");
    // Makes the subscriptions above live before the first switch.
    clock.frame();
  }
  void hear(NotifyId id, const char* word) {
    messages().Receive(id, {owner, [word] { told += word; }});
  }
  template <class Scene>
  void go() {
    ChangeScene(mvc(), classOf<Scene>(), {}, {}, false);
    // The request is taken up in a frame, not within the call.
    clock.frame();
  }
  // One round would not do, since start-up jobs take a frame of their own and a switch passes
  // through several stages.
  void settle() {
    for (int i = 0; i < 4; ++i) content.load();
  }
};

TEST_F(ScenesTest, OneSceneFollowsTheOther) {
  go<Harbour>();
  settle();
  // The components are registered after "switch", their jobs run by priority, and the scene is
  // ready before the last two messages go out.
  EXPECT_EQ(told, "pre switch registered first second ready post changed ");
  EXPECT_EQ(findNode("Oak")->position(), Vec3(1, 2, 3));
  EXPECT_FALSE(findNode("House")) << "buildings are placed by the home base";
  EXPECT_TRUE(mvc().Find<Lasting>());

  told.clear();
  go<Forest>();
  settle();
  // Early is removed after "switch" and before "post", so listeners of the last two messages no
  // longer find it.
  EXPECT_EQ(told, "pre switch removed post changed ");
  EXPECT_TRUE(scenes->CurrentScene.is<Forest>());
  EXPECT_EQ(scenes->FromSceneType, &classOf<Harbour>());
  EXPECT_FALSE(findNode("Oak"));
  EXPECT_FALSE(mvc().Find<Early>());
  EXPECT_TRUE(mvc().Find<Lasting>()) << "until the logout";
  // Both scenes depend on Shared. One hold means that the forest has its own and the harbour gave
  // its hold back.
  EXPECT_EQ(Game::ResourceManager::HoldsOf("Shared"), 1);
  EXPECT_EQ(Game::ResourceManager::HoldsOf("Layout"), 0);
}

TEST_F(ScenesTest, TheLayoutLightsTheSceneAndKeepsStaticThingsTogether) {
  // Only this test supplies the light textures that the layout names.
  for (const char* map : {"Day", "Night", "Ways"}) content.add(map, "texture", writePng(Bitmap(1, 1)));
  go<Harbour>();
  settle();
  const Surroundings& around = surroundings();
  EXPECT_EQ(around.haloStrength, 0.5f);
  EXPECT_EQ(around.lightmaps.size(), 2);
  ASSERT_EQ(around.lightDirections.size(), 1) << "the second has its colours only";
  EXPECT_TRUE(around.lightDirections[0]);

  auto lit = findNode("Lit");
  // A rock whose light entries fit becomes static and is placed under the node of the scene; the
  // tree, which is not static, has no parent.
  EXPECT_EQ(lit->parent(), Ref(&scenes->CurrentScene->node()));
  EXPECT_EQ(lit->position(), Vec3(4, 5, 6));
  EXPECT_TRUE(lit->isStatic);
  EXPECT_EQ(lit->component<Renderer>()->lightmapIndex, 1);
  EXPECT_FALSE(findNode("Oak")->parent()) << "may move";
  auto changed = findNode("Changed since");
  EXPECT_FALSE(changed->isStatic) << "its light is another's";
  // Two light entries for one renderer do not fit, so none is applied: the index stays at -1 and
  // the rock is not made static.
  EXPECT_EQ(changed->component<Renderer>()->lightmapIndex, -1);
}

TEST_F(ScenesTest, WhatIsNoSceneIsNoRequest) {
  go<Nowhere>();
  // A request by message has to carry more than the name of a scene as text; like the undeclared
  // scene above, this starts nothing, not even "pre".
  messages().Send(NotifyIds::SCENE_CHANGE, make<NotifyArg>(Value("Harbour")));
  settle();
  EXPECT_EQ(told, "");
}

TEST_F(ScenesTest, ABrokenSwitchIsReportedInsteadOfShown) {
  const ClassInfo* failed = nullptr;
  scenes->OnSwitchFailed = {owner, [&](const ClassInfo& scene) { failed = &scene; }};
  go<Swamp>();
  settle();
  EXPECT_EQ(failed, &classOf<Swamp>());
  // The switch stops before "post" and "changed", so nobody is told that the swamp has been
  // reached.
  EXPECT_EQ(told, "pre switch ");
  // A failed switch must not block the next one.
  go<Forest>();
  settle();
  EXPECT_TRUE(scenes->CurrentScene.is<Forest>() && scenes->CurrentScene->IsReady);
}

TEST_F(ScenesTest, AListenerThatFailsDoesNotEndTheSwitch) {
  go<Harbour>();
  settle();
  // Subscribed after the harbour is there, so each of the four listeners fails once, in the switch
  // to the forest. That makes the four complaints below.
  for (NotifyId id :
       {NotifyIds::PRE_SWITCH_SCENE, NotifyIds::SWITCH_SCENE, NotifyIds::SCENE_CLOSE,
        NotifyIds::POST_SWITCH_SCENE})
    messages().Receive(id, {owner, [] { throw Failure("broken listener"); }});
  clock.frame();
  go<Forest>();
  settle();
  EXPECT_TRUE(scenes->CurrentScene.is<Forest>() && scenes->CurrentScene->IsReady);
  EXPECT_EQ(complaints("broken listener"), 4);
}

TEST_F(ScenesTest, ASceneThatLeadsOnAtOnceIsNotAnnounced) {
  go<Gate>();
  settle();
  // The first "pre switch" belongs to the gate. It asks for the forest from its ready hook, so
  // "post changed" is sent once, for the forest.
  EXPECT_EQ(told, "pre switch pre switch post changed ");
  EXPECT_TRUE(scenes->CurrentScene.is<Forest>() && scenes->CurrentScene->IsReady);
}

TEST_F(ScenesTest, ANewerWishEndsTheSwitchAndTheNewestCounts) {
  go<Cave>();
  settle();
  // The cave waits for its endless job, so its switch is still open when the next wishes come.
  EXPECT_FALSE(scenes->IsLoadingComplete);
  go<Harbour>();
  // Follows one frame after the wish for the harbour, before any content was loaded for it; the
  // forest must win over both earlier ones.
  go<Forest>();
  settle();
  EXPECT_TRUE(scenes->IsLoadingComplete);
  EXPECT_TRUE(scenes->CurrentScene.is<Forest>() && scenes->CurrentScene->IsReady);
}

}  // namespace Kiv::scenes_test
