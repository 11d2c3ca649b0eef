/*
 * Checks how Animator plays the states of a controller on a tree of nodes, with a test clock that
 * moves frame by frame. Clips are built in code from tracks, which name a node by its path and a
 * member to change, and from events. The Animator sits on the root, moves the arm below it, and
 * sends events to the components beside it. Lamp serves as both target and listener, and has to be
 * registered at the end of the file for its members to be found by name.
 */
#include "engine/anim/animator.h"

#include <gtest/gtest.h>

#include "engine/core/class_tables.h"
#include "engine/loop/test_clock.h"
#include "engine/scene/world.h"

namespace engine::animator_test {

struct Lamp : Component {
  float light = 0;
  Color color{1};
  std::string heard;
  int power() const { return power_; }
  void setPower(int power) { power_ = power; }

 protected:
  // Name and value are joined, so the event "half" with the value 7 is heard as "half7 ".
  void onAnimationEvent(const std::string& name, const Value& value) override {
    heard += name + value.text() + " ";
  }

 private:
  int power_ = 0;
};

ClipTrack track(std::string path, std::string member, std::vector<float> times, std::vector<Vec4> values,
                ClipTrack::Way way = ClipTrack::Way::Linear) {
  return {std::move(path), std::move(member), way, std::move(times), std::move(values)};
}

Ref<AnimationClip> clip(float length, std::vector<ClipTrack> tracks, std::vector<ClipEvent> events = {}) {
  auto made = make<AnimationClip>();
  made->length = length;
  made->tracks = std::move(tracks);
  made->events = std::move(events);
  return made;
}

class AnimatorTest : public testing::Test {
 protected:
  AnimatorTest() {
    root = Node::create("root");
    arm = Node::create("arm", root.raw());
    lamp = arm->add<Lamp>();
    hears = root->add<Lamp>();
    animator = root->add<Animator>();
  }
  // Nodes belong to a world shared by the tests, so it is emptied after each one.
  ~AnimatorTest() override { clearWorld(); }

  /// Slides the arm from x = `from` to `to` within a second.
  static Ref<AnimationClip> slide(float from, float to) {
    return clip(
        1, {track("arm", "position", {0, 1}, {Vec4(from), Vec4(to)})}, {{0, "start", {}}, {0.5f, "half", 7}});
  }

