#pragma once
#include <cstdint>

namespace engine {

/// Frame time and running time, in seconds. Scaled time obeys `setTimeScale`, real time does not.
struct Clock {
  float delta = 0;
  float realDelta = 0;
  double time = 0;
  double realTime = 0;
  int64_t frame = 0;
  float timeScale = 1;
};

const Clock& clock();
/// Acts on everything that runs by scaled time, from the next frame on. 0 stops it.
void setTimeScale(float scale);

/// Milliseconds since 1970.
int64_t utcNow();
/// Seconds that also pass while the device sleeps, from some start.
double steadyNow();

/// Where the two come from; tests put their own in place. None restores the device's.
struct TimeSource {
  int64_t (*utc)();
  double (*steady)();
};
void setTimeSource(const TimeSource* source);

}  // namespace engine
