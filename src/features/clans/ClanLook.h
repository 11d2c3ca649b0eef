#pragma once
#include "features/clans/ClanModel.h"
#include "ui/common.h"
#include "ui/widgets/ChosenName.h"

// How clans and their members appear on all screens.

namespace Kiv::UI {

/// By the rows of the clan avatars and their frames. A missing row shows nothing.
void ShowEmblem(const Ref<Image>& icon, const Ref<Image>& frame, int iconId, int frameId);
/// A player's face, with or without its frame.
void ShowAvatar(const Ref<Image>& icon, int iconId);
void ShowAvatar(const Ref<Image>& icon, const Ref<Image>& frame, int iconId, int frameId);

/// One table names the ranks of clans, by hall level, and the titles of members. Empty without a row.
std::string RankName(int rank);
inline int RankOf(const DAOClanMember& member) { return int(member.title) + 1; }

/// "President:Name"
std::string Labelled(std::string_view key, const Value& value);

/// For screens that only members have: tells the player when he has no clan.
bool HasClanOrTell(ClanModel& clans);

/// Opens the upgrade of a clan building; of the hunting ground, for one kind of hunt.
void ShowClanUpgrade(ClanMainBuildId building, ClanHuntingType hunts = ClanHuntingType::None);

/// Makes a list show cells of this class, from their own layout, which came with the view.
template <class Cell>
void SetUpList(const MVCViewBase& view, const Ref<UIScroller>& list) {
  list->ItemPrototype<Cell>();
  list->ChangeItemTemplate(view.GetDependency(findViewDeclaration(typeid(Cell))->address()));
}
/// The list stays where it is.
void RemoveRow(const Ref<UIScroller>& list, const Ref<Object>& row);

/// The line of a member, in any cell that has these widgets.
template <class Cell>
void ShowMember(Cell& cell, const Ref<Image>& badge, const DAOClanMember& member, const ClanModel& clans) {
  ShowAvatar(cell.AvatarIcon, cell.AvatarFrame, member.icon, member.border);
  ShowChosenName(cell.TxtName, member.name);
  cell.TxtPosition->setText(clans.GetPosition(member.position));
  cell.TxtActivity->setText(std::to_string(member.score));
  cell.TxtHonor->setText(RankName(RankOf(member)));
  ShowPicture(badge, clans.GetHonorIconPathByLv(RankOf(member)));
}

}  // namespace Kiv::UI
