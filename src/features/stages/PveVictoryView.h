#pragma once
#include "features/stages/shared/VictoryView.h"

namespace Kiv::UI {

/// A won stage, or hidden stage.
class PveVictoryView : public VictoryView {
 public:
  void OnInitialize() override;
  void RefreshView() override;

 protected:
  void UpdateButton() override;
  List<int> guideTrigger() const override;

 private:
  Ref<ConfigStage> cfgStage;  // none after a hidden stage
};

}  // namespace Kiv::UI
