#pragma once
#include "demo/server/feature.h"

namespace demo {

/// In energy: for a floor of the tower, and for a hunt. Their rows name no price.
constexpr int64_t usualPrice = 5;

/// Gives what a drop row brings. The answer lists it as the results of battles do.
json::array loot(Call& call, int64_t drop);

/// What a won battle teaches.
struct Lesson {
  int64_t account = 10, hero = 40, practice = 15;

  /// By the "resultId" of a stage, a dungeon or a floor.
  static Lesson of(const json::object& row);

  /// A hero or an NPC hero gets his part. The answer is what a result says of it.
  json::object teach(Call& call, json::object& fighter) const;
};

}  // namespace demo
