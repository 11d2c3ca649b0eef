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
  float elapsed = 0;
  bool paused = false;
  bool ended = false;

  void step() {
    Ref<Object> held = owner.lock();
    if (owned && !held) ended = true;
    if (ended || paused) return;
    elapsed += options.clock == TimeKind::Real ? clock().realDelta : clock().delta;
    if (options.carry ? elapsed <= delay : elapsed < delay) return;
    elapsed = options.carry ? elapsed - delay : 0;
    if (options.count > 0 && --options.count == 0) ended = true;
    guard(held.raw(), "timer", action);
  }
};

namespace {

struct Timers {
  std::vector<Ref<TimerRun>> running;
  std::vector<Ref<TimerRun>> fresh;
};

Timers& timers() {
  static Timers timers;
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
  timers().fresh.push_back(run);
  return TimerHandle(run);
}

namespace loop {

void stepTimers() {
  auto& [running, fresh] = timers();
  running.insert(running.end(), fresh.begin(), fresh.end());
  fresh.clear();
  for (size_t i = 0; i < running.size(); ++i) Ref<TimerRun>(running[i])->step();
  std::erase_if(running, [](const Ref<TimerRun>& run) { return run->ended; });
}

void endAllTimers() {
  for (auto& run : timers().running) run->ended = true;
  for (auto& run : timers().fresh) run->ended = true;
  timers() = {};
}

}  // namespace loop
}  // namespace engine
