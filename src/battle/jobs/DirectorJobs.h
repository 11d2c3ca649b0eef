#pragma once
#include "battle/jobs/BattleJobBase.h"
#include "battle/playback/DirectorController.h"

// The jobs that put a state on the field. Those of the battle and its waves wait until everybody stands
// still, those of a round only until every blow has landed.

namespace Kiv::Battle3 {

class DirectorJobBase : public BattleJobBase {
 public:
  Ref<DirectorController> director() { return found(director_); }
  void Enter() override { director()->SyncBattleStage(); }

 private:
  Ref<DirectorController> director_;
};

class DirectorGameStartJob : public DirectorJobBase {
 public:
  void Update() override { IsComplete = director()->IsAllAvatarIdle(); }
};

class DirectorWaveStartJob : public DirectorJobBase {
 public:
  void Update() override { IsComplete = director()->IsAllAvatarIdle(); }
};

class DirectorRoundNextJob : public DirectorJobBase {
 public:
  void Update() override { IsComplete = director()->IsAllAvatarAttackFinish(); }
};

class DirectorRoundStartJob : public DirectorJobBase {
 public:
  void Update() override { IsComplete = director()->IsAllAvatarAttackFinish(); }
};

class DirectorRoundInputJob : public DirectorJobBase {
 public:
  void Enter() override;
  void Update() override { IsComplete = director()->IsAllAvatarAttackFinish(); }
};

class DirectorRoundCastJob : public DirectorJobBase {
 public:
  void Update() override { IsComplete = director()->IsAllAvatarAttackFinish(); }
};

class DirectorRoundOverJob : public DirectorJobBase {
 public:
  void Update() override { IsComplete = director()->IsAllAvatarAttackFinish(); }
  void Leave() override;
};

class DirectorWaveOverJob : public DirectorJobBase {
 public:
  void Update() override { IsComplete = director()->IsAllAvatarIdle(); }
};

class DirectorGameOverJob : public DirectorJobBase {
 public:
  void Update() override { IsComplete = director()->IsAllAvatarIdle(); }
};

/// For states that scripts add.
class DirectorRecoverJob : public DirectorJobBase {
 public:
  void Update() override { IsComplete = director()->IsAllAvatarAttackFinish(); }
};

/// A cut-scene that ends a wave or the battle comes before the last messages are shown.
class TimeLineCutsceneJob : public DirectorJobBase {
 public:
  explicit TimeLineCutsceneJob(BattleStateId stateId) : stateId(stateId) {}
  BattleStateId stateId;

  void Enter() override;
  void LoadFinishCall();
  void OverCall() { IsComplete = true; }
};

}  // namespace Kiv::Battle3
