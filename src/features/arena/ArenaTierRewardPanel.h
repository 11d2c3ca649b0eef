#pragma once
#include "config/Battles.h"
#include "features/arena/ArenaBindings.h"

namespace Kiv::UI {

class ArenaTierRewardPanel;

/// A tier with its scores and what a season in it brings.
class ArenaTierItem : public Shows<Ref<ConfigArenaLevel>, UI::View::UIArenaTierItem> {
 public:
  Weak<ArenaTierRewardPanel> Panel;
  Ref<ConfigArenaLevel> config;

  void OnInitialize() override;
  /// The highest tier has no upper end.
  void IsMax(bool value);
  void SetState(bool active);
};

/// All tiers, the highest first.
class ArenaTierRewardPanel : public UI::View::UIArenaTierPanel {
 public:
  Action<> OnBack;
  int Tier = 0;  ///< the player's
  List<Ref<ArenaTierItem>> items;

  void OnInitialize() override;
  void RefreshView() override { UpdateScrollView(); }

 private:
  void InitScrollView();
  void UpdateScrollView();
};

}  // namespace Kiv::UI
