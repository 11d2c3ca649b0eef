#pragma once
#include "features/stages/shared/VictoryView.h"

namespace Kiv::UI {

/// A won dungeon. It gives no stars.
class DungeonVictoryView : public VictoryView {
 public:
  void OnInitialize() override;
  void RefreshView() override;

 protected:
  void UpdateButton() override;
  void ShowStar(int) override { VictoryView::ShowStar(0); }
  List<int> guideTrigger() const override;

 private:
  Ref<Battle3::BattleDungeonDisplayInfo> displayInfo;
};

}  // namespace Kiv::UI
