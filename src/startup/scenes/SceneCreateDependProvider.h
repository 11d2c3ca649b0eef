#pragma once
#include "framework/scenes/MVCSceneDependProvider.h"

namespace Kiv::Scenes {

/// Adds the player's heroes, and a new one of each gender and weapon, to what the creation scene needs.
class SceneCreateDependProvider : public MVCSceneDependProvider {
 public:
  using MVCSceneDependProvider::MVCSceneDependProvider;
  Task<> GetDependencies() override;
  void AddAllHeroAsset();
  void AddCreatAsset();
};

}  // namespace Kiv::Scenes
