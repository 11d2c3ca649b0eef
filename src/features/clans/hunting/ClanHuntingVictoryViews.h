#pragma once
#include "features/stages/shared/VictoryView.h"

namespace Kiv::UI {

/// What the won hunts have in common: no stars, no cards, and the heroes who set out. A boss dies only once,
/// and the next private hunt is chosen on the hunting screen, so neither is fought again from here.
class HuntVictoryView : public VictoryView {
 public:
  void OnInitialize() override;

 protected:
  void UpdateButton() override { BtnHome->node().setActive(true); }
  void ShowStar(int) override { VictoryView::ShowStar(0); }
  void showCards() override {}
  List<int> guideTrigger() const override;
  List<Ref<DAOHero>> fighters() const override;
};

/// The clan's boss has fallen. Its data is the row of the hunt.
class ClanHuntingVictoryView : public HuntVictoryView {
 protected:
  Value awards() const override;
};

/// Its data is the PveLevelResult.
class ClanPrivateHuntingVictoryView : public HuntVictoryView {};

}  // namespace Kiv::UI
