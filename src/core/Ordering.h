#pragma once
#include <initializer_list>

namespace Kiv::Game {

/// For comparisons by several keys: the first difference that is not 0 decides.
constexpr int FirstDifference(std::initializer_list<int> differences) {
  for (int difference : differences)
    if (difference != 0) return difference;
  return 0;
}

}  // namespace Kiv::Game
