#pragma once
#include "battle/hud/BattleBindings.h"
#include "config/Battles.h"
#include "config/Stages.h"

namespace Kiv::UI {

/// The special rules of a fight: those of its place, and those that the player has collected in the tower.
class SpecialBuffViewPopup : public UI::View::UISpecialBuffViewPopup {
 public:
  Opt<List<int>> sceneBuffs, playerBuffs;  ///< MonsterHidden rows
  Opt<List<int>> activeBuffs;              ///< the others are shown in gray

  void OnInitialize() override;
  void RefreshView() override;
  void CloseClick();

 private:
  void showSection(const Ref<Node>& title, const Opt<List<int>>& buffs, const Ref<Node>& nothing);
  void addRow(const ConfigMonsterHidden& buff);
};

}  // namespace Kiv::UI
