#pragma once
#include "demo/server/feature.h"

namespace demo {

/// Gives what a drop row brings. The answer lists it as the results of battles do.
json::array loot(Call& call, int64_t drop);

/// What a won battle teaches.
struct Lesson {
  int64_t account = 10, hero = 40;

  /// By the "resultId" of a stage, a dungeon or a floor.
  static Lesson of(const json::object& row);
};

}  // namespace demo
