#pragma once
#include "demo/server/feature.h"

namespace demo {

/// Saves the team for stages. Who has not arranged another one for the arena fights there with the same.
void keepStageTeam(Call& call, const json::array& team);

}  // namespace demo
