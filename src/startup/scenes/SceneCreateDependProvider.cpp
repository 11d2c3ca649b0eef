#include "startup/scenes/SceneCreateDependProvider.h"

#include "assets/HeroAssetAddress.h"
#include "core/GameContext.h"
#include "features/heroes/HeroModel.h"

namespace Kiv::Scenes {

Task<> SceneCreateDependProvider::GetDependencies() {
  co_await MVCSceneDependProvider::GetDependencies();
  auto account = GameContext::Instance()->Account();
  if (!account || !account->GameAccount) co_return;
  AddAllHeroAsset();
  AddCreatAsset();
  co_await nextFrame();
}

void SceneCreateDependProvider::AddAllHeroAsset() {
  for (const auto& hero : GameContext::Instance()->Account()->GameAccount->heros)
    HeroAssetAddress::GetPreloadAddress(hero, dependencies, true);
}

void SceneCreateDependProvider::AddCreatAsset() {
  using enum HeroJobCategory;
  auto account = GameContext::Instance()->Account();
  auto probe = make<DAOHero>();
  probe->accountId = account->GameAccount->accountId;
  probe->level = probe->face = probe->skin = probe->eye = probe->eyeColor = probe->hair = probe->hairColor =
      1;
  for (CharacterGender gender : {CharacterGender::FEMALE, CharacterGender::MALE})
    for (auto category : {JOB_ASSASIN, JOB_KNIGHT, JOB_RANGER, JOB_PRIEST, JOB_WITCH, JOB_SAMURAI}) {
      probe->gender = gender;
      account->mvc->Find<HeroModel>()->UpdateHeroJob(*probe, category);
      HeroAssetAddress::GetPreloadAddress(probe, dependencies, true);
    }
}

}  // namespace Kiv::Scenes
