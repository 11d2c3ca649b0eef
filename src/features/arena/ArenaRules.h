#pragma once
#include "framework/Prelude.h"

namespace Kiv::Game {

/// How the arena's screens read and write its numbers.
struct ArenaRules {
  /// The highest tier whose least score is reached; 1 when none is.
  static int Tier(int points);
  /// 1st, 2nd, 3rd, 4, 5...
  static std::string RankText(int rank);
  /// Seconds until the next multiple of `length` after `start`; 0 when seasons have no length.
  static int SeasonLeft(int64_t now, int64_t start, int length);
  /// 01:05:03
  static std::string RestText(int64_t seconds);
  /// How long ago something was, in its greatest unit.
  static std::string AgoText(int64_t milliseconds);
  /// What follows the word for points after a battle: a loss is red, a bonus green.
  static std::string PointsText(int point, int bonus);
};

}  // namespace Kiv::Game
