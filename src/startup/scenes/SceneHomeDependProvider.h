#pragma once
#include "startup/scenes/HeroesDependProvider.h"

namespace Kiv::Scenes {

/// Adds the player's buildings and heroes to what the home scene needs.
class SceneHomeDependProvider : public HeroesDependProvider {
 public:
  using HeroesDependProvider::HeroesDependProvider;
  Task<> GetDependencies() override;

  // For scripts
  std::string GetLayoutName() const { return "home"; }
  std::string GetLayout() const { return "layout/" + GetLayoutName(); }
};

}  // namespace Kiv::Scenes
