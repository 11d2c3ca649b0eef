#include "engine/app/frame_timer.h"
#include <algorithm>
#include <thread>
#include "engine/net/http.h"

namespace engine {

double FrameTimer::next() {
  if (pace_ == Pace::Hurried) return hurry();
  double now = steadyNow();
  if (double early = last_ + length_ - now; early > 0) {
    std::this_thread::sleep_for(std::chrono::duration<double>(early));
    now = steadyNow();
  }
  return std::min(now - std::exchange(last_, now), longest);
}

/// While a server is awaited, the game's time is the real one.
double FrameTimer::hurry() {
  double before = std::exchange(last_, steadyNow());
  if (!requestsAreUnderWay()) return length_;
  std::this_thread::sleep_for(std::chrono::milliseconds(1));
  return std::min(last_ - before, length_);
}

}  // namespace engine
