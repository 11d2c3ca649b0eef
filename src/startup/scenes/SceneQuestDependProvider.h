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

/// Teams are arranged in the arena too.
class SceneArenaDependProvider : public SceneQuestDependProvider {
 public:
  using SceneQuestDependProvider::SceneQuestDependProvider;
};

}  // namespace Kiv::Scenes
