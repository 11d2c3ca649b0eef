#pragma once
#include "engine/core/action.h"

namespace engine {

enum class TimeKind { Scaled, Real };

struct TimerOptions {
  int count = 1;  // negative is endless, 0 never fires
  TimeKind clock = TimeKind::Scaled;
  /// Without it the timer fires when its time is at least the delay and drops the rest;
  /// with it, when the time exceeds the delay, and keeps the rest.
  bool carry = false;
};

class TimerRun;

/// Pauses, resumes and stops a timer, also from the timer's own action. Dropping it changes nothing.
class TimerHandle {
 public:
  TimerHandle() = default;
  explicit TimerHandle(Ref<TimerRun> run) : run_(std::move(run)) {}
  void pause();
  void resume();
  void stop();
  bool running() const;

 private:
  Ref<TimerRun> run_;
};

/// Calls the action after `delay` seconds, at most once a frame, counting from the next frame on. The timer
/// ends with its owner; without one, when it is stopped.
TimerHandle timer(Object* owner, float delay, Action<> action, TimerOptions options = {});

}  // namespace engine
