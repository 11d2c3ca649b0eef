/*
 * Checks easing functions, curves, single tweens, sequences and the node tweens for moving,
 * turning, shaking and typing text. A test starts tweens on a Gauge or a Node, lets the test clock
 * run frames of chosen lengths and compares the values reached. Most cases use Linear easing, so
 * the expected numbers are plain fractions of the way. Callbacks append to the Gauge's text, which
 * shows both their order and whether one came twice.
 */
#include "engine/anim/tween.h"

#include <gtest/gtest.h>

#include "engine/anim/node_tweens.h"
#include "engine/core/random.h"
#include "engine/loop/test_clock.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// Offers a target for the different ways to tween: plain members, a getter with a setter, and
// closures.
struct Gauge : Object {
  float value = 0;
  int count = 0;
  std::string told;
  const Vec3& place() const { return place_; }
  void setPlace(const Vec3& place) { place_ = place; }
  void say(std::string text) { told += text; }
  // The action belongs to this gauge. It keeps the bare pointer to the text, so the text must
  // outlive it, as string literals do.
  Action<> says(const char* text) {
    return {this, [this, text] { told += text; }};
  }
  Vec3 place_;
};

class TweenTest : public testing::Test {
 protected:
  // The tweens end before the world is cleared and while gauge still exists, since members are
  // destroyed after this body.
  ~TweenTest() override {
    endTweens();
    clearWorld();
  }
  TestClock time;
  Ref<Gauge> gauge = make<Gauge>();
};

TEST(EaseTest, RunsFromZeroToOneAsNamed) {
  struct Case {
    Ease ease;
    float quarter, half;
  };
  // The values follow from the usual formulas: OutQuad at a quarter is 1 - 0.75² = 0.4375. InBack
  // first swings below 0, so an eased value may leave the range from 0 to 1.
  for (auto c :
       {Case{Ease::Linear, 0.25f, 0.5f},
        {Ease::InQuad, 0.0625f, 0.25f},
        {Ease::OutQuad, 0.4375f, 0.75f},
        {Ease::InOutQuad, 0.125f, 0.5f},
        {Ease::OutBounce, 0.47265625f, 0.765625f},
        {Ease::InBack, -0.0641365f, -0.0876975f},
        {Ease::OutExpo, 0.8232233f, 0.96875f},
        {Ease::OutElastic, 0.911611f, 1.015625f},
        {Ease::InOutSine, 0.1464466f, 0.5f},
        {Ease::OutCirc, 0.6614378f, 0.8660254f}}) {
    EXPECT_NEAR(eased(c.ease, 0.25f), c.quarter, 1e-5) << int(c.ease);
    EXPECT_NEAR(eased(c.ease, 0.5f), c.half, 1e-5) << int(c.ease);
  }
  // This relies on InOutBounce being the last Ease; one added behind it would go untested.
  for (int i = 0; i <= int(Ease::InOutBounce); ++i) {
    EXPECT_EQ(eased(Ease(i), 0), 0);
    EXPECT_EQ(eased(Ease(i), 1), 1);
    EXPECT_NEAR(eased(Ease(i), 0.999f), 1, 0.05) << i;  // no jump at the end
    // The two halves of an in-and-out ease have to meet in the middle.
    EXPECT_NEAR(eased(Ease(i), 0.4999f), eased(Ease(i), 0.5001f), 0.05) << i;
  }
}

TEST(CurveTest, FollowsItsKeysAndHoldsTheEnds) {
  Curve line;
  EXPECT_FLOAT_EQ(line.at(0.3f), 0.3f);
  EXPECT_EQ(line.duration(), 1);
  Curve hill;
  // Two keys share the time 3: the curve rises to 7 before it and is at 9 from then on. With flat
  // slopes, the middle between 5 and 7 is 6.
  hill.keys = {{1, 5, 0, 0}, {3, 7, 0, 0}, {3, 9, 0, 0}, {4, 9, 0, 0}};
  EXPECT_EQ(hill.at(0), 5);
  EXPECT_FLOAT_EQ(hill.at(2), 6);
  EXPECT_EQ(hill.at(3), 9);  // a jump
  EXPECT_EQ(hill.at(99), 9);
  hill.keys.clear();
  // A curve without keys gives 0 rather than failing.
  EXPECT_EQ(hill.at(1), 0);
}

TEST_F(TweenTest, ReadsItsStartAfterTheDelayAndEndsExactly) {
  tween(gauge, &Gauge::value, 10, 0.5f).ease(Ease::Linear).delay(0.5f).onDone(gauge->says("done"));
  time.frame(0.25f);
  // This changes the value during the delay. The tween must start from 2, so half of the way to 10
  // is 6; a start read at the call would give 5.
  gauge->value = 2;
  time.frame(0.25f);
  time.frame(0.25f);
  EXPECT_FLOAT_EQ(gauge->value, 6);
  // This overshoots the end by 0.05, and the value must still be exactly 10.
  time.frame(0.3f);
  EXPECT_EQ(gauge->value, 10);
  time.frame(1);
  EXPECT_EQ(gauge->told, "done");
}

