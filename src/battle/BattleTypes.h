#pragma once
#include "core/GameEnums.h"
#include "framework/Prelude.h"

namespace Kiv::Game::Enum {

/// The teams that a player saves.
enum class DeployType : int {
  NONE = 0,
  PVE_POS = 1,
  PVP_POS_TYPE_ATTACK = 2,
  PVP_POS_TYPE_GUARD = 3,
  PVE_CLIMB_TOWER = 4,
  CLAN_HUNTING = 5,
  DUNGEON = 99,
};

/// Hidden stages, tower floors and clan hunts are none of these.
struct BattleTypeExtension {
  static bool IsPVE(BattleType type) { return type == BattleType::PVE || type == BattleType::PVE_RETRY; }
  static bool IsPVP(BattleType type) {
    return type == BattleType::PVP || type == BattleType::PVP_REVENGE || type == BattleType::PVP_SPAR;
  }
  static bool IsDungeon(BattleType type) {
    return type == BattleType::DUNGEON || type == BattleType::DUNGEON_RETRY;
  }
};

}  // namespace Kiv::Game::Enum

namespace Kiv::Battle3 {

struct BattleConstants {
  static constexpr int PVE_CAMP_PLAYER = 1, PVE_CAMP_MONSTER = 2;
  static constexpr int MIN_ACTOR_SLOT = 1, MAX_ACTOR_SLOT = 6;
};

}  // namespace Kiv::Battle3
