#pragma once
#include "features/stages/shared/VictoryView.h"

namespace UI::View {

/// The card of other battles, with a bar more.
struct UIPagodaHeroResultInfoPanel : Battle3::BattleResultHeroInfoPanel {
  Child<Image> HeroHpProgress{this, "Image (3)/HeroHpProgress"};
  Child<Text> TxtHp{this, "TxtHp"};
};

}  // namespace UI::View

namespace Kiv::Battle3 {

/// What a hero has learned on a floor, and the health that he takes to the next.
class PagodaHeroResultInfoPanel : public UI::View::UIPagodaHeroResultInfoPanel {
 public:
  float HpPercent = 0;  ///< 1 is full
  void RefreshView() override;
};

}  // namespace Kiv::Battle3

namespace Kiv::UI {

/// A won floor of the tower. The data is the PagodaLevelResult.
class PagodaVictoryView : public VictoryView {
 public:
  void OnInitialize() override;

 protected:
  void UpdateButton() override;
  List<int> guideTrigger() const override;
  List<Ref<DAOHero>> fighters() const override;
  Value awards() const override { return merged(result()->awardList); }
  void showCards() override { ShowHeroInfos(result()->heroPagodaResults); }

 private:
  void ShowHeroInfos(const List<Ref<DAOHeroPagodaResult>>& entries);
  Ref<PagodaLevelResult> result() const { return Data().to<Ref<PagodaLevelResult>>(); }

  Ref<Battle3::BattleClimbTowerDisplayInfo> displayInfo;
};

}  // namespace Kiv::UI