TEST_F(TweenTest, TakesSettersAndClosures) {
  tween(gauge, &Gauge::place, &Gauge::setPlace, Vec3(4, 0, 2), 1).ease(Ease::Linear);
  // The closure takes a raw pointer because a Ref inside it would keep the target alive for as
  // long as the closure exists.
  tween(gauge, 0, 5, 1, [g = gauge.raw()](int n) { g->count = n; }).ease(Ease::Linear);
  time.frame(0.5f);
  EXPECT_EQ(gauge->place(), Vec3(2, 0, 1));
  EXPECT_EQ(gauge->count, 3);  // the half goes up
}

TEST_F(TweenTest, WithoutDurationItEndsInTheNextPassNotInsideTheCall) {
  tween(gauge, &Gauge::value, 3, 0).onDone(gauge->says("done"));
  EXPECT_EQ(gauge->value, 0);
  // A frame without length is enough for a tween without duration.
  time.frame(0);
  EXPECT_EQ(gauge->value, 3);
  EXPECT_EQ(gauge->told, "done");
}

TEST_F(TweenTest, LoopsAndClocks) {
  Tween swing = tween(gauge, &Gauge::value, 1, 1).ease(Ease::Linear).loops(-1, Looping::BackAndForth);
  std::string seen;
  for (int i = 0; i < 8; ++i) {
    time.frame(0.5f);
    seen += numberText(gauge->value) + " ";
  }
  EXPECT_EQ(seen, "0.5 1 0.5 0 0.5 1 0.5 0 ");
  // Four rounds have passed, so the fifth is under way and runs forwards, to 1.
  swing.complete();  // the end of the round under way
  EXPECT_EQ(gauge->value, 1);

  gauge->value = 0;
  tween(gauge, &Gauge::value, 1, 1).ease(Ease::Linear).loops(2).onDone(gauge->says("done"));
  // The surplus of the first round carries over, so the second one already stands at 0.25.
  time.frame(1.25f);
  EXPECT_FLOAT_EQ(gauge->value, 0.25f);
  time.frame(0.75f);
  EXPECT_EQ(gauge->value, 1);
  EXPECT_EQ(gauge->told, "done");

  setTimeScale(0);
  Tween scaled = tween(gauge, &Gauge::value, 5, 1);
  tween(gauge, &Gauge::count, 5, 1).realTime();
  // With a time scale of 0 the scaled tween stands still, while the one on real time gets its full
  // second.
  time.frames(2, 0.5f);
  EXPECT_EQ(gauge->value, 1);
  EXPECT_EQ(gauge->count, 5);
  setTimeScale(1);
}

TEST_F(TweenTest, KillLeavesAndCompleteArrives) {
  Tween killed = tween(gauge, &Gauge::value, 10, 1).ease(Ease::Linear).onDone(gauge->says("no"));
  Tween completed = tween(gauge, &Gauge::count, 10, 1).delay(5).onDone(gauge->says("yes"));
  time.frame(0.5f);
  killed.kill();
  // The delay of five seconds has not passed, yet the value arrives and the callback comes. The
  // second call does nothing, so "yes" is heard once.
  completed.complete();
  completed.complete();
  EXPECT_EQ(gauge->value, 5);
  EXPECT_EQ(gauge->count, 10);
  time.frame(1);
  EXPECT_EQ(gauge->value, 5);
  EXPECT_EQ(gauge->told, "yes");
}

TEST_F(TweenTest, TheOneStartedLastWins) {
  tween(gauge, &Gauge::value, 100, 1).onDone(gauge->says("first "));
  time.frame(0.1f);
  tween(gauge, &Gauge::value, 7, 0.2f).onDone(gauge->says("second "));
  // The second tween ends here, at 0.3 s, while the first still has 0.7 s to go.
  time.frame(0.2f);
  EXPECT_EQ(gauge->value, 7);
  time.frame(1);
  EXPECT_EQ(gauge->value, 7);  // the first does not take over again, but its end still comes
  EXPECT_EQ(gauge->told, "second first ");
}

TEST_F(TweenTest, EndsSilentlyWithItsTarget) {
  int calls = 0;
  auto other = make<Gauge>();
  // The callback belongs to gauge, which lives on, so its silence is due to the end of the target
  // alone. The one call counted is the setter's, before that.
  tween(other, 0.0f, 1.0f, 1, [&](float) { ++calls; }).onDone({gauge, [&] { ++calls; }});
  time.frame(0.5f);
  other = nullptr;
  time.frame(1);
  EXPECT_EQ(calls, 1);
}

