#pragma once
#include "engine/core/signal.h"
#include "engine/loop/clock.h"

namespace engine {

/// The parts of a frame in their order. Modules bind their passes to a stage; each is guarded.
enum class Stage {
  Events,     // window and pointer events
  Results,    // of sockets, then of jobs as they were begun; then the clocks move
  Drain,      // before each fixed step, and once in a frame without one
  FixedStep,  // 0.02 s of scaled time, at most 25 a frame
  Frame,      // components
  Tasks,
  Timers,
  Tweens,
  Timelines,
  Animators,
  Particles,
  Late,  // what follows moved things
  Layout,
  Draw,
  FrameEnd,  // then the tasks that wait for the end of the frame
  Destroy,
  Count,
};

constexpr float fixedStep = 0.02f;

Signal<>& stage(Stage stage);

/// Runs one frame that began `realSeconds` after the last one.
void runFrame(double realSeconds);

/// Ends all tasks and timers, forgets queued results and sets the clocks to zero. For tests and for quitting.
void resetLoop();

}  // namespace engine
