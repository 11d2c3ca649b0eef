#pragma once
#include "startup/scenes/HeroesDependProvider.h"

namespace Kiv::Scenes {

/// Adds the player's heroes, and a new one of each gender and weapon, to what the creation scene needs.
class SceneCreateDependProvider : public HeroesDependProvider {
 public:
  using HeroesDependProvider::HeroesDependProvider;
  Task<> GetDependencies() override;
  void AddCreatAsset();
};

}  // namespace Kiv::Scenes
