/*
 * Sorts battle types, sides and kinds of actor into the groups that battle code asks about, by
 * static checks on the value alone, and keeps the numbers of camps and slots.
 */
#pragma once
#include "core/DeployType.h"
#include "core/GameEnums.h"
#include "framework/Prelude.h"
#include "net/records/Teams.h"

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

/// Sides as somebody sees them. NONE is nobody's friend and nobody's enemy.
struct FightTargetTypeExtensions {
  using Side = FightTargetType;

  // For scripts
  static Side GetOpponent(Side self) {
    // NONE has no opposite and stays NONE; FRIEND and ENEMY change places.
    if (self == Side::NONE) return Side::NONE;
    return self == Side::FRIEND ? Side::ENEMY : Side::FRIEND;
  }
  // Not the reverse of IsFriend: with NONE on either side, both answer false.
  static bool IsEnemy(Side self, Side camp) {
    return self != Side::NONE && camp != Side::NONE && self != camp;
  }
  static bool IsFriend(Side self, Side camp) { return self != Side::NONE && self == camp; }
  static bool IsFriendCamp(Side self) { return self == Side::FRIEND; }
  static bool IsEnemyCamp(Side self) { return self == Side::ENEMY; }
};

}  // namespace Kiv::Game::Enum

namespace Kiv::Battle3 {

struct ActorTypeExtention {
  static bool IsMonster(ActorType type) { return type == ActorType::Monster || type == ActorType::Boss; }
};

struct BattleConstants {
  static constexpr int PVE_CAMP_PLAYER = 1, PVE_CAMP_MONSTER = 2;
  // Slots count from 1 while lists of places count from 0, so slot 6 is found at index 5.
  static constexpr int MIN_ACTOR_SLOT = 1, MAX_ACTOR_SLOT = 6;
};

}  // namespace Kiv::Battle3
