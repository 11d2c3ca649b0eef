#pragma once
#include "features/home/HomeBindings.h"

namespace Kiv::UI {

/// Coins, gems and energy for other screens.
class TopResourcesBar : public UI::View::UITopResourcesBar {
 public:
  Action<> OnBack;

  void Update();
  void UpdateCoin(int coin);
  void UpdateGem(int gem);
  void UpdateEnergy(int energy);
  void OnInitialize() override;
};

}  // namespace Kiv::UI
