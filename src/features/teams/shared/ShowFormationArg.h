#pragma once
#include "core/DeployType.h"
#include "framework/Prelude.h"

namespace Kiv::Controllers {

/// Of SHOW_FORMATION: whom the team is to fight.
struct ShowFormationArg : Object {
  Game::Enum::DeployType deployType{};
  /// The row of the stage, dungeon or clan hunt; of a hidden stage the island; else 0.
  int ConfigId = 0;
  int IsHiddenStage = 0;  ///< 1 for hidden stages and private clan hunts
  int Level = -1;         ///< of a hidden stage: its difficulty; without one the island's first is meant
};

}  // namespace Kiv::Controllers
