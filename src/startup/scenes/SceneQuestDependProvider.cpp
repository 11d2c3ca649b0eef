/*
 * Adds three fixed team effects and the heroes' assets to what the base class gathers;
 * GetDependAssets gives the fixed part alone, without loading anything.
 */
#include "startup/scenes/SceneQuestDependProvider.h"

namespace Kiv::Scenes {

List<std::string> SceneQuestDependProvider::GetDependAssets() const {
  List<std::string> addresses = DependAssets();
  addresses.addAll({"effect/Effect/ui_team_001", "effect/Effect/ui_team_002", "effect/Effect/ui_team_003"});
  return addresses;
}

Task<> SceneQuestDependProvider::GetDependencies() {
  co_await MVCSceneDependProvider::GetDependencies();
  addKnown(GetDependAssets());
  AddAllHeroAsset();
}

}  // namespace Kiv::Scenes
