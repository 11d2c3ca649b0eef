#pragma once
#include "core/BattleRecords.h"
#include "features/stages/QuestBindings.h"
#include "features/stages/shared/StageCells.h"

namespace Kiv::UI {

/// Before a boss: what would weaken him, and whether the player has won it.
class StageBuffDialog : public Shows<Ref<StageInfo>, UI::View::UIStageBuffDialog> {
 public:
  Action<> OnObtain, OnBattle;

  void OnInitialize() override;
  void RefreshView() override;

 private:
  void CloseHandler();
  void OnObtainClick();
  void OnBattleClick();
};

}  // namespace Kiv::UI
