/*
 * Checks the life of MVC components, delayed calls, two kinds of timers and the object pool. Most
 * of it hangs on the clock of the fixture: components go live and timers fire as the tests run
 * frames. Components write their hooks into one shared string, so a single comparison shows what
 * ran and in which order. Several hooks and actions throw on purpose, to show that the framework
 * reports a failure and carries on.
 */
#include "framework/LumoTimer.h"
#include "framework/mvc/MVCComponents.h"
#include "framework/ObjectPool.h"
#include "framework/TimerManager.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

// Shared by all components here, and emptied by the fixture because it outlives a single test.
std::string told;

class SecondModel;

class FirstModel : public MVCModel {
 protected:
  void OnRegistered() override;
  void OnRemoved() override { told += "-first "; }
};

class SecondModel : public MVCModel {
 protected:
  void OnRegistered() override { told += "second "; }
  void OnRemoved() override {
    told += "-second ";
    // Thrown after writing, so a test can see that the hook ran and that its failure did not stop
    // the removal.
    throw Failure("cannot go");
  }
};

class LateService : public MVCService {
 protected:
  void OnRegister() override { told += "late "; }
};

// Written after SecondModel because Find needs the whole class. "first+second" proves that the
// other model could be found before its own hook had run.
void FirstModel::OnRegistered() {
  told += mvc->Find<SecondModel>() ? "first+second " : "first ";
  mvc->Register<LateService>();
  // The service registered just above must stay registered although the hook fails after it.
  throw Failure("half done");
}

struct ComponentsTest : FrameworkTest {
  ComponentsTest() { told.clear(); }
};

TEST_F(ComponentsTest, ComponentsBecomeLiveTogetherAtTheEndOfTheFrame) {
  mvc().Register<FirstModel>().Register<SecondModel>();
  EXPECT_FALSE(mvc().Find<FirstModel>());
  clock.frame();
  EXPECT_EQ(told, "first+second second ");
  EXPECT_EQ(complaints("half done"), 1);
  // A model whose hook threw is live nevertheless.
  EXPECT_TRUE(mvc().Find<FirstModel>());

  clock.frame();  // what a registration hook registers comes a frame later
  EXPECT_EQ(std::exchange(told, {}), "first+second second late ");

  mvc().Register<FirstModel>();
  EXPECT_EQ(complaints("FirstModel重复注册不被允许"), 1);
  // The three are both models and LateService; the refused second FirstModel is not among them.
  EXPECT_EQ(mvc().FindAll([](auto&) { return true; }).size(), 3);
}

TEST_F(ComponentsTest, ARemovedComponentHearsNothingMore) {
  mvc().Register<SecondModel>();
  clock.frame();
  auto model = mvc().Find<SecondModel>();
  int heard = 0;
  model->notifier->AddNotify("X", {model, [&] { ++heard; }});
  messages().Send("X");
  clock.frame();
  EXPECT_EQ(heard, 1);

  // The hook of SecondModel throws during this, yet its subscription to X must be gone afterwards.
  mvc().UnRegisterAll([](auto&) { return true; });
  EXPECT_EQ(complaints("cannot go"), 1);
  messages().Send("X");
  clock.frame();
  EXPECT_EQ(heard, 1);
  EXPECT_FALSE(mvc().Find<SecondModel>());
}

TEST_F(ComponentsTest, APendingComponentLeavesInSilence) {
  auto model = make<SecondModel>();
  mvc().Register(model);
  mvc().UnRegister<SecondModel>();  // looks at live ones only
  // Given the object itself, UnRegister also finds a component that is still pending. Neither of
  // its hooks runs then, so nothing is written.
  mvc().UnRegister(Ref<IMVCComponent>(model));
  clock.frame();
  EXPECT_EQ(told, "");
}

TEST_F(ComponentsTest, DelayedCalls) {
  std::string called;
  auto owner = make<Object>();
  // A delay of 0 frames runs within the call, before any frame has passed.
  mvc().runner->DelayFrameEnd({owner, [&] { called += "now "; }}, 0);
  EXPECT_EQ(called, "now ");
  mvc().runner->DelayFrameEnd({owner, [&] { called += "end2 "; }}, 2);
  mvc().runner->Next({owner, [&] { called += "next "; }});
  mvc().runner->Delay({owner, [&] { called += "second "; }}, 1);
  clock.frame();
  EXPECT_EQ(called, "now next ");
  clock.frame();
  EXPECT_EQ(called, "now next end2 ");
  clock.advance(1);
  EXPECT_EQ(called, "now next end2 second ");
}

