#pragma once
#include "config/Missions.h"

namespace Kiv::UI {

/// The tab that a message asks its panel for, with the row behind it: as a list names them, [tab, row], or a
/// jump point, which counts only where `isThere` knows such a tab.
inline Value TabOf(
    const Value& params, const std::function<bool(int tab, int row)>& isThere, const Value& otherwise = {}) {
  auto jump = params.to<Ref<ConfigJumpPoint>>();
  if (jump && isThere(jump->level1, jump->level2)) return List<int>{jump->level1, jump->level2};
  return params.to<List<int>>() ? params : otherwise;
}

}  // namespace Kiv::UI
