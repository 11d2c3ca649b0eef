#pragma once
#include "core/DeployType.h"
#include "core/GameEnums.h"
#include "framework/Prelude.h"

namespace Kiv::Game::Enum {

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
