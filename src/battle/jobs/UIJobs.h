#pragma once
#include "battle/jobs/BattleJobBase.h"

// The jobs that tell the panel how far the battle has come.

namespace Kiv::Battle3 {

class BattleUIController;

class UIJobBase : public BattleJobBase {
 public:
  Ref<BattleUIController> controller();

 private:
  Ref<BattleUIController> controller_;
};

class UIGameStartJob : public UIJobBase {
 public:
  void Enter() override;
};

class UIBattleStartJob : public UIJobBase {
 public:
  void Enter() override;
};

class UIBattleStartEffectJob : public UIJobBase {
 public:
  void Enter() override;
};

class UIRoundStartJob : public UIJobBase {
 public:
  void Enter() override;
};

class UIRoundCastJob : public UIJobBase {
 public:
  void Enter() override;
};

class UIRoundOverJob : public UIJobBase {
 public:
  void Enter() override;
};

class UIBattleOverJob : public UIJobBase {
 public:
  void Enter() override;
};

class UIGameOverJob : public UIJobBase {
 public:
  void Enter() override;
};

/// The end. The battle stays here until its scene is left.
class UIResultJob : public BattleJobBase {
 public:
  void Enter() override;
};

}  // namespace Kiv::Battle3
