#pragma once
#include "battle/jobs/BattleJobBase.h"
#include "battle/playback/Neighbours.h"
#include "framework/messages/GameNotifyIds.h"

// The jobs that tell the panel how far the battle has come.

namespace Kiv::Battle3 {

class UIJobBase : public BattleJobBase {
 public:
  Ref<IBattleHud> controller() { return found(controller_); }

 protected:
  /// That is all that most of them do.
  void tell(void (IBattleHud::*hook)()) {
    IsComplete = true;
    (*controller().*hook)();
  }

 private:
  Ref<IBattleHud> controller_;
};

class UIGameStartJob : public UIJobBase {
 public:
  void Enter() override { tell(&IBattleHud::OnGameStart); }
};

class UIBattleStartJob : public UIJobBase {
 public:
  void Enter() override { tell(&IBattleHud::OnBattleStart); }
};

class UIBattleStartEffectJob : public UIJobBase {
 public:
  void Enter() override { tell(&IBattleHud::OnBattleStartAnimation); }
};

class UIRoundStartJob : public UIJobBase {
 public:
  void Enter() override { tell(&IBattleHud::OnRoundStart); }
};

class UIRoundCastJob : public UIJobBase {
 public:
  void Enter() override { tell(&IBattleHud::OnRoundCast); }
};

class UIRoundOverJob : public UIJobBase {
 public:
  void Enter() override { tell(&IBattleHud::OnRoundOver); }
};

class UIBattleOverJob : public UIJobBase {
 public:
  void Enter() override { tell(&IBattleHud::OnBattleOver); }
};

class UIGameOverJob : public UIJobBase {
 public:
  void Enter() override { tell(&IBattleHud::OnGameOver); }
};

/// The end. The battle stays here until its scene is left.
class UIResultJob : public BattleJobBase {
 public:
  void Enter() override { notifier->SendNotify(GameNotifyIds::REQUEST_BATTLE_FINISH); }
};

}  // namespace Kiv::Battle3
