#pragma once
#include "engine/loop.h"

namespace LumoSDK::Utils {

/// A timer that its maker can pause, resume and stop. What is left of a frame after a call counts for the
/// next one. It ends with the owner of its action.
class LumoTimer : public engine::Object {
 public:
  class TimerManager;

  engine::Action<> OnTime;
  float Interval = 0;  ///< seconds
  int RepeatCount = 0, CurrentCount = 0;
  bool UseScaledTime = false;
  bool IsPaused = false, IsStoped = false, IsFinished = false;

  static engine::Ref<LumoTimer> SetTimeout(
      float interval, engine::Action<> onTime, bool useScaleTime = false) {
    return SetInterval(interval, std::move(onTime), 1, useScaleTime);
  }
  /// A negative `repeatCount` goes on without end, 0 never calls.
  static engine::Ref<LumoTimer> SetInterval(
      float interval, engine::Action<> onTime, int repeatCount = -1, bool useScaleTime = false);
  static void StopAll();
  static void PauseAll();
  static void UnPauseAll();

  void Pause() { IsPaused = true; }
  void UnPause() { IsPaused = false; }
  void Stop() { IsStoped = true; }

  /// Calls at most once, however long the step.
  void Tick(float deltaTime);

 private:
  double currentTime_ = 0;  // since the last call
};

}  // namespace LumoSDK::Utils
