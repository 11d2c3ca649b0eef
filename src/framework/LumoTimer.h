#pragma once
#include "engine/loop.h"

namespace LumoSDK::Utils {

/// A timer that its maker can pause, resume and stop. What is left of a frame after a call counts for the
/// next one. It ends with the owner of its action.
class LumoTimer : public engine::Object {
 public:
  static engine::Ref<LumoTimer> SetTimeout(
      float seconds, engine::Action<> onTime, bool useScaledTime = false) {
    return SetInterval(seconds, std::move(onTime), 1, useScaledTime);
  }
  /// A negative `repeatCount` goes on without end, 0 never calls.
  static engine::Ref<LumoTimer> SetInterval(
      float seconds, engine::Action<> onTime, int repeatCount = -1, bool useScaledTime = false);
  static void StopAll();
  static void PauseAll();
  static void UnPauseAll();

  void Pause();
  void UnPause();
  void Stop();

  int CurrentCount() const { return currentCount_; }
  bool IsPaused() const { return isPaused_; }
  bool IsStoped() const { return isStoped_; }
  bool IsFinished() const { return isFinished_; }

 private:
  void tick();

  engine::Action<> onTime_;
  engine::TimerHandle timer_;
  int repeatCount_ = -1;
  int currentCount_ = 0;
  bool isPaused_ = false;
  bool isStoped_ = false;
  bool isFinished_ = false;
};

}  // namespace LumoSDK::Utils
