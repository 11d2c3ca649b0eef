#pragma once
#include "engine/loop.h"
#include "framework/Singlton.h"

namespace LumoSDK::Core {

/// Timers that are named by what they call. They run by scaled time, at most once a frame, and end with the
/// callback's owner.
class TimerManager : public Utils::Singlton<TimerManager> {
 public:
  /// `repeat` counts the calls; negative is endless, 0 never calls.
  void AddTimer(int milliseconds, engine::Action<> callback, int repeat);
  void AddTimer(float seconds, engine::Action<> callback, int repeat);
  void SetTimeout(engine::Action<> callback, float seconds) { AddTimer(seconds, std::move(callback), 1); }
  /// Ends the first timer of this callback, also from within the callback.
  void RemoveTimer(const engine::Action<>& callback);
  void ClearAll();

 private:
  struct TimerTick {
    engine::Action<> handler;
    engine::TimerHandle timer;
  };
  std::vector<TimerTick> ticks_;
};

}  // namespace LumoSDK::Core
