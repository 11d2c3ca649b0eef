#pragma once
#include "battle/hud/BattleBindings.h"
#include "core/AccountModel.h"

/// A summoned god to be chosen, covered while he cannot be summoned.
class BattleItem : public UI::View::UIBattleItem {
 public:
  engine::Action<const engine::Ref<DAOGod>&> OnSelect;

  void RefreshView() override;
  void OnIconClick();
};
