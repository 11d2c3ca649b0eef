#pragma once
#include "framework/scenes/MVCSceneDependProvider.h"

namespace Kiv::Scenes {

/// Adds what arranging a team needs to the chapter map: the player's heroes, and the marks of their places.
class SceneQuestDependProvider : public MVCSceneDependProvider {
 public:
  using MVCSceneDependProvider::MVCSceneDependProvider;
  Task<> GetDependencies() override;
  /// All but the heroes.
  List<std::string> GetDependAssets() const;
};

}  // namespace Kiv::Scenes
