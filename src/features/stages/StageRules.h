#pragma once
#include "config/Stages.h"
#include "core/AccountModel.h"

// What keeps a player out of a stage. Each rule answers the text that tells him, or its key; none lets him
// in.

namespace Kiv::Game {

/// The lock, then the day's attempts, then energy.
const char* StageRefusal(const DAOGameAccount& account, const ConfigStage& stage, bool isUnlocked);
/// Map fragments, then the key, then energy.
const char* HiddenStageRefusal(const AccountModel& account, const ConfigQuestHidden& stage);

int AttemptsToday(const DAOGameAccount& account, const ConfigStage& stage);

/// The islands with a hidden stage. The way to the first is on a torn map.
inline constexpr int IslandOfFragments = 3, IslandOfGuards = 7;

}  // namespace Kiv::Game
