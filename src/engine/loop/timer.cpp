/*
 * Calls actions after a delay, from one shared list of runs. `timer` adds a run, `stepTimers` ages
 * it once a frame and calls its action when due. Handles only set flags on the run; it leaves the
 * list at the end of a step.
 */
#include "engine/loop/timer.h"
#include <vector>
#include "engine/core/log.h"
#include "engine/loop/clock.h"
#include "engine/loop/loop_parts.h"

namespace engine {

class TimerRun : public Object {
 public:
  Weak<Object> owner;
  bool owned = false;
  float delay = 0;
  Action<> action;
  TimerOptions options;
  int64_t madeIn = clock().frame;
  float elapsed = 0;
  bool paused = false;
  bool ended = false;
  std::string lastFailure;

  void step() {
    Ref<Object> held = owner.lock();
    // An empty `owner` cannot tell an owner that died from none given, hence `owned`.
    if (owned && !held) ended = true;
    if (ended || paused) return;
    elapsed += options.clock == TimeKind::Real ? clock().realDelta : clock().delta;
    // With a delay of 1 and frames of 0.5, a plain timer fires on the second frame; one with
    // `carry` fires on the third, at 1.5, and keeps 0.5.
    if (options.carry ? elapsed <= delay : elapsed < delay) return;
    elapsed = options.carry ? elapsed - delay : 0;
    // Counted before the call, so a last action already sees its timer as not running, and one
    // that throws uses up its turn too.
    if (options.count > 0 && --options.count == 0) ended = true;
    try {
      action();
      lastFailure.clear();
    } catch (const std::exception& failure) {
      if (std::exchange(lastFailure, failure.what()) != failure.what())  // not again and again
        logFailure(held ? className(*held) : "", "timer", failure);
    }
  }
};

namespace {

std::vector<Ref<TimerRun>>& timers() {
  static std::vector<Ref<TimerRun>> timers;
  return timers;
}

}  // namespace

void TimerHandle::pause() {
  if (run_) run_->paused = true;
}
void TimerHandle::resume() {
  if (run_) run_->paused = false;
}
void TimerHandle::stop() {
  if (run_) run_->ended = true;
}
bool TimerHandle::running() const { return run_ && !run_->ended && !run_->paused; }

TimerHandle timer(Object* owner, float delay, Action<> action, TimerOptions options) {
  auto run = make<TimerRun>();
  run->owner = owner;
  run->owned = owner != nullptr;
  run->delay = delay;
  run->action = std::move(action);
  run->options = options;
  run->ended = options.count == 0;
  timers().push_back(run);
  return TimerHandle(run);
}

namespace loop {

void stepTimers() {
  auto& all = timers();
  // Goes by index because an action may add timers and so move the list. The copied Ref keeps the
  // run alive even if the action empties the list.
  for (size_t i = 0; i < all.size(); ++i)
    if (Ref<TimerRun> run = all[i]; run->madeIn < clock().frame) run->step();
  std::erase_if(all, [](const Ref<TimerRun>& run) { return run->ended; });
}

void endAllTimers() {
  auto all = std::exchange(timers(), {});
  for (auto& run : all) run->ended = true;
}

}  // namespace loop
}  // namespace engine
