#pragma once
#include "battle/jobs/BattleJobBase.h"
#include "battle/playback/Neighbours.h"

// The jobs in which the guide may hold the battle for a lesson or a dialogue.

namespace Kiv::Battle3 {

/// Lasts until the guide's check is over.
class DramaJobBase : public BattleJobBase {
 public:
  Ref<IBattleGuide> Controller() { return found(controller_); }
  void Update() override { IsComplete = std::exchange(Controller()->IsStateNodeCompleted, false); }

 private:
  Ref<IBattleGuide> controller_;
};

class DramaGameStartJob : public DramaJobBase {
 public:
  void Enter() override { Controller()->OnBattleStart(); }
};

class DramaBattleStartJob : public DramaJobBase {
 public:
  void Enter() override { Controller()->PlayDramaWaveStart(); }
};

class PlayerActionOverJob : public DramaJobBase {
 public:
  void Enter() override { Controller()->OnBattlePlayerActionOver(); }
  void Leave() override {
    DramaJobBase::Leave();
    logDebug(format("a turn is over at {0:F2}", clock().time));
  }
};

class DramaBattleOverJob : public DramaJobBase {
 public:
  void Enter() override { Controller()->PlayDramaWaveEnd(); }
};

class DramaGameOverJob : public DramaJobBase {
 public:
  void Enter() override { Controller()->OnBattleOver(); }
};

}  // namespace Kiv::Battle3