TEST_F(TweenTest, AFailingSetterIsHeardOnceAndTheEndStillComes) {
  int calls = 0;
  auto fails = [&](float) {
    ++calls;
    throw Failure("broken");
  };
  setLogEcho(false);
  tween(gauge, 0.0f, 1.0f, 0.3f, fails).onDone(gauge->says("done"));
  // An ordinary tween beside the failing one shows that the exception does not stop the others in
  // the pass.
  tween(gauge, &Gauge::value, 1, 0.3f);
  time.frames(4, 0.1f);
  setLogEcho(true);
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(gauge->value, 1);
  EXPECT_EQ(gauge->told, "done");
}

TEST_F(TweenTest, ATaskGoesOnHoweverItEnds) {
  Gauge* g = gauge.raw();
  // Endless, so nothing but the kill below can wake the task that waits for it.
  Tween endless = tween(gauge, &Gauge::value, 1, 1).loops(-1);
  start(
      [g, endless]() -> Task<> {
        co_await tween(g, &Gauge::count, 3, 0.1f);
        g->told += "a";
        co_await endless;
        g->told += "b";
      },
      EndWith{gauge});
  time.frames(3, 0.1f);
  EXPECT_EQ(gauge->told, "a");
  endless.kill();
  time.frame();
  EXPECT_EQ(gauge->told, "ab");
}

TEST_F(TweenTest, SequencePlaysInOrderAndLoopsAsAWhole) {
  Sequence show;
  // A joined tween starts together with the one appended before it. One round is thus: value and
  // count from 0, a pause from 1 to 1.5, the call at 1.5, and value back to 0 by 2.
  show.append(tween(gauge, &Gauge::value, 1, 1).ease(Ease::Linear))
      .join(tween(gauge, &Gauge::count, 10, 0.5f).ease(Ease::Linear))
      .interval(0.5f)
      .call(gauge->says("c"))
      .append(tween(gauge, &Gauge::value, 0, 0.5f).ease(Ease::Linear).onDone(gauge->says("e")));
  show.loops(2).onDone(gauge->says("!"));
  struct Step {
    float value;
    int count;
    const char* told;
  };
  for (auto step :
       {Step{0.5f, 10, ""},
        {1, 10, ""},
        {1, 10, "c"},
        {0, 0, "ce"},
        {0.5f, 10, "ce"},
        {1, 10, "ce"},
        {1, 10, "cec"},
        {0, 10, "cece!"}}) {
    time.frame(0.5f);
    EXPECT_FLOAT_EQ(gauge->value, step.value);
    EXPECT_EQ(gauge->count, step.count);
    EXPECT_EQ(gauge->told, step.told);
  }
  EXPECT_FALSE(show.running());
}

TEST_F(TweenTest, SequencePlaysBackwards) {
  Sequence show;
  show.append(tween(gauge, &Gauge::value, 1, 1).ease(Ease::Linear));
  // This starts from 1, where the tween before it ends, and so passes 3 half-way to 5.
  show.append(tween(gauge, &Gauge::value, 5, 1).ease(Ease::Linear));
  show.loops(2, Looping::BackAndForth);
  std::string seen;
  for (int i = 0; i < 8; ++i) {
    time.frame(0.5f);
    seen += numberText(gauge->value) + " ";
  }
  EXPECT_EQ(seen, "0.5 1 3 5 3 1 0.5 0 ");
}

TEST_F(TweenTest, TweensOfATargetReachIntoSequences) {
  auto other = make<Gauge>();
  Sequence both;
  both.append(tween(gauge, &Gauge::value, 8, 1).ease(Ease::Linear))
      .join(tween(other, &Gauge::value, 8, 1).ease(Ease::Linear));
  both.onDone(other->says("done"));
  Tween alone = tween(gauge, &Gauge::count, 8, 1).ease(Ease::Linear);
  time.frame(0.25f);
  tweensOf(gauge).pause();
  time.frame(0.25f);
  // Pausing one member holds up the whole sequence, so the other gauge waits at 2 as well.
  EXPECT_EQ(other->value, 2);
  tweensOf(gauge).resume();
  EXPECT_EQ(tweensOf(gauge).count(), 2);
  // Killing takes only this gauge's tweens out of the sequence; the rest plays on and still
  // reports its end.
  tweensOf(gauge).kill();
  time.frame(0.75f);
  EXPECT_EQ(gauge->value, 2);
  EXPECT_EQ(gauge->count, 2);
  EXPECT_EQ(other->value, 8);
  EXPECT_EQ(other->told, "done");
}

