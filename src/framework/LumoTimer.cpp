/*
 * Gathers frame time for each timer and runs its action once more than the interval has come
 * together. `SetInterval` puts a timer on a waiting list. `TimerManager::Update` moves the waiting
 * ones over, ticks them and drops those that are stopped or finished.
 */
#include "framework/LumoTimer.h"

#include "framework/Singlton.h"

namespace LumoSDK::Utils {

using namespace engine;

/// Moves all timers in every frame, and keeps them alive whether or not their makers hold them.
class LumoTimer::TimerManager : public Singlton<TimerManager> {
 public:
  TimerManager() { stage(Stage::Timers).add({this, &TimerManager::Update}); }

  void Add(Ref<LumoTimer> timer) { timersToAdd_.add(std::move(timer)); }
  void StopAll() { tellAll(&LumoTimer::Stop); }
  void PauseAll() { tellAll(&LumoTimer::Pause); }
  void UnPauseAll() { tellAll(&LumoTimer::UnPause); }

 private:
  void Update() {
    // Timers that an action makes during the pass land in the emptied waiting list and get their
    // first tick in the next frame. `timers_` thus does not grow under the loop.
    timers_.addAll(std::exchange(timersToAdd_, {}));
    for (const auto& timer : timers_)
      guard(timer->OnTime.owner(), "LumoTimer", [&] {
        timer->Tick(timer->UseScaledTime ? engine::clock().delta : engine::clock().realDelta);
      });
    timers_.removeWhere([](const Ref<LumoTimer>& timer) { return timer->IsStoped || timer->IsFinished; });
  }

  void tellAll(void (LumoTimer::*order)()) {
    for (const auto& timer : timers_) ((*timer).*order)();
    // Waiting timers have to be told too, or one made since the last pass would miss a `StopAll`.
    for (const auto& timer : timersToAdd_) ((*timer).*order)();
  }

  List<Ref<LumoTimer>> timers_;
  List<Ref<LumoTimer>> timersToAdd_;  // actions make timers in the middle of a pass
};

Ref<LumoTimer> LumoTimer::SetInterval(float interval, Action<> onTime, int repeatCount, bool useScaleTime) {
  auto timer = make<LumoTimer>();
  timer->Interval = interval;
  timer->OnTime = std::move(onTime);
  timer->RepeatCount = repeatCount < 0 ? INT32_MAX : repeatCount;
  timer->UseScaledTime = useScaleTime;
  TimerManager::Instance()->Add(timer);
  return timer;
}

void LumoTimer::StopAll() { TimerManager::Instance()->StopAll(); }
void LumoTimer::PauseAll() { TimerManager::Instance()->PauseAll(); }
void LumoTimer::UnPauseAll() { TimerManager::Instance()->UnPauseAll(); }

void LumoTimer::Tick(float deltaTime) {
  if (!OnTime) Stop();
  if (IsStoped || IsPaused || IsFinished) return;
  currentTime_ += deltaTime;
  if (currentTime_ <= Interval) return;
  // With an interval of 1 and 0.9 gathered, a step of 2.5 makes 3.4: one call now, 2.4 left, and
  // so a call in each of the next two ticks.
  currentTime_ -= Interval;
  struct Counted {  // after the action, also when that fails
    LumoTimer& timer;
    ~Counted() {
      if (++timer.CurrentCount >= timer.RepeatCount) timer.IsFinished = true;
    }
  } counted{*this};
  // The action sees the number of earlier calls, 0 at first. With a `RepeatCount` of 0 it is
  // skipped, and the count of 1 ends the timer.
  if (CurrentCount < RepeatCount) OnTime();
}

}  // namespace LumoSDK::Utils
