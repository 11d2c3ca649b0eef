#pragma once
#include "battle/jobs/DramaJobs.h"
#include "battle/jobs/UIJobs.h"

// The jobs of a turn, in their order. One of them writes the move into the battle model, the last one sends
// it.

namespace Kiv::Battle3 {

/// Automatic play, for the rivals and for players who like to watch.
class BtRoundInputJob : public BattleJobBase {
 public:
  void Enter() override;
  void Update() override;

 private:
  int64_t startTime = 0;
};

/// The guide may show the player what to do.
class DramaRoundInoutJob : public DramaJobBase {
 public:
  void Enter() override;
};

/// The player's own move.
class UIRoundInputJob : public UIJobBase {
 public:
  void Enter() override;
  void Update() override;
};

/// A developer's move.
class UIDebugRoundInputJob : public BattleJobBase {
 public:
  void Enter() override;
  void Update() override { IsComplete = input_->IsComplete || battleModel()->HasGivenUp(); }

 private:
  Ref<IBattleDebugInput> input_;
};

class InputConfirmJob : public BattleJobBase {
 public:
  void Enter() override;
};

}  // namespace Kiv::Battle3