  TestClock time;
  Ref<Node> root, arm;
  Ref<Lamp> lamp, hears;
  Ref<Animator> animator;
};

TEST_F(AnimatorTest, BeginsInItsDefaultStateAndLoops) {
  auto controller = make<AnimatorController>();
  controller->layers = {
      {.start = "idle", .states = {{.name = "other"}, {.name = "idle", .clip = slide(0, 4), .loop = true}}}};
  animator->setController(controller);
  time.frame();
  // `start` names the default state, which need not be the first in the list.
  EXPECT_EQ(animator->state(), "idle");
  EXPECT_EQ(hears->heard, "start ");
  time.frame(0.5f);
  EXPECT_FLOAT_EQ(arm->localPosition().x, 2);
  time.frame(0.75f);
  // 0.5 + 0.75 = 1.25 s, a quarter into the second round, so x is 4 * 0.25 = 1. normalizedTime
  // keeps counting the rounds, and the event at 0 is sent again.
  EXPECT_FLOAT_EQ(arm->localPosition().x, 1);
  EXPECT_FLOAT_EQ(animator->normalizedTime(), 1.25f);
  EXPECT_EQ(hears->heard, "start half7 start ");
}

TEST_F(AnimatorTest, PlaysFadesAndFollowsOn) {
  auto controller = make<AnimatorController>();
  controller->layers = {
      {.states = {{.name = "still", .clip = slide(0, 0), .loop = true},
                  {.name = "ten", .clip = slide(10, 10), .next = "still", .fade = 0}}}};
  animator->setController(controller);
  // With no `start` given, the first state begins.
  time.frame();
  EXPECT_TRUE(animator->has("ten"));
  EXPECT_FALSE(animator->has("ten", 1));
  // An unknown state is ignored, and "still" goes on.
  animator->play("nothing");
  // The fade lasts half the length of the running clip, which is one second, so 0.5 s. After 0.125
  // s a quarter of the way is done and x is 2.5. state() names the new state from the beginning of
  // the fade.
  animator->crossFade("ten", 0.5f, Animator::FadeTime::OfRunning);
  EXPECT_EQ(animator->state(), "ten");
  time.frame(0.125f);
  EXPECT_FLOAT_EQ(arm->localPosition().x, 2.5f);
  time.frame(0.125f);
  EXPECT_FLOAT_EQ(arm->localPosition().x, 5);
  time.frame(0.25f);
  EXPECT_FLOAT_EQ(arm->localPosition().x, 10);

  root->setActive(false);
  time.frame(5);
  root->setActive(true);
  EXPECT_EQ(animator->state(), "ten");  // hidden, it stood still
  // "ten" stood at 0.5 s and now passes its end. It goes on to `next`, with no fade, and a further
  // frame lets "still" take hold.
  time.frame(1);
  time.frame();
  EXPECT_EQ(animator->state(), "still");
  EXPECT_FLOAT_EQ(arm->localPosition().x, 0);

  animator->play("ten", 0, 0.5f);
  // The new time can be read at once, without a frame in between.
  EXPECT_FLOAT_EQ(animator->normalizedTime(), 0.5f);
  EXPECT_EQ(animator->clips().size(), 2);
  // Without a controller, playing and running frames do nothing, and there is no state.
  animator->setController(nullptr);
  animator->play("ten");
  EXPECT_EQ(animator->state(), "");
  time.frame();
}

TEST_F(AnimatorTest, MovesMembersOfComponentsAndTurnsTheShortWay) {
  // The path "" is the Animator's own node. Tracks for a node or member that does not exist are
  // passed over and do not stop the others.
  auto changes = clip(
      1,
      {track("arm", "Lamp.light", {0, 1}, {Vec4(0), Vec4(8)}),
       track("arm", "Lamp.color", {0, 1}, {{1, 1, 1, 1}, {0, 1, 1, 0}}),
       track("arm", "Lamp.power", {0, 0.5f}, {Vec4(3), Vec4(9)}, ClipTrack::Way::Step),
       track("arm", "rotation", {0, 1}, {{0, 0, 0, 1}, {0, -1, 0, 0}}),
       track("gone", "position", {0}, {Vec4(1)}), track("arm", "Lamp.nothing", {0}, {Vec4(1)}),
       track("", "euler", {0, 1}, {{0, 0, 0, 0}, {0, 0, 360, 0}})});
  auto controller = make<AnimatorController>();
  controller->layers = {{.states = {{.name = "a", .clip = changes}}}};
  animator->setController(controller);
  time.frame();
  time.frame(0.25f);
  EXPECT_FLOAT_EQ(lamp->light, 2);
  EXPECT_EQ(lamp->color, Color(0.75f, 1, 1, 0.75f));
  // A Step track holds its value until the next key, so 3 stays until 0.5 s and is then 9.
  EXPECT_EQ(lamp->power(), 3);
  // Euler angles are blended as plain numbers: a quarter of 360 is 90, although 0 and 360 are the
  // same rotation.
  EXPECT_NEAR(root->localEuler().z, 90, 0.01);
  time.frame(0.5f);
  EXPECT_EQ(lamp->power(), 9);
  // The track writes x, y, z, w, while Quat takes w first, so Quat(1, 0, 0, 0) is no rotation. The
  // arm turns by 180 degrees in all, and 0.75 of that is 135.
  EXPECT_NEAR(angle(arm->localRotation(), Quat(1, 0, 0, 0)), 135, 0.1);
}

TEST_F(AnimatorTest, LaterLayersLieOverEarlierOnes) {
  auto controller = make<AnimatorController>();
  controller->layers = {
      {.states = {{.name = "base", .clip = slide(2, 2)}}},
      {.weight = 0.25f, .states = {{.name = "over", .clip = slide(10, 10)}}}};
  animator->setController(controller);
  time.frame();
  // The later layer pulls the result towards itself by its weight: 2 + 0.25 * (10 - 2) = 4. With a
  // weight of 1 it hides the base.
  EXPECT_FLOAT_EQ(arm->localPosition().x, 4);
  animator->setWeight(1, 1);
  time.frame();
  EXPECT_FLOAT_EQ(arm->localPosition().x, 10);
}

TEST_F(AnimatorTest, OneThatIsGoneHoldsUpNobody) {
  auto gone = Node::create("gone")->add<Animator>();  // still referred to
  auto other = copyNode(*root)->component<Animator>();
  auto controller = make<AnimatorController>();
  controller->layers = {{.name = "base", .states = {{.name = "slide", .clip = slide(0, 4)}}}};
  other->setController(controller);
  // The node goes while `gone` still refers to its Animator. The other one, made after it, must
  // still get its frames.
  destroyNow(Ref<Node>(&gone->node()));
  time.frame(0.5f);
  time.frame(0.25f);
  EXPECT_GT(other->node().child("arm")->localPosition().x, 0);
}

TEST(ClipTest, FollowsSlopesAndJumps) {
  // A cubic key has three values: the slope coming in, the value, and the slope going out. Here it
  // goes from 0 to 2 in two seconds with a slope of 1 at both ends, which is a straight line.
  ClipTrack cubic = track(
      "", "position", {0, 2}, {Vec4(0), Vec4(0), Vec4(1), Vec4(1), Vec4(2), Vec4(0)}, ClipTrack::Way::Cubic);
  uint32_t near = 0;
  EXPECT_FLOAT_EQ(cubic.at(1, near).x, 1);
  EXPECT_FLOAT_EQ(cubic.at(0.5f, near).x, 0.5f);
  // Two keys at time 1 make a jump, and at exactly 1 the later one counts, so the value is 5. Past
  // the last key its value stays.
  ClipTrack steps = track("", "scale", {0, 1, 1, 2, 3}, {Vec4(0), Vec4(1), Vec4(5), Vec4(6), Vec4(0)});
  // `near` is carried from call to call, and even over from the other track, but must not change
  // the result: 0.25 is asked for after 2.5.
  for (auto [at, value] :
       {std::pair(0.5f, 0.5f), {1.0f, 5.0f}, {1.5f, 5.5f}, {2.5f, 3.0f}, {0.25f, 0.25f}, {9.0f, 0.0f}})
    EXPECT_FLOAT_EQ(steps.at(at, near).x, value) << at;
}

}  // namespace engine::animator_test

// These names are what "Lamp.light" and "Lamp.power" in the tracks refer to. `power` is reached
// through its getter and setter, as the field itself is private.
ENGINE_CLASS(engine::animator_test::Lamp, (engine::Component), (light, color))
ENGINE_PROPERTIES(engine::animator_test::Lamp, ((power, setPower)))
