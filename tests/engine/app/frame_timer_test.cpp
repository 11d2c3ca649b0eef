/*
 * Checks that FrameTimer reports an ordinary gap of 0.25 s as it is, cuts one of eight hours to a
 * third of a second and carries nothing over into the next frame.
 */
#include "engine/app/frame_timer.h"
#include "engine/loop/test_clock.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(FrameTimerTest, ANightsSleepIsOneLongFrame) {
  TestClock time;
  FrameTimer timer(30, Pace::Steady);
  time.sleep(0.25);
  EXPECT_DOUBLE_EQ(timer.next(), 0.25);
  time.sleep(8 * 3600);
  EXPECT_DOUBLE_EQ(timer.next(), 1.0 / 3);
  time.sleep(0.25);
  EXPECT_NEAR(timer.next(), 0.25, 1e-9);
}

}  // namespace
}  // namespace engine
