#include "features/dungeons/DungeonVictoryView.h"

#include "core/AccountModel.h"
#include "core/UtilTools.h"

namespace Kiv::UI {

void DungeonVictoryView::OnInitialize() {
  VictoryView::OnInitialize();
  displayInfo = battle().to<Battle3::BattleDungeonDisplayInfo>();
}

void DungeonVictoryView::RefreshView() {
  AgainEntryNum->setText(PriceText(Currency::ENERGY, displayInfo->cfgDungeon->energyPay));
  if (auto key = BtnAagin->node().child("KeyPayBox"))
    key->setActive(!mvc->Find<AccountModel>()->IsEnoughDungeons(displayInfo->cfgDungeon->sort));
  VictoryView::RefreshView();
}

void DungeonVictoryView::UpdateButton() {
  auto account = mvc->Find<AccountModel>();
  int id = displayInfo->cfgDungeon->id;
  BtnHome->node().setActive(true);
  BtnAagin->node().setActive(
      account->isDungeonEnoughEnergy(id) && (account->IsDungeonOpen(id) || account->IsKeyEnough()));
}

List<int> DungeonVictoryView::guideTrigger() const {
  constexpr int dungeons = 2;
  auto wave = displayInfo->cfgWaveInfo;
  return {dungeons, wave->level, wave->islandId, wave->stageId};
}

}  // namespace Kiv::UI
