#pragma once
#include "framework/messages/NotifyArg.h"

namespace LumoSDK::Mvc {
class MVCContext;
}

namespace LumoSDK::Notification {

/// Asks for another scene. `Params` holds what the new scene is to show.
class SceneNotifyArg : public NotifyArg {
 public:
  const engine::ClassInfo* Scene = nullptr;
  const engine::ClassInfo* fromScene = nullptr;
  engine::List<std::string> Bundles;  ///< further addresses that the scene needs
  std::string SceneName;              ///< when it is set, tracking calls the new scene so
  // For senders and scripts
  const engine::ClassInfo* Transition = nullptr;
  std::string SceneConfig, SceneConfigBundle;
};

/// Switches to a scene, queued or at once. `data` may be a SceneNotifyArg made by the caller, or the flag
/// alone.
void ChangeScene(const Mvc::MVCContext& mvc, const engine::ClassInfo& scene, engine::Value data,
                 engine::List<std::string> depends, bool immediate);

}  // namespace LumoSDK::Notification
