#pragma once
#include "battle/jobs/BattleJobBase.h"

// The jobs that need nothing but the battle model.

namespace Kiv::Battle3 {

/// Notes when the battle began.
class ModelGameStart : public BattleJobBase {
 public:
  void Enter() override;
};

/// Tells the player what the logic complains of.
class ErrorHandleJob : public BattleJobBase {
 public:
  void Enter() override;

 private:
  void show(const SyncMsgException& error);
};

}  // namespace Kiv::Battle3
