/*
 * Gathers the base class's assets, then those of the account's buildings, if there is an account,
 * and of the heroes.
 */
#include "startup/scenes/SceneHomeDependProvider.h"

#include "assets/Addresses.h"

namespace Kiv::Scenes {

Task<> SceneHomeDependProvider::GetDependencies() {
  co_await MVCSceneDependProvider::GetDependencies();
  if (auto player = account())
    for (const auto& building : player->builds) Addresses::AddBuildingAddress(building, dependencies);
  AddAllHeroAsset();
}

}  // namespace Kiv::Scenes
