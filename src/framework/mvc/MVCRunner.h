#pragma once
#include "engine/core.h"
#include "engine/loop.h"

namespace LumoSDK::Mvc {

/// Runs tasks and delayed calls whatever becomes of scenes. A call ends with the owner of its action.
class MVCRunner : public engine::Object {
 public:
  engine::TaskHandle StartTask(engine::Task<> task) { return start(std::move(task), engine::Keep{this}); }

  engine::TaskHandle Next(engine::Action<> call);
  /// After scaled time.
  engine::TaskHandle Delay(engine::Action<> call, float seconds);

  // For scripts
  void StopTask(engine::TaskHandle task) { task.stop(); }
  /// At once when `count` is not above 0.
  engine::TaskHandle DelayFrameEnd(engine::Action<> call, int count = 1);
};

}  // namespace LumoSDK::Mvc
