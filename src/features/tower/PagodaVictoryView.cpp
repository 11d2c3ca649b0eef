/*
 * Shows a won floor: the heroes who fought, the health they keep and what they gained. The
 * battle's own data decides on the home button, while the heroes and their cards come from the
 * result that the view was opened with.
 */
#include "features/tower/PagodaVictoryView.h"

void Kiv::Battle3::PagodaHeroResultInfoPanel::RefreshView() {
  // Only the x scale follows the health, so 0.25 gives a quarter of the bar; y and z keep what the
  // layout set.
  Vec3 scale = HeroHpProgress->node().localScale();
  HeroHpProgress->node().setLocalScale({clamp01(HpPercent), scale.y, scale.z});
  BattleResultHeroInfoPanel::RefreshView();
}

namespace Kiv::UI {

void PagodaVictoryView::OnInitialize() {
  VictoryView::OnInitialize();
  displayInfo = battle().to<Battle3::BattleClimbTowerDisplayInfo>();
}

void PagodaVictoryView::UpdateButton() {
  auto wave = displayInfo->cfgWaveInfo;
  BtnHome->node().setActive(offersHome(wave->level, wave->islandId, wave->stageId));
}

List<int> PagodaVictoryView::guideTrigger() const {
  constexpr int tower = 5;
  return {tower};
}

List<Ref<DAOHero>> PagodaVictoryView::fighters() const {
  List<Ref<DAOHero>> heroes;
  auto outcome = result();
  for (const Ref<DAOHeroPagodaResult>& entry : outcome->heroPagodaResults)
    if (auto hero = fighter(entry->actorType, entry->heroId)) heroes.add(hero);
  return heroes;
}

void PagodaVictoryView::ShowHeroInfos(const List<Ref<DAOHeroPagodaResult>>& entries) {
  // Stops at the shorter of the two lists. A place belongs to its entry's index, so an entry
  // without a hero leaves a gap and doesn't move the others up.
  for (int i = 0; i < std::min(entries.size(), HeroInfoPositions.size()); ++i) {
    auto hero = fighter(entries[i]->actorType, entries[i]->heroId);
    if (!hero) continue;
    auto card = InstantiateViewComponent<Battle3::PagodaHeroResultInfoPanel>(
        GetDependency("UI/Battle/PagodaHeroResultInfoPanel"), HeroInfoPositions[i]);
    card->HeroData = hero;
    card->HpPercent = float(entries[i]->hp);
    card->ExpAdd = entries[i]->expUp;
    card->OccAdd = entries[i]->occExpUp;
    card->PrevOccLevel = occupationLevel(*hero);
    card->Refresh();
  }
}

}  // namespace Kiv::UI
