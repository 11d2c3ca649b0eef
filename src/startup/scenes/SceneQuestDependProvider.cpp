#include "startup/scenes/SceneQuestDependProvider.h"

#include "assets/HeroAssetAddress.h"
#include "core/AccountModel.h"
#include "core/GameContext.h"

namespace Kiv::Scenes {

List<std::string> SceneQuestDependProvider::GetDependAssets() const {
  List<std::string> addresses(SceneAttr.Depend);
  addresses.addAll({"effect/Effect/ui_team_001", "effect/Effect/ui_team_002", "effect/Effect/ui_team_003"});
  return addresses;
}

Task<> SceneQuestDependProvider::GetDependencies() {
  co_await MVCSceneDependProvider::GetDependencies();
  for (const std::string& address : GetDependAssets())
    if (catalogue().has(address)) dependencies.add(address);
  auto account = GameContext::Instance()->Account();
  if (!account || !account->GameAccount) co_return;
  for (const auto& hero : account->GameAccount->heros)
    HeroAssetAddress::GetPreloadAddress(hero, dependencies, true);
}

}  // namespace Kiv::Scenes
