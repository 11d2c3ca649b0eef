/*
 * Writes clips, controllers, timelines and curves as JSON into a temporary folder, loads them
 * through the global catalogue and checks what an Animator or a loaded Timeline makes of them. The
 * fixture makes the folder first; a test then writes its files, initialises the catalogue over
 * them and calls load, which runs frames until the operation is done. The second test needs no
 * files: it builds a ModelData in memory and expects instantiate to bring an Animator along.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/anim.h"
#include "engine/assets.h"
#include "engine/loop/test_clock.h"
#include "engine/render/model.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

class AnimContentTest : public testing::Test {
 protected:
  AnimContentTest() { std::filesystem::create_directories(root); }
  ~AnimContentTest() override {
    clearWorld();
    std::filesystem::remove_all(root);
  }
  void write(const std::string& name, const std::string& text) { Folder(root.string()).write(name, text); }
  // Alternates between the workers and a frame, so that background work and whatever a frame has
  // to finish both get their turn. After 100 rounds it gives up, so a load that hangs fails the
  // test instead of blocking it.
  template <class T>
  Ref<T> load(const char* address) {
    auto loading = catalogue().load<T>(address);
    for (int i = 0; i < 100 && !loading.done(); ++i) {
      waitForWorkers();
      time.frame();
    }
    return loading.result();
  }

  // The process id keeps test programs that run at the same time out of each other's files.
  std::filesystem::path root =
      std::filesystem::temp_directory_path() / ("anim_content_test_" + std::to_string(getpid()));
  TestClock time;
};

TEST_F(AnimContentTest, ReadsItsFiles) {
  write("slide.json",
        R"({"tracks": [{"path": "", "member": "position", "way": "Smooth", "keys": [[0, 0], [2, 8, 1]]}],
                          "events": [{"time": 1, "name": "late"}, {"time": 0.5, "name": "early", "value": 3}]})");
  // The key times run backwards, from 1 to 0, and the clip must not load. The curve below is also
  // out of order but is accepted, and at(0) finds the key listed second.
  write("bad.json", R"({"tracks": [{"member": "position", "keys": [[1, 0], [0, 8]]}]})");
  write("hero.json", R"({"layers": [{"states": [{"name": "go", "clip": "Clip/slide", "loop": true}]}]})");
  write("scene.json", R"({"tracks": [{"name": "Hero", "kind": "Animation",
                          "clips": [{"name": "in", "start": 1, "length": 2, "asset": "Clip/slide"}]}]})");
  write("curve.json", R"({"keys": [{"time": 3, "value": 5}, {"time": 0, "value": 1}]})");
  write("catalogue.json", R"({"entries": [
    {"address": "Clip/slide", "kind": "clip", "file": "slide.json"},
    {"address": "Clip/bad", "kind": "clip", "file": "bad.json"},
    {"address": "Animator/Hero", "kind": "animator", "file": "hero.json", "needs": ["Clip/slide"]},
    {"address": "Animator/Poor", "kind": "animator", "file": "hero.json"},
    {"address": "Timeline/In", "kind": "timeline", "file": "scene.json", "needs": ["Clip/slide"]},
    {"address": "Curve", "kind": "curve", "file": "curve.json"}]})");
  catalogue().initialise({.packaged = {Folder(root.string())}, .cache = Folder((root / "cache").string())});

  setLogEcho(false);
  EXPECT_FALSE(load<AnimationClip>("Clip/bad"));
  EXPECT_FALSE(load<AnimatorController>("Animator/Poor"));  // its clip is not among its needs
  setLogEcho(true);

  auto animator = Node::create("hero")->add<Animator>();
  // The first frame enters the state at time 0, so the next one alone moves it to 0.5.
  animator->setController(load<AnimatorController>("Animator/Hero"));
  time.frame();
  time.frame(0.5f);
  // A quarter of the way through the two seconds, Smooth gives 3 * 0.25² - 2 * 0.25³ = 0.15625,
  // and 8 times that is 1.25.
  EXPECT_FLOAT_EQ(animator->node().localPosition().x, 1.25f);
  ASSERT_EQ(animator->clips().size(), 1);
  EXPECT_EQ(animator->clips()[0]->length, 2);
  // The file lists "late" first; loading has put the events in order of time.
  EXPECT_EQ(animator->clips()[0]->events[0].name, "early");

  auto timeline = load<Timeline>("Timeline/In");
  ASSERT_TRUE(timeline);
  EXPECT_EQ(timeline->duration(), 3);
  // Both hold the same clip object, not two copies read from one file.
  EXPECT_EQ(timeline->tracks[0].clips[0].asset, animator->clips()[0]);
  EXPECT_EQ(load<Curve>("Curve")->at(0), 1);
}

TEST_F(AnimContentTest, ModelsWithClipsBringTheirAnimator) {
  ModelData data;
  data.nodes = {{.name = "Body"}};
  ModelData::Track up{.node = 0, .times = {0, 1}, .values = {Vec4(0), Vec4(0, 2, 0, 0)}};
  // Clips without a layer go into layer 0 and "high" becomes layer 1, so the two clips named
  // "idle" do not clash.
  data.clips = {
      {.name = "idle", .length = 1, .tracks = {}},
      {.name = "jump", .length = 1, .tracks = {up}},
      {.name = "idle", .length = 1, .layer = "high", .tracks = {up}}};
  Template model;
  model.plan.name = "Hero";
  model.plan.children.push_back({.name = "Body"});
  addToModels(model, data);
  auto hero = model.instantiate();
  auto animator = hero->component<Animator>();
  ASSERT_TRUE(animator);
  EXPECT_EQ(animator->state(), "idle");
  animator->play("jump");
  time.frame();
  time.frame(0.75f);
  EXPECT_FLOAT_EQ(hero->child("Body")->localPosition().y, 1.5f);
  // The jump is over after one second and the state falls back to "idle", which has no tracks
  // here, so the height stays as last written.
  time.frame(0.25f);
  EXPECT_EQ(animator->state(), "idle");
  EXPECT_FLOAT_EQ(hero->child("Body")->localPosition().y, 1.5f) << "other layers wait for a weight";
  animator->setWeight(1, 1);
  time.frame();
  EXPECT_EQ(hero->child("Body")->localPosition().y, 2);
}

}  // namespace
}  // namespace engine
