/*
 * Swaps the engine's time source for two file-wide numbers, a start in milliseconds and the
 * seconds passed since; two clocks alive at once would share them. A frame moves the time first
 * and then runs the loop.
 */
#include "engine/loop/test_clock.h"
#include <algorithm>
#include <cmath>

namespace engine {
namespace {

double startUtc = 0;
double passed = 0;

constexpr TimeSource source{
    .utc = [] { return int64_t(std::llround(startUtc + passed * 1000)); },
    .steady = [] { return passed; },
};

}  // namespace

TestClock::TestClock(int64_t utc) {
  startUtc = double(utc);
  passed = 0;
  resetLoop();
  setTimeSource(&source);
}

TestClock::~TestClock() {
  resetLoop();
  setTimeSource(nullptr);
}

void TestClock::frame(float seconds) {
  passed += seconds;
  runFrame(seconds);
}

void TestClock::frames(int count, float seconds) {
  for (int i = 0; i < count; ++i) frame(seconds);
}

void TestClock::advance(double seconds) {
  constexpr double step = 1.0 / 30;
  // The bound swallows rounding leftovers: 0.05 gives a frame of 1/30 and one of 1/60, then stops.
  while (seconds > 1e-6) {
    frame(float(std::min(step, seconds)));
    seconds -= step;
  }
}

void TestClock::sleep(double seconds) { passed += seconds; }

}  // namespace engine
