/*
 * Plays timelines built in memory on a TimelinePlayer and checks what their tracks do to the
 * nodes, cameras and components bound to them. A test hands its tracks to begin, binds targets by
 * track index, calls play and then steps the test clock. The first frame after a fresh play shows
 * time 0 whatever its length, and later ones add theirs. The fixture counts the player's stopped
 * signal in stops, while Witness writes down the events and sounds it receives.
 */
#include "engine/anim/timeline.h"

#include <gtest/gtest.h>

#include "engine/anim/animator.h"
#include "engine/anim/camera_brain.h"
#include "engine/loop/test_clock.h"
#include "engine/render/camera.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// Signals and sounds go into one string, so a test sees their order as well as their number. A
// sound is noted with the second at which it is to begin.
struct Witness : Component, SoundTarget {
  std::string heard;
  void onAnimationEvent(const std::string& name, const Value&) override { heard += name + " "; }
  void playTimelineSound(const Ref<Asset>& sound, float from) override {
    heard += sound->address + "@" + numberText(from) + " ";
  }
  void stopTimelineSound() override { heard += "quiet "; }
};

class TimelineTest : public testing::Test {
 protected:
  TimelineTest() {
    player->stopped.add({player, [this] { ++stops; }});
  }
  // A player destroyed while it plays still reports its stop, so the world is cleared here, where
  // stops still exists.
  ~TimelineTest() override {
    player = nullptr;
    clearWorld();
  }
  void begin(List<TimelineTrack> tracks) {
    auto timeline = make<Timeline>();
    timeline->tracks = std::move(tracks);
    player->setTimeline(timeline);
  }

  TestClock time;
  Ref<Node> node = Node::create("cutscene");
  Ref<TimelinePlayer> player = node->add<TimelinePlayer>();
  Ref<Node> actor = Node::create("actor");
  int stops = 0;
};

TEST_F(TimelineTest, DrivesWhatIsBound) {
  auto slide = make<AnimationClip>();
  slide->tracks = {{"", "position", ClipTrack::Way::Linear, {0, 1}, {Vec4(0), Vec4(10)}}};
  auto sound = make<Asset>();
  sound->address = "bang";
  // The tracks end at 2, the end of the Activation clip, which is therefore the length of the
  // whole timeline.
  begin({{.name = "Hero", .kind = TrackKind::Activation, .clips = {{.start = 1, .length = 1}}},
         {.kind = TrackKind::Animation, .clips = {{.start = 0, .length = 1, .asset = slide}}},
         {.kind = TrackKind::Sound, .clips = {{.start = 0.5f, .length = 0.5f, .asset = sound}}},
         {.kind = TrackKind::Signal, .clips = {{.name = "zero", .start = 0}, {.name = "one", .start = 1}}},
         {.name = "unbound", .kind = TrackKind::Signal, .clips = {{.name = "no", .start = 0}}}});
  auto witness = actor->add<Witness>();
  auto shown = Node::create("shown");
  player->bind(0, shown);
  player->bind(1, actor);
  player->bind(2, witness);
  player->bind(3, actor);
  EXPECT_EQ(player->tracks()[0].name, "Hero");
  EXPECT_FALSE(player->binding(4));
  // There are five tracks, so 5 is the first index out of range.
  EXPECT_THROW(player->bind(5, actor), Failure);

  player->play();
  time.frame();
  EXPECT_FALSE(shown->active());
  time.frame(0.25f);
  EXPECT_FLOAT_EQ(actor->localPosition().x, 2.5f);
  player->pause();
  // Nine seconds pass unnoticed during the pause, and playing goes on from 0.25.
  time.frame(9);
  player->play();
  time.frame(0.5f);
  // The time is now 0.75, which lies 0.25 into the sound that started at 0.5.
  EXPECT_EQ(witness->heard, "zero bang@0.25 ");
  time.frame(0.5f);
  EXPECT_TRUE(shown->active());
  // At 1.25 the sound has ended and the signal at 1 has been passed, in that order.
  EXPECT_EQ(witness->heard, "zero bang@0.25 quiet one ");
  EXPECT_EQ(stops, 0);
  time.frame(2);
  EXPECT_EQ(stops, 1);
  EXPECT_TRUE(shown->active());
  // The time stops at the end, though the frames add up to 3.25.
  EXPECT_FLOAT_EQ(player->time(), 2);
}

TEST_F(TimelineTest, StopsOnceForEachPlay) {
  begin({{.clips = {{.start = 0, .length = 2}}}});
  player->stop();
  EXPECT_EQ(stops, 0);
  player->play();
  // Far behind the end at 2, this still counts as one ordinary stop.
  player->setTime(99);
  time.frame();
  time.frame();
  EXPECT_EQ(stops, 1);
  player->play();
  time.frame();
  player->stop();
  player->stop();
  EXPECT_EQ(stops, 2);
  player->play();
  time.frame();
  // Destroying the node in mid-play counts as a stop too.
  destroyNow(node);
  EXPECT_EQ(stops, 3);
}

TEST_F(TimelineTest, ShotsLendTheCameraTheirPlace) {
  auto view = Node::create("view");
  auto camera = view->add<Camera>();
  view->setPosition({1, 2, 3});
  camera->fieldOfView = 50;
  view->add<CameraBrain>();
  auto near = Node::create("near", node.raw())->add<VirtualCamera>();
  near->fieldOfView = 20;
  near->node().setPosition({7, 7, 7});
  auto far = Node::create("far")->add<VirtualCamera>();
  far->node().setPosition({9, 9, 9});
  begin({{.kind = TrackKind::Shot,
          .clips = {{.name = "b", .start = 1, .length = 1},
                    {.name = "a", .start = 0, .length = 1, .target = "near"}}}});
  player->bind(0, view);
  // Clip indices follow the list as given, not the start times: clip 0 is "b", which starts
  // second. Clip "a" finds its camera by name below the player's node.
  player->point(0, 0, far);
  player->play();
  time.frame();
  EXPECT_EQ(view->position(), Vec3(7, 7, 7));
  EXPECT_EQ(camera->fieldOfView, 20);
  time.frame(1);
  EXPECT_EQ(view->position(), Vec3(9, 9, 9));
  // The last shot is over, so the camera gets back the place and field of view it had before.
  time.frame(1);
  EXPECT_EQ(view->position(), Vec3(1, 2, 3));
  EXPECT_EQ(camera->fieldOfView, 50);
}

TEST_F(TimelineTest, ControlClipsShowTheirNodes) {
  auto effect = Node::create("effect", node.raw());
  effect->setActive(false);
  // The second track does nothing but keep the timeline running to 2, so that the effect is hidden
  // by the end of its clip and not by the end of the timeline.
  begin({{.kind = TrackKind::Control, .clips = {{.start = 0.5f, .length = 0.5f, .target = "effect"}}},
         {.clips = {{.start = 0, .length = 2}}}});
  player->play();
  std::string seen;
  for (int i = 0; i < 5; ++i) {
    time.frame(0.25f);
    seen += effect->active() ? "x" : "-";
  }
  // The frames show 0, 0.25, 0.5, 0.75 and 1; a clip includes its start but not its end.
  EXPECT_EQ(seen, "--xx-");
}

}  // namespace
}  // namespace engine
