/*
 * Collects the assets of the creation scene: what the base class gathers, the heroes of
 * AddAllHeroAsset, and those of twelve made-up heroes, one for each pair of two genders and six
 * job categories.
 */
#include "startup/scenes/SceneCreateDependProvider.h"

#include "assets/HeroAssetAddress.h"
#include "config/GameConfigMgr.h"

namespace Kiv::Scenes {
namespace {

/// A hero as the player is first offered him: the first of every look, and the equipment of his job.
Ref<DAOHero> newcomer(CharacterGender gender, HeroJobCategory category) {
  // Both genders start from the same default look, and gender is set only after that call so that
  // the requested one counts.
  auto hero = Game::View::HeroShape::FemaleDefault(make<DAOHero>());
  hero->gender = gender;
  hero->jobCategory = category;
  auto job = GameConfigMgr::Instance()->FindHeroJobInit(category);
  // Runs over the slots below NONE. Without a row for the job the loop does not start, and the
  // hero is returned without equipment.
  for (int slot = 0; job && slot < int(EquipSlotEnum::NONE); ++slot) {
    auto piece = make<DAOEquipment>();
    piece->configId = job->GetConfigEquipmentId(EquipSlotEnum(slot));
    hero->equipments.add(piece);
  }
  return hero;
}

}  // namespace

Task<> SceneCreateDependProvider::GetDependencies() {
  co_await MVCSceneDependProvider::GetDependencies();
  AddAllHeroAsset();
  AddCreatAsset();
  co_await nextFrame();
}

void SceneCreateDependProvider::AddCreatAsset() {
  using enum HeroJobCategory;
  for (CharacterGender gender : {CharacterGender::FEMALE, CharacterGender::MALE})
    for (auto category : {JOB_ASSASIN, JOB_KNIGHT, JOB_RANGER, JOB_PRIEST, JOB_WITCH, JOB_SAMURAI})
      HeroAssetAddress::GetPreloadAddress(newcomer(gender, category), dependencies, true);
}

}  // namespace Kiv::Scenes
