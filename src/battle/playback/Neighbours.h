#pragma once
#include "framework/Prelude.h"

// Who takes part in a running battle beside the field itself. They stand above the playback, are
// registered with the battle scene and found in the application context.

namespace Kiv::Battle3 {

/// The newbie guide and the dialogues of a battle. Each may hold the battle until it is done.
class IBattleGuide {
 public:
  virtual ~IBattleGuide() = default;
  bool IsStateNodeCompleted = false;  ///< what began last is done

  virtual void OnBattleStart() = 0;
  virtual void OnBattleOver() = 0;
  virtual void PlayDramaWaveStart() = 0;
  virtual void PlayDramaWaveEnd() = 0;
  virtual void OnRoundInput() = 0;
  virtual void OnBattlePlayerActionOver() = 0;
};

/// Lets developers choose every move by its numbers.
class IBattleDebugInput {
 public:
  virtual ~IBattleDebugInput() = default;
  bool IsComplete = false;

  virtual void OnRoundInput() = 0;
};

}  // namespace Kiv::Battle3