/// Both kinds of timers over frames of a quarter of a second.
TEST_F(ComponentsTest, Timers) {
  struct Case {
    bool byFrame;  // TimerManager, else LumoTimer
    float delay;
    // With -1 it goes on firing, with 0 it never fires.
    int repeat;
    const char* frames;  // '!' where it fires
  };
  // With delay 0.5, TimerManager fires in the second frame, at exactly 0.5; LumoTimer must go past
  // it and fires at 0.75. LumoTimer carries the spare 0.25 on, so it fires again two frames later.
  // TimerManager drops the surplus: with 0.3 it fires at 0.5 and then at 1.0, not at 0.75.
  const Case cases[] = {
      {true, 0.5f, 1, ".!......"},   {true, 0.5f, -1, ".!.!.!.!"}, {true, 0.001f, 3, "!!!....."},
      {true, 0.3f, 2, ".!.!...."},   {true, 0.5f, 0, "........"},  {false, 0.5f, 1, "..!....."},
      {false, 0.5f, -1, "..!.!.!."}, {false, 0.1f, 3, "!!!....."}, {false, 0.5f, 0, "........"},
  };
  for (const Case& c : cases) {
    auto owner = make<Object>();
    std::string frames;
    bool fired = false;
    Action<> call{owner, [&] { fired = true; }};
    if (c.byFrame)
      TimerManager::Instance()->AddTimer(c.delay, call, c.repeat);
    else
      LumoTimer::SetInterval(c.delay, call, c.repeat);
    for (int i = 0; i < 8; ++i) {
      // Cleared before each frame, so a mark stands for a frame with at least one call.
      fired = false;
      clock.frame(0.25f);
      frames += fired ? '!' : '.';
    }
    EXPECT_EQ(frames, c.frames) << (c.byFrame ? "frame " : "interval ") << c.delay << " x " << c.repeat;
  }
}

TEST_F(ComponentsTest, TimersStopFromTheirOwnCall) {
  auto owner = make<Object>();
  int calls = 0;
  Action<> call;
  // The variable exists before the lambda is assigned, because the lambda names the same action to
  // RemoveTimer.
  call = {owner, [&] {
            if (++calls == 2) TimerManager::Instance()->RemoveTimer(call);
          }};
  TimerManager::Instance()->AddTimer(1, call, -1);
  clock.frames(5);
  EXPECT_EQ(calls, 2);

  Ref<LumoTimer> timer;
  timer = LumoTimer::SetInterval(
      0, {owner, [&] {
            if (++calls == 4) timer->Stop();
          }});
  // This frame makes the third call. The three paused frames add none, and the first one after
  // UnPause makes the fourth, which stops the timer.
  clock.frame();
  timer->Pause();
  clock.frames(3);
  timer->UnPause();
  clock.frames(5);
  EXPECT_EQ(calls, 4);

  timer = LumoTimer::SetInterval(
      0, {owner, [&] {
            ++calls;
            // Setting the flag from within the call ends the timer as Stop does: one more call,
            // five in all.
            timer->IsFinished = true;
          }});
  clock.frames(5);
  EXPECT_EQ(calls, 5);
}

class Spark : public IPoolable {
 public:
  int heat = 0;
  void ResetAndClear() override { heat = 0; }
};

TEST_F(ComponentsTest, PoolsKeepAsManyAsTheyMay) {
  auto pool = ObjectPool::Instance();
  pool->CreateObjectPool<Spark>(1);
  // Capacity limits what the pool keeps idle, not what it hands out, so a second object is made.
  auto one = pool->GetObjectInstance<Spark>(), two = pool->GetObjectInstance<Spark>();
  one->heat = 5;
  pool->ReturnObject(one);
  // The same object coming back twice must not take two places. The next two returns find the pool
  // full and are not kept.
  pool->ReturnObject(one);
  pool->ReturnObject(two);
  pool->ReturnObject(make<Spark>());
  EXPECT_EQ(pool->GetIdleCount(typeid(Spark)), 1);
  EXPECT_EQ(pool->GetObjectInstance<Spark>(), one);
  EXPECT_EQ(one->heat, 0);
  EXPECT_EQ(pool->DumpPoolStatus(typeid(Spark)), "Capacity = 1\nIdle Object = 0\nUsed=1\n");
}

TEST_F(ComponentsTest, OnlyAnArgumentFromThePoolGoesBackAfterItsMessage) {
  auto lent = NotifyArg::Instance(), own = make<NotifyArg>(2);
  lent->Params = 1;
  messages().Send("NOBODY_LISTENS", lent);
  messages().Send("NOBODY_LISTENS", own);
  clock.frame();
  // A lent argument is cleared after delivery even if nobody listened, while one made by the
  // sender keeps its value.
  EXPECT_TRUE(lent->Params.none());
  EXPECT_EQ(own->As<int>(), 2);
  EXPECT_EQ(NotifyArg::Instance(), lent);
}

TEST_F(ComponentsTest, ATimerCanBeChangedWhileItRuns) {
  auto owner = make<Object>();
  int calls = 0;
  auto failing = LumoTimer::SetTimeout(0, [] { throw Failure("broken action"); });
  Ref<LumoTimer> timer = LumoTimer::SetInterval(
      0.5f, {owner, [&] {
               // CurrentCount is the number of calls finished before this one, so the first call
               // sees 0.
               EXPECT_EQ(timer->CurrentCount, calls++);
               EXPECT_FALSE(timer->IsFinished);
             }});
  timer->Tick(0.5f);
  EXPECT_EQ(calls, 0) << "exactly the interval is not enough";
  timer->Tick(1.5f);
  EXPECT_EQ(calls, 1) << "a long step calls once";
  timer->Interval = 10;
  // The call already made counts towards the new limit, so one more is due. Even the 30 seconds
  // below, enough for several intervals of 10, must not bring a third.
  timer->RepeatCount = 2;
  clock.advance(8);
  EXPECT_EQ(calls, 1);
  clock.advance(30);
  EXPECT_EQ(calls, 2);
  EXPECT_TRUE(timer->IsFinished);
  EXPECT_EQ(complaints("broken action"), 1);
}

}  // namespace
}  // namespace Kiv
