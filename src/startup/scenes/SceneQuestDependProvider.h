#pragma once
#include "startup/scenes/HeroesDependProvider.h"

namespace Kiv::Scenes {

/// Adds what arranging a team needs to the chapter map: the player's heroes, and the marks of their places.
class SceneQuestDependProvider : public HeroesDependProvider {
 public:
  using HeroesDependProvider::HeroesDependProvider;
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
