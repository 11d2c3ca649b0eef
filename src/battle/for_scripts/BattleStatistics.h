#pragma once
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Battle3 {

/// Holds nothing, and no scene has it: a place for scripts that count what happens in battles.
class BattleStatistics : public MVCModel {};

}  // namespace Kiv::Battle3
