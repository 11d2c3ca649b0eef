/*
 * Fills the victory screen of a dungeon from the battle's display info, which OnInitialize has to
 * fetch before the other methods read it.
 */
#include "features/dungeons/DungeonVictoryView.h"

#include "battle/results/KeyPrice.h"
#include "core/UtilTools.h"

namespace Kiv::UI {

void DungeonVictoryView::OnInitialize() {
  VictoryView::OnInitialize();
  displayInfo = battle().to<Battle3::BattleDungeonDisplayInfo>();
}

void DungeonVictoryView::RefreshView() {
  AgainEntryNum->setText(PriceText(Currency::ENERGY, displayInfo->cfgDungeon->energyPay));
  ShowKeyPrice(BtnAagin->node(), *mvc->Find<AccountModel>(), displayInfo->cfgDungeon->sort);
  VictoryView::RefreshView();
}

void DungeonVictoryView::UpdateButton() {
  auto account = mvc->Find<AccountModel>();
  int id = displayInfo->cfgDungeon->id;
  BtnHome->node().setActive(true);
  // Playing again needs enough energy in every case. Enough keys can stand in for a dungeon that
  // is not open, but not for missing energy.
  BtnAagin->node().setActive(
      account->isDungeonEnoughEnergy(id) && (account->IsDungeonOpen(id) || account->IsKeyEnough()));
}

List<int> DungeonVictoryView::guideTrigger() const {
  constexpr int dungeons = 2;
  auto wave = displayInfo->cfgWaveInfo;
  return {dungeons, wave->level, wave->islandId, wave->stageId};
}

}  // namespace Kiv::UI
