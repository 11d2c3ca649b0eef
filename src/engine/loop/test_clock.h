#pragma once
#include "engine/loop/frame.h"

namespace engine {

/// Time that a test moves. While it lives, `utcNow` and `steadyNow` follow it.
class TestClock {
 public:
  static constexpr int64_t usualStart = 1'700'000'000'000;

  explicit TestClock(int64_t utc = usualStart);
  ~TestClock();
  TestClock(const TestClock&) = delete;

  /// One frame that took this long.
  void frame(float seconds = 1.0f / 30);
  void frames(int count, float seconds = 1.0f / 30);
  /// Frames of a thirtieth of a second until that much time has passed.
  void advance(double seconds);
  /// Time passes without a frame, as while the device sleeps.
  void sleep(double seconds);
};

}  // namespace engine
