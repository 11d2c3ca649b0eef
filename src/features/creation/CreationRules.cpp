/*
 * Decides which characters a name may hold and whether jobs and categories are open, and copies a
 * preset look onto a hero. Conditions are asked of TaskService anew and not stored, so one that
 * has just been met counts at the next call.
 */
#include "features/creation/CreationRules.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/TaskService.h"

namespace Kiv::Game {

char32_t NameCharacter(char32_t typed) {
  // The test below 128 comes first because isalnum is undefined for large values.
  return typed == ' ' || (typed < 128 && isalnum(int(typed))) ? typed : 0;
}

bool IsJobOpen(HeroJob job) {
  auto row = GameConfigMgr::Instance()->FindHeroJobInit(job);
  return row && TaskService::Instance()->IsConditonMeet(row->unlock);
}

bool IsCategoryOpen(HeroJobCategory category) {
  auto row = FindJobUnlock(category);
  return row && TaskService::Instance()->IsConditonMeet(row->unlock);
}

Ref<ConfigJobUnlock> FindJobUnlock(HeroJobCategory category) {
  return tables().JobUnlock.find([&](const Ref<ConfigJobUnlock>& row) { return row->category == category; });
}

void WearShape(DAOHero& hero, const ConfigCreateHeroRandomShape& shape) {
  hero.face = shape.Face;
  hero.skin = shape.FaceColour;
  hero.eye = shape.Eyes;
  hero.eyeColor = shape.EyesColour;
  hero.hair = shape.Hair;
  hero.hairColor = shape.HairColour;
}

}  // namespace Kiv::Game
