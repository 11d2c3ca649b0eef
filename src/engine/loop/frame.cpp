/*
 * Drives the program frame by frame: events and results come first, then the clocks move, then
 * fixed steps, components, tasks, timers and the later stages run. Modules join by binding to the
 * signals that `stage` hands out. Clocks, signals and the time not yet covered by fixed steps
 * share one static state.
 */
#include "engine/loop/frame.h"
#include <array>
#include <chrono>
#include <ctime>
#include "engine/loop/loop_parts.h"

namespace engine {
namespace {

constexpr int mostFixedSteps = 25;

struct FrameState {
  Clock clock;
  double unstepped = 0;  // scaled time that no fixed step has covered yet
  const TimeSource* source = nullptr;
  std::array<Signal<>, size_t(Stage::Count)> stages;
};

FrameState& state() {
  static FrameState state;
  return state;
}

void moveClocks(double realSeconds) {
  Clock& clock = state().clock;
  clock.realDelta = float(realSeconds);
  clock.delta = float(realSeconds * clock.timeScale);
  clock.realTime += realSeconds;
  clock.time += realSeconds * clock.timeScale;
  state().unstepped += realSeconds * clock.timeScale;
}

void runFixedSteps() {
  constexpr double tolerance = 1e-9;  // so that 0.1 s are five steps, whatever the rounding
  // 0.05 s give two steps and leave 0.01 s for the next frame.
  int steps = int((state().unstepped + tolerance) / fixedStep);
  // After a long frame the excess is dropped: 1 s would be 50 steps, 25 run, and the other 0.5 s
  // never reach the fixed steps, though `clock.time` has moved by the whole second.
  if (steps > mostFixedSteps) {
    steps = mostFixedSteps;
    state().unstepped = steps * double(fixedStep);
  }
  if (steps == 0) stage(Stage::Drain)();
  for (int i = 0; i < steps; ++i) {
    state().unstepped -= fixedStep;
    stage(Stage::Drain)();
    stage(Stage::FixedStep)();
  }
}

}  // namespace

const Clock& clock() { return state().clock; }

// A negative or NaN scale becomes 0.
void setTimeScale(float scale) { state().clock.timeScale = scale > 0 ? scale : 0; }

int64_t utcNow() {
  if (state().source) return state().source->utc();
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

double steadyNow() {
  if (state().source) return state().source->steady();
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

// Only the pointer is kept, so the source must outlive its use.
void setTimeSource(const TimeSource* source) { state().source = source; }

Signal<>& stage(Stage stage) { return state().stages[size_t(stage)]; }

void runFrame(double realSeconds) {
  ++state().clock.frame;  // first, so that what events start waits for the next frame, as everything does
  stage(Stage::Events)();
  loop::deliverResults();
  stage(Stage::Results)();
  moveClocks(realSeconds);
  runFixedSteps();
  stage(Stage::Frame)();
  loop::stepTasks();
  stage(Stage::Tasks)();
  loop::stepTimers();
  // Goes by the order of the enum: a stage added between Timers and FrameEnd runs without a change
  // here.
  for (Stage next = Stage::Timers; next < Stage::FrameEnd; next = Stage(int(next) + 1)) stage(next)();
  stage(Stage::FrameEnd)();
  loop::endFrameTasks();
  stage(Stage::Destroy)();
}

// Stage bindings and the time source stay.
void resetLoop() {
  loop::endAllTasks();
  loop::endAllTimers();
  loop::endAllWork();
  state().clock = {};
  state().unstepped = 0;
}

}  // namespace engine
