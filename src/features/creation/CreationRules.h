#pragma once
#include "config/Heroes.h"
#include "core/GameEnums.h"
#include "net/records/Heroes.h"

namespace Kiv::Game {

/// The steps in which a hero is made. Panels ask for one; the controller decides.
namespace CreateStep {
inline constexpr int Leave = -1, Job = 0, Face = 1, Hair = 2, Eyes = 3, Name = 4;
}

/// Names are typed in the letters A to Z, digits and spaces. 0 for all else.
char32_t NameCharacter(char32_t typed);

/// Whether a game condition holds for the first row of a job or a category. False without a row.
bool IsJobOpen(HeroJob job);
bool IsCategoryOpen(HeroJobCategory category);
Ref<ConfigJobUnlock> FindJobUnlock(HeroJobCategory category);

void WearShape(DAOHero& hero, const ConfigCreateHeroRandomShape& shape);

}  // namespace Kiv::Game
