#pragma once
#include "config/Heroes.h"
#include "framework/Prelude.h"

namespace Kiv::Game::Enum {

/// Jobs and their categories, as the table of occupations pairs them.
struct HeroJobExtention {
  /// NONE for a job that stands nowhere.
  static HeroJobCategory ToCategory(HeroJob job);
  /// In display order; heroes begin with the first.
  static List<Ref<ConfigOccupationTreeJob>> GetJobs(HeroJobCategory category);
};

}  // namespace Kiv::Game::Enum
