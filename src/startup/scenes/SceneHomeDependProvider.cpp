#include "startup/scenes/SceneHomeDependProvider.h"

#include "assets/Addresses.h"
#include "assets/HeroAssetAddress.h"
#include "core/AccountModel.h"
#include "core/GameContext.h"

namespace Kiv::Scenes {

Task<> SceneHomeDependProvider::GetDependencies() {
  co_await MVCSceneDependProvider::GetDependencies();
  auto account = GameContext::Instance()->Account();
  if (!account || !account->GameAccount) co_return;
  for (const auto& building : account->GameAccount->builds)
    Addresses::AddBuildingAddress(building, dependencies);
  for (const auto& hero : account->GameAccount->heros)
    HeroAssetAddress::GetPreloadAddress(hero, dependencies, true);
}

}  // namespace Kiv::Scenes
