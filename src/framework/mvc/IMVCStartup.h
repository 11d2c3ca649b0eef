#pragma once
#include "framework/mvc/MVCContext.h"

namespace LumoSDK::Mvc {

/// Work that a component has to do before its scene is shown.
class IMVCStartup {
 public:
  virtual ~IMVCStartup() = default;
  /// Higher ones come first, equal ones in the order in which they were added. Each waits for the last.
  virtual int priority() const { return 0; }
  virtual engine::Task<> Startup() = 0;
};

/// A scene that runs such work.
class IMVCStartupScene {
 public:
  virtual ~IMVCStartupScene() = default;
  virtual void AddStartup(engine::Ref<IMVCStartup> job) = 0;
};

/// For the registration hook of a component: lets the scene that is being prepared wait for the job. Does
/// nothing outside of scenes.
inline void AddStartup(const MVCContext& mvc, engine::Ref<IMVCStartup> job) {
  if (auto scene = mvc.scene().to<IMVCStartupScene>()) scene->AddStartup(std::move(job));
}

}  // namespace LumoSDK::Mvc
