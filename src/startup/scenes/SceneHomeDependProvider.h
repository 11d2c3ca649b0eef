#pragma once
#include "framework/scenes/MVCSceneDependProvider.h"

namespace Kiv::Scenes {

/// Adds the player's buildings and heroes to what the home scene needs.
class SceneHomeDependProvider : public MVCSceneDependProvider {
 public:
  using MVCSceneDependProvider::MVCSceneDependProvider;
  Task<> GetDependencies() override;
};

}  // namespace Kiv::Scenes
