#pragma once
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Battle3 {

/// Lives as long as the battle and does nothing of its own: the place for a script that shows the
/// BattleStarDetailPanel.
class BattleStarController : public MVCController {};

}  // namespace Kiv::Battle3
