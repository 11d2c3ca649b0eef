#pragma once
#include "battle/hud/BattleBindings.h"

namespace UI::Battle {

/// A sign over a target: one look for enemies, one for friends.
class BattleTargetArrow : public View::UIBattleTargetArrow {
 public:
  void OnInitialize() override;
  virtual void ResetAndClear() {}

  // For scripts
  void SetEnemy(bool isEnemy);

 private:
  Ref<UIImageClip> clip;
};

}  // namespace UI::Battle
