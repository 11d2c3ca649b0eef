/*
 * Fills the tower's ranking list and the player's own line below it. The panel takes the rows it
 * was opened with, sorts them by rank and hands them to the scroller, which calls back for a row
 * so that a tap on it reaches the panel's OnCheck. The player's own line comes from the models,
 * not from the list, so it appears even when he isn't ranked.
 */
#include "features/tower/PagodaRankingPanel.h"

#include "core/AccountModel.h"
#include "features/arena/ArenaRules.h"
#include "features/tower/ClimbingTowerModel.h"
#include "ui/common.h"
#include "ui/widgets/ChosenName.h"

namespace Kiv::UI {

void PagodaRankingItem::OnInitialize() {
  OnTap(CheckBtn, {this, [this] { OnCheck(rankData->uuid); }});
}

void PagodaRankingItem::RefreshView() {
  if (!rankData) return;
  bool isOwn = rankData->uuid == mvc->Find<AccountModel>()->GameAccount->uuid;
  TextRank->setText(ArenaRules::RankText(rankData->pagodaPanelRanking));
  ShowChosenName(TextName, rankData->name);
  TextPoint->setText(std::to_string(rankData->pagodaPanelScore));
  BgImage->ChangeClipByIndex(isOwn ? 1 : 0);
  CheckBtn->node().setActive(!isOwn);
}

void PagodaRankingPanel::OnInitialize() {
  OnTap(BtnClose, {this, [this] { viewManager()->CloseView(*this); }});
  rankDatas = shown();
  ItemScroller->ItemPrototype<PagodaRankingItem>();
  // Must be set before InitScrollview fills the list, or rows could come up without their handler.
  ItemScroller->OnItemInit.set({this, &PagodaRankingPanel::OnPagodaRankingItemActive});
  InitScrollview();
  InitMyseifData();
}

void PagodaRankingPanel::InitScrollview() {
  SortGlobalRankingItemData();
  ItemScroller->Fill(rankDatas);
}

void PagodaRankingPanel::SortGlobalRankingItemData() {
  rankDatas.sort([](const auto& a, const auto& b) { return a->pagodaPanelRanking < b->pagodaPanelRanking; });
}

void PagodaRankingPanel::OnPagodaRankingItemActive(IUIScrollItem& item) {
  // The cast holds because OnInitialize gives the scroller no other prototype. The lambda calls
  // the panel's OnCheck at the tap, so it may be set after the rows are made.
  auto& row = static_cast<PagodaRankingItem&>(item);
  row.OnCheck = {this, [this](const std::string& uuid) { OnCheck(uuid); }};
  row.Refresh();
}

void PagodaRankingPanel::InitMyseifData() {
  constexpr int lastRanked = 100;
  auto tower = mvc->Find<ClimbingTowerModel>();
  int place = tower->SelfRanking;
  // Places 1 to 100 are written out; 0 or 101 gives dashes.
  TextRank->setText(place < 1 || place > lastRanked ? "--" : ArenaRules::RankText(place));
  TextPoint->setText(std::to_string(tower->ClimbingTowerData()->currentLevel));
  ShowChosenName(TextName, mvc->Find<AccountModel>()->GameAccount->name);
}

}  // namespace Kiv::UI
