#pragma once
#include "features/arena/shared/CardBindings.h"

namespace Kiv::UI {

/// The head of a hero in a row of them. Its data is a hero, an NPC hero or an AttackHeroData.
class ArenaPlayer : public UI::View::UIArenaPlayer {
 public:
  static constexpr const char* LayoutPath = "UI/Arena/ArenaPlayer";

  int Index = 0;
  Action<int> OnIconClick;

  static int JobCategoryExchangeHeroJob(int job) { return (job + 2) / 3; }

  void OnInitialize() override;
  void RefreshView() override;
};

}  // namespace Kiv::UI
