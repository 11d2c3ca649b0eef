/*
 * Fits the victory view to the stage won: the energy price, the buttons and the guide trigger read
 * cfgStage, which OnInitialize has to fetch first.
 */
#include "features/stages/PveVictoryView.h"

#include "core/UtilTools.h"
#include "features/stages/QuestModel.h"

namespace Kiv::UI {

void PveVictoryView::OnInitialize() {
  VictoryView::OnInitialize();
  cfgStage = battle().as<Battle3::BattleStageDisplayInfo>()->cfgStageInfo;
}

void PveVictoryView::RefreshView() {
  if (cfgStage) AgainEntryNum->setText(PriceText(Currency::ENERGY, cfgStage->entryCostAmount));
  VictoryView::RefreshView();
}

void PveVictoryView::UpdateButton() {
  // After a hidden stage the home button alone is decided here; the code below needs a stage row.
  if (!cfgStage) return BtnHome->node().setActive(hasWon(3));
  bool isVeryFirst = cfgStage->island == 1 && cfgStage->stage == 1;
  BtnHome->node().setActive(offersHome(cfgStage->level, cfgStage->island, cfgStage->stage) && !isVeryFirst);
  int today = 0, most = 0;
  mvc->Find<QuestModel>()->GetChallengeCount(
      StageLevel(cfgStage->level), cfgStage->island, cfgStage->stage, today, most);
  // With 3 fights used of 3 the button hides.
  BtnAagin->node().setActive(hasWon(2) && today < most);
}

List<int> PveVictoryView::guideTrigger() const {
  constexpr int stages = 1;
  if (!cfgStage) return {};
  return {stages, cfgStage->level, cfgStage->island, cfgStage->stage};
}

}  // namespace Kiv::UI
