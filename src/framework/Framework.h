#pragma once
#include "framework/MVCContext.h"
#include "framework/Singlton.h"

namespace LumoSDK::Core {

/// The root of the program: starts the messages, the application context and the timers once.
class Framework : public Utils::Singlton<Framework> {
 public:
  engine::Ref<Mvc::MVCContext> mvc;  ///< the one application context

  /// `complete` runs in the next frame. A second call does nothing.
  void Startup(engine::Action<> complete = {});
  bool IsStarted() const { return bool(mvc); }

  /// Stops and resumes scaled time.
  void Pause() { engine::setTimeScale(0); }
  void Resume() { engine::setTimeScale(1); }
};

}  // namespace LumoSDK::Core
