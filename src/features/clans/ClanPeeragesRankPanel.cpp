/*
 * Asks the server for the clan's title ranking once, on opening, and fills a scrolling list from
 * the reply. Each row draws its member through the shared ShowMember, using the clan model.
 */
#include "features/clans/ClanPeeragesRankPanel.h"

#include "features/clans/ClanLook.h"

namespace Kiv::UI {

void ClanPeeragesRankPanel::OnInitialize() {
  OnTap(BtnClose, {this, &ClanPeeragesRankPanel::OnCloseView});
  SetUpList<ClanPeeragesRankItem>(*this, RankScroller);
  RankScroller->OnItemInit.set({this, &ClanPeeragesRankPanel::OnItemInit});
  mvc->Find<ClanModel>()->CallTitleRank({this, &ClanPeeragesRankPanel::showRanking});
}

void ClanPeeragesRankPanel::showRanking(const JsonValue& reply) {
  // Rows appear in the order of the reply; nothing is sorted here.
  RankScroller->Fill(read<List<Ref<DAOClanMember>>>(member(reply, "clanMembers")));
}

void ClanPeeragesRankPanel::OnCloseView() { viewManager()->CloseView(*this); }

void ClanPeeragesRankPanel::OnItemInit(IUIScrollItem& cell) {
  cell.SetClickHandler({this, &ClanPeeragesRankPanel::OnRankItemClick});
}

void ClanPeeragesRankItem::OnInitialize() { clanModel = mvc->Find<ClanModel>(); }

void ClanPeeragesRankItem::RefreshView() {
  rankItemData = shown();
  ShowMember(*this, imgHonor, *rankItemData, *clanModel);
  // A ranking row shows neither a rank change nor an offline time.
  ImgRankChange->node().setActive(false);
  TxtOfflineTime->setText("");
}

}  // namespace Kiv::UI
