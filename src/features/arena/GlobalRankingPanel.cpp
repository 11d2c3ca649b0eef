/*
 * Fills the ranking list and the player's own standing above it. Both go through showStanding, so
 * a row and the header share one way of showing rank, emblem, name and points. The list comes from
 * the data the panel is shown with, while the own standing is read from the arena and account
 * models. A tap on a row's check button passes that player's uuid on to the panel's OnCheck.
 */
#include "features/arena/GlobalRankingPanel.h"

#include "features/arena/ArenaController.h"
#include "features/arena/ArenaRules.h"
#include "ui/widgets/ChosenName.h"

namespace Kiv::UI {
namespace {

// Tiers count from 1 and the emblem clips from 0.
int emblemOf(const MVCViewBase& view, int points) {
  return view.mvc->Find<ArenaController>()->GetTier(points) - 1;
}

/// In a row, or above the list.
template <class Row>
void showStanding(Row& row, const std::string& name, const std::string& rank, int points) {
  row.TextRank->setText(rank);
  row.TierImage->ChangeClipByIndex(emblemOf(row, points));
  ShowChosenName(row.TextName, name);
  row.TextPoint->setText(std::to_string(points));
}

}  // namespace

void GlobalRankingPanel::OnInitialize() {
  OnTap(BtnClose, {this, &GlobalRankingPanel::OnCloseClick});
  globalRankingItemDatas = shown();
  ItemScroller->ItemPrototype<GlobalRankingItem>();
  ItemScroller->OnItemInit.set({this, &GlobalRankingPanel::OnGlobalRankingItemActive});
  InitScrollview();
  InitMyseifData();
}

void GlobalRankingPanel::InitScrollview() {
  SortGlobalRankingItemData();
  ItemScroller->Fill(globalRankingItemDatas);
}

void GlobalRankingPanel::SortGlobalRankingItemData() {
  using Row = Ref<GlobalRankingItemData>;
  auto isBetter = [](const Row& a, const Row& b) { return a->arenaPanelRanking < b->arenaPanelRanking; };
  List<Row>& rows = globalRankingItemDatas;
  // The first pair out of order leads to one full sort and ends the loop: ranks 1, 2, 4, 3 are
  // sorted at i = 3. Equal ranks do not count as out of order, and a list of one or none is left
  // alone.
  for (int i = 1; i < rows.size(); ++i)  // as a rule they come in order
    if (isBetter(rows[i], rows[i - 1])) return rows.sort(isBetter);
}

void GlobalRankingPanel::OnGlobalRankingItemActive(IUIScrollItem& cell) {
  cell.Refresh();
  static_cast<GlobalRankingItem&>(cell).OnCheck = {this, [this](const std::string& uuid) { OnCheck(uuid); }};
}

void GlobalRankingPanel::InitMyseifData() {
  auto record = mvc->Find<ArenaModel>()->DetailData();
  int rank = record->arenaPanelRanking;
  // Rank 100 is still written out; 101 becomes "--".
  showStanding(*this, mvc->Find<AccountModel>()->GameAccount->name,
               rank > LAST_SHOWN_RANK ? "--" : ArenaRules::RankText(rank), record->arenaPanelScore);
}

void GlobalRankingItem::OnInitialize() {
  OnTap(CheckBtn, {this, [this] { OnCheck(globalRankingItemData->uuid); }});
}

void GlobalRankingItem::RefreshView() {
  auto row = globalRankingItemData;
  if (!row) return;
  showStanding(*this, row->name, ArenaRules::RankText(row->arenaPanelRanking), row->arenaPanelScore);
  bool isOwn = row->uuid == mvc->Find<AccountModel>()->GameAccount->uuid;
  // The flag serves as the clip index, 1 for the player's own row, which also has no check button.
  BgImage->ChangeClipByIndex(isOwn);
  ButtonExtentions::SetActive(CheckBtn, !isOwn);
}

}  // namespace Kiv::UI
