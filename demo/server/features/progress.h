#pragma once
#include "demo/server/feature.h"

namespace demo {

/// Adds to the account's experience and raises its level. Energy is full again after a new level.
void earnExp(Call& call, int64_t amount);

/// Whether a stage of the story was won with at least a star; 0 asks for none.
bool passedStage(Account& account, int64_t stage);

}  // namespace demo