TEST_F(TweenTest, AxesMoveApart) {
  auto parent = Node::create("parent");
  parent->setLocalPosition({10, 0, 0});
  auto node = Node::create("node", parent.raw());
  moveTo(node, {4, 4, 4}, 1, Place::Local).ease(Ease::Linear);
  time.frame(0.25f);
  // The node stands at local x 1, which is 11 in the world. The new tween takes over x, and the
  // older one keeps y and z.
  moveTo(node, Axis::X, 0, 1).ease(Ease::Linear);  // in the world
  // An empty frame lets the new tween start from 11; three quarters of the way to 0 then leave
  // 2.75.
  time.frame(0);
  time.frame(0.75f);
  EXPECT_EQ(node->localPosition().y, 4);
  EXPECT_NEAR(node->position().x, 2.75f, 1e-4);
  time.frame(0.25f);
  EXPECT_NEAR(node->position().x, 0, 1e-5);
}

TEST_F(TweenTest, TurnsTheShortWayOrFully) {
  auto node = Node::create("node");
  node->setLocalEuler({0, 350, 0});
  // From 350 to 10 the short way is 20 degrees forwards, so three quarters of it end at 365, which
  // is 5.
  rotateTo(node, {0, 10, 0}, 1).ease(Ease::Linear);
  time.frame(0.75f);
  EXPECT_NEAR(node->euler().y, 5, 0.01);
  time.frame(0.25f);
  // A full turn takes the numbers as they are: from 10 to 370, with 190 in the middle.
  rotateTo(node, {0, 370, 0}, 1, Turn::Full).ease(Ease::Linear);
  time.frame(0.5f);
  EXPECT_NEAR(node->euler().y, 190, 0.01);
}

TEST_F(TweenTest, FollowsPathsAtAnEvenPace) {
  auto node = Node::create("node");
  List<Vec3> directions;
  auto heard = [&](const Vec3& direction) { directions.add(direction); };
  // The path is 1 + 3 = 4 long, so a quarter of the time reaches the first corner and three
  // quarters reach height 2.
  moveAlong(node, {{1, 0, 0}, {1, 3, 0}}, 1, {.onDirection = {node, heard}}).ease(Ease::Linear);
  time.frame(0.25f);
  EXPECT_LT(glm::distance(node->position(), Vec3(1, 0, 0)), 1e-5f);
  time.frame(0.5f);
  EXPECT_LT(glm::distance(node->position(), Vec3(1, 2, 0)), 1e-5f);
  EXPECT_LT(glm::distance(directions.last(), Vec3(0, 1, 0)), 1e-5f);
  time.frame(0.25f);

  node->setPosition({0, 0, 0});
  // On a curved path the first point is the end and the next two are its control points. Half-way
  // this gives x = (3 * 2 + 2) / 8 = 1 and y = (3 + 3) / 8 = 0.75.
  moveAlong(node, {{2, 0, 0}, {0, 1, 0}, {2, 1, 0}}, 1, {.curved = true}).ease(Ease::Linear);
  time.frame(0.5f);
  EXPECT_LT(glm::distance(node->position(), Vec3(1, 0.75f, 0)), 1e-3f);
  time.frame(0.5f);
  EXPECT_EQ(node->position(), Vec3(2, 0, 0));
}

TEST_F(TweenTest, ShakeEndsWhereItBegan) {
  seedRandom(1);
  auto node = Node::create("node");
  node->setLocalPosition({5, 6, 7});
  shake(node, 1, {.strength = {2, 0, 0}});
  float widest = 0;
  for (int i = 0; i < 29; ++i) {
    time.frame();
    Vec3 off = node->localPosition() - Vec3(5, 6, 7);
    EXPECT_LE(std::abs(off.x), 2);
    EXPECT_EQ(off.y, 0);
    widest = std::max(widest, std::abs(off.x));
  }
  // Without this, a shake that never moves the node would pass.
  EXPECT_GT(widest, 0.3f);
  time.frame(0.1f);
  EXPECT_EQ(node->localPosition(), Vec3(5, 6, 7));
}

TEST_F(TweenTest, TypesTextWithWholeTags) {
  std::vector<std::string> shown;
  auto show = [&](const std::string& text) { shown.push_back(text); };
  // Five characters are typed in one second, one for each frame. A complete tag appears whole and
  // is closed at once, while the unfinished "<i" counts as plain text. The character of several
  // bytes is not split.
  typeText(gauge, "a<color=red>勇b</color><i", 1, {gauge, show});
  time.frames(5, 0.2f);
  EXPECT_EQ(
      shown,
      (std::vector<std::string>{
          "a<color=red></color>", "a<color=red>勇</color>", "a<color=red>勇b</color>",
          "a<color=red>勇b</color><", "a<color=red>勇b</color><i"}));
}

}  // namespace
}  // namespace engine
