#pragma once

namespace Kiv::Game::Enum {

/// The battles that a player sets up a team for.
enum class DeployType : int {
  NONE = 0,
  PVE_POS = 1,
  PVP_POS_TYPE_ATTACK = 2,
  PVP_POS_TYPE_GUARD = 3,
  PVE_CLIMB_TOWER = 4,
  CLAN_HUNTING = 5,
  DUNGEON = 99,
};

}  // namespace Kiv::Game::Enum
