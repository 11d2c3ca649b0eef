#pragma once
#include "battle/hud/BattleBindings.h"
#include "config/Buildings.h"
#include "core/AccountModel.h"

/// A summoned god to be chosen, covered while he cannot be summoned.
class BattleItem : public UI::Shows<engine::Ref<DAOGod>, UI::View::UIBattleItem> {
 public:
  engine::Action<const engine::Ref<DAOGod>&> OnSelect;

  // For scripts
  bool isCooldown = false;  ///< until the next refresh
  engine::DateTime cooldownAt;
  engine::Ref<Kiv::Config::ConfigBuildLevel> templeLvl;

  void RefreshView() override;
  void OnIconClick();
};
