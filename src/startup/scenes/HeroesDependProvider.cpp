/*
 * Adds the preload addresses of all the player's heroes to the dependencies, and adds nothing as
 * long as there is no account.
 */
#include "startup/scenes/HeroesDependProvider.h"

#include "assets/HeroAssetAddress.h"
#include "core/AccountModel.h"
#include "core/GameContext.h"

namespace Kiv::Scenes {

void HeroesDependProvider::AddAllHeroAsset() {
  if (auto player = account())
    for (const auto& hero : player->heros) HeroAssetAddress::GetPreloadAddress(hero, dependencies, true);
}

Ref<DAOGameAccount> HeroesDependProvider::account() {
  auto model = GameContext::Instance()->Account();
  return model ? model->GameAccount : nullptr;
}

}  // namespace Kiv::Scenes
