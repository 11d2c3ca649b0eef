#pragma once
#include "engine/app/run.h"
#include "engine/loop/clock.h"

namespace engine {

/// Keeps the frames of a run apart: no more than the project file allows, and a pause counts as nothing.
class FrameTimer {
 public:
  /// The device may sleep, or the process be stopped, without a word to the game. What counts frames would
  /// have hours to make up for. And what is shown for a short time only, as a number over a fighter, must not
  /// be over before a slow device has drawn it.
  static constexpr double longest = 1.0 / 3;

  FrameTimer(int rate, Pace pace) : length_(1.0 / rate), pace_(pace) {}

  /// Waits until the next frame is due and answers how long the last one took, in seconds.
  double next();
  void skip() { last_ = steadyNow(); }

 private:
  double hurry();

  double length_;
  Pace pace_;
  double last_ = steadyNow();
};

}  // namespace engine
