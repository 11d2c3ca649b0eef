/*
 * Checks when tasks, operations, workers, timers and the stages of a frame run, and what ends
 * them. Time moves only when a test asks its TestClock for a frame, so each step can be pinned to
 * an exact frame. Most tests append to a text or a counter and compare it between frames. Owners
 * are dropped on purpose in some of them, to show that what is tied to an owner stops with it.
 */
#include "engine/loop.h"
#include <gtest/gtest.h>
#include "engine/core.h"
#include "engine/loop/test_clock.h"

using namespace engine;

namespace {

struct Owner : Object {
  std::string steps;
};

// A local of this type in a task shows when the task's locals are destroyed. The text must outlive
// the task.
struct Mark {
  std::string& text;
  ~Mark() { text += "end "; }
};

Task<int> twice(int number) {
  co_await nextFrame();
  co_return number * 2;
}

// Waits a frame before it throws, so the failure comes after start() has returned.
Task<> failing() {
  co_await nextFrame();
  throw Failure("broken");
}

}  // namespace

TEST(TaskTest, RunsToItsFirstWaitAndGoesOnWithTheFrames) {
  TestClock time;
  auto owner = make<Owner>();
  Owner* o = owner.raw();
  TaskHandle task = start(
      [o]() -> Task<> {
        o->steps += "a";
        // Even a wait of no time lasts until the next frame, so the text is still "a" when start()
        // returns.
        co_await seconds(0);
        o->steps += "b";
        o->steps += std::to_string(co_await twice(21));
        co_await seconds(0.1);
        o->steps += "c";
        co_await until([o] { return o->steps.size() > 3; });  // holds already: no frame passes
        co_await frameEnd();
        o->steps += "d";
      },
      EndWith{owner});
  EXPECT_EQ(o->steps, "a");
  time.frame();
  EXPECT_EQ(o->steps, "ab");
  time.frame();
  EXPECT_EQ(o->steps, "ab42");
  // The first 0.05 seconds are not enough for the wait of 0.1; with 0.06 more it is over. The end
  // of the frame belongs to that same frame, so "c" and "d" arrive together.
  time.frame(0.05f);
  time.frame(0.06f);
  EXPECT_EQ(o->steps, "ab42cd");
  EXPECT_TRUE(task.done());
}

TEST(TaskTest, EndsWithItsOwnerBeforeTheDestructor) {
  TestClock time;
  std::string log;
  struct Ending : Object {
    std::string& log;
    explicit Ending(std::string& log) : log(log) {}
    ~Ending() override { log += "destructor"; }
  };
  auto owner = make<Ending>(log);
  start(
      [&log]() -> Task<> {
        Mark mark{log};
        co_await twice(1);
        log += "never ";
      },
      EndWith{owner});
  // Drops the last reference. The task is destroyed first, along with the inner one it waits for,
  // so its locals may still use the owner.
  owner = nullptr;
  EXPECT_EQ(log, "end destructor");
  time.frames(3);
  EXPECT_EQ(log, "end destructor");
}

// The first failure is caught by the task that awaits it and is not logged. The second leaves a
// task that nobody awaits, so it makes the single entry in the log.
TEST(TaskTest, FailuresReachWhoAwaitsThemElseTheLog) {
  TestClock time;
  auto owner = make<Owner>();
  Owner* o = owner.raw();
  int logged = 0;
  setLogEcho(false);
  auto listening = listenToLog([&](LogLevel, const std::string&, const std::string&) { ++logged; });
  TaskHandle first = start(failing(), EndWith{owner});
  start(
      [o, first]() -> Task<> {
        try {
          co_await first;
        } catch (const Failure&) {
          o->steps += "caught ";
        }
        co_await failing();
      },
      EndWith{owner});
  time.frames(3);
  setLogEcho(true);
  EXPECT_EQ(o->steps, "caught ");
  EXPECT_EQ(logged, 1);
}

// The awaited object is gone when the condition is next asked, so using the weak reference throws.
// The failure comes out of the co_await, where the task can catch it.
TEST(TaskTest, AConditionThatThrowsFailsItsTaskAndNotTheFrame) {
  TestClock time;
  auto owner = make<Owner>(), awaited = make<Owner>();
  start(
      [o = owner.raw(), weak = Weak<Owner>(awaited)]() -> Task<> {
        try {
          co_await until([weak] { return !weak->steps.empty(); });
        } catch (const Failure&) {
          o->steps = "failed";
        }
      },
      Keep{owner});
  awaited = nullptr;
  time.frame();
  EXPECT_EQ(owner->steps, "failed");
}

TEST(TaskTest, StoppingDestroysLocalsAndWaitersGoOn) {
  TestClock time;
  auto owner = make<Owner>();
  Owner* o = owner.raw();
  TaskHandle endless = start(
      [o]() -> Task<> {
        Mark mark{o->steps};
        while (true) co_await nextFrame();
      },
      Keep{owner});
  start(
      [o, endless]() -> Task<> {
        co_await endless;
        o->steps += "on";
      },
      EndWith{owner});
  time.frame();
  // The locals go at once, within the call, but whoever waits for the task goes on only in the
  // next frame.
  endless.stop();
  EXPECT_EQ(o->steps, "end ");
  time.frame();
  EXPECT_EQ(o->steps, "end on");
}

