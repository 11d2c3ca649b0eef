#pragma once
#include "demo/server/feature.h"

namespace demo {

/// Adds to the account's experience and raises its level. Energy is full again after a new level.
void earnExp(Call& call, int64_t amount);

/// Whether a stage of the story was won with at least a star; 0 asks for none.
bool passedStage(Account& account, int64_t stage);

/// Remembers a won battle for all conditions that count them: a "stage", a "dungeon" or a "hidden" stage, by
/// its table row.
void countWin(Call& call, std::string_view kind, const json::object& row);

}  // namespace demo