// The first outcome stands, and a later one is ignored. A listener added after the end is called
// immediately.
TEST(OperationTest, EndsOnceHoweverItEnds) {
  auto owner = make<Owner>();
  Owner* o = owner.raw();
  Maker<int> maker;
  Operation<int> number = maker.operation();
  number.whenDone({owner, [o] { o->steps += "done "; }});
  maker.finish(4);
  maker.fail("late");
  EXPECT_EQ(*number.result(), 4);
  EXPECT_TRUE(number.succeeded());
  number.whenDone({owner, [o] { o->steps += "at once"; }});
  EXPECT_EQ(o->steps, "done at once");

  // The maker is a temporary that dies without an outcome. Its operation then ends with an error,
  // so nobody waits for it forever.
  Operation<int> dropped = Maker<int>().operation();
  EXPECT_TRUE(dropped.done());
  EXPECT_FALSE(dropped.result());
  EXPECT_FALSE(dropped.error().empty());
}

TEST(WorkerTest, ResultsAndFailuresComeBackToTheMainThread) {
  TestClock time;
  auto sum = background([] { return 20 + 22; });
  auto bad = background([]() -> int { throw std::runtime_error("no disk"); });
  // Holds even if the worker is already finished, since results are handed over only on the main
  // thread.
  EXPECT_FALSE(sum.done());
  waitForWorkers();
  EXPECT_EQ(*sum.result(), 42);
  EXPECT_EQ(bad.error(), "no disk");
}

TEST(TimerTest, DropsOrKeepsTheRest) {
  struct Case {
    bool carry;
    float frame;
    int frames;
    int fired;
  };
  // Without carry the count starts from zero after each firing, so frames of 0.375 fire at every
  // second one, four times in eight. With carry the rest is kept, and the interval must be
  // exceeded, not just reached: frames of 0.25 fire at the third, fifth and seventh. The last case
  // shows that a long frame fires only once.
  for (auto [carry, frame, frames, fired] :
       {Case{false, 0.25f, 8, 4}, Case{true, 0.25f, 8, 3}, Case{false, 0.375f, 8, 4},
        Case{true, 0.375f, 8, 5}, Case{true, 2.0f, 3, 3}}) {
    TestClock time;
    int count = 0;
    auto owner = make<Owner>();
    timer(owner.raw(), 0.5f, {owner, [&count] { ++count; }}, {.count = -1, .carry = carry});
    time.frames(frames, frame);
    EXPECT_EQ(count, fired) << carry << " " << frame;
  }
}

// Whichever stage starts a timer or a task, neither may move on within the same frame, even though
// the timer's 0.02 seconds equal the length of that frame.
TEST(TimerTest, WhatAFrameStartsWaitsForTheNext) {
  for (Stage when : {Stage::Events, Stage::Drain, Stage::Tasks, Stage::Late}) {
    TestClock time;
    auto owner = make<Owner>();
    int fired = 0, resumed = 0;
    Link begin = stage(when).add(
        {owner, [&] {
           if (engine::clock().frame != 1) return;
           timer(owner.raw(), 0.02f, {owner, [&] { ++fired; }});
           start(
               [&resumed]() -> Task<> {
                 co_await nextFrame();
                 ++resumed;
               },
               EndWith{owner});
         }});
    time.frame(0.02f);
    EXPECT_EQ(fired + resumed, 0) << int(when);
    time.frame(0.02f);
    EXPECT_EQ(fired, 1) << int(when);
    EXPECT_EQ(resumed, 1) << int(when);
    begin.cut();
  }
}

// The first timer stops itself inside its own callback and so counts 1. The second runs on real
// time, so a time scale of 0 does not hold it: two frames of 0.05 make its 0.1, and it adds 100.
TEST(TimerTest, EndsWithItsOwnerAndByItsOwnHand) {
  TestClock time;
  int count = 0;
  auto owner = make<Owner>();
  TimerHandle own;
  own = timer(
      owner.raw(), 0,
      {owner,
       [&] {
         ++count;
         own.stop();
       }},
      {.count = -1});
  timer(owner.raw(), 0.1f, {owner, [&count] { count += 100; }}, {.count = 1, .clock = TimeKind::Real});
  setTimeScale(0);
  time.frames(2, 0.05f);
  owner = nullptr;
  time.frames(5);
  EXPECT_EQ(count, 1 + 100);
}

// A frame of 0.1 seconds holds five steps of 0.02. The frame of 10 seconds adds only 25, and at
// scale 0 none are added. The 31 drains match one for each of the 30 steps and one for the frame
// without steps.
TEST(FrameTest, FixedStepsFollowScaledTime) {
  TestClock time;
  auto owner = make<Owner>();
  int steps = 0, drains = 0;
  Link step = stage(Stage::FixedStep).add({owner, [&] { ++steps; }});
  Link drain = stage(Stage::Drain).add({owner, [&] { ++drains; }});
  time.frame(0.1f);
  EXPECT_EQ(steps, 5);
  time.frame(10);  // a long pause is not made up for
  EXPECT_EQ(steps, 30);
  setTimeScale(0);
  time.frame(1);
  EXPECT_EQ(steps, 30);
  EXPECT_EQ(drains, 31);
  step.cut();
  drain.cut();
}
