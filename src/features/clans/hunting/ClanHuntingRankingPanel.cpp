/*
 * Builds the ranking of a public hunt from the list of ranks that the view gets as its data. The
 * panel first looks up who struck the last blow, then lifts the player's own row out, sorts the
 * rest and puts the player on top; each row draws itself in SetData. Ranks count from 0, and a
 * negative number means that there is no value, which the rows show as "--".
 */
#include "features/clans/hunting/ClanHuntingRankingPanel.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "features/clans/ClanLook.h"

namespace Kiv::UI {

using Rank = Ref<DAOClanHuntingRank>;

void ClanHuntingRankingPanel::OnInitialize() {
  OnTap(ButtonClose, {this, &ClanHuntingRankingPanel::OnCloseClick});
  SetUpList<ClanHuntingRankingItem>(*this, RankingScroller);
  clanModel = mvc->Find<ClanModel>();
  gameAccount = mvc->Find<AccountModel>()->GameAccount;

  auto ranks = Data().as<List<Rank>>();
  auto rankOf = [&](const std::string& uuid) {
    return ranks.find([&](const Rank& each) { return each->uuid == uuid; });
  };
  auto boss = clanModel->ActiveBOSS();
  // Looked up while the list is still whole: once the player's row is removed below, a last blow
  // of his own would not be found.
  Rank last = boss ? rankOf(boss->lastShotUuid) : nullptr;
  SetFinalShotActor(last ? last->uuid : "", last ? last->totalContribution : 0);

  Rank own = rankOf(gameAccount->uuid);
  // The own row is taken out before sorting so that it appears once, at the top. With ranks 2, 0,
  // 1 and the player at 2, the list reads 2, 0, 1 again, but with 0 and 1 in sorted order after
  // him.
  ranks.remove(own);
  ranks.sortBy([](const Rank& each) { return each->rank; });
  ranks.insert(0, own ? own : unranked());
  RankingScroller->Fill(ranks);
}

Rank ClanHuntingRankingPanel::unranked() const {
  auto own = make<DAOClanHuntingRank>();
  own->uuid = gameAccount->uuid;
  own->name = gameAccount->name;
  // With rank -1 the item shows "--" as the place and no chest; the negative amounts below become
  // "--" too.
  own->rank = -1;
  own->feedAmount = own->hurtAmount = own->totalContribution = -1;
  return own;
}

void ClanHuntingRankingPanel::SetFinalShotActor(const std::string& uuid, int64_t totalPoint) {
  // An empty uuid, as passed when there is no boss or no matching rank, is not looked up and hides
  // the panel.
  auto member = uuid.empty() ? nullptr : clanModel->GetClanMember(uuid);
  FinalHitPanel->setActive(bool(member));
  if (!member) return;
  ShowAvatar(ImageFsIcon, member->icon);
  ShowChosenName(TextFsName, member->name);
  TextFsPoint->setText(std::to_string(totalPoint));
  ShowPicture(ImageRank, clanModel->GetHonorIconPathByLv(RankOf(*member)));
  TextFsClanLevel->setText(RankName(RankOf(*member)));
}

void ClanHuntingRankingPanel::OnCloseClick() { viewManager()->CloseView(*this); }

// One member

void ClanHuntingRankingItem::OnInitialize() {
  OnTap(ImageChest, {this, &ClanHuntingRankingItem::OnClickChest});
  clanModel = mvc->Find<ClanModel>();
  auto boss = clanModel->ActiveBOSS();
  // The chests follow the row for the boss's id and level. Without a boss the first public hunt
  // stands in.
  config = boss ? GameConfigMgr::Instance()->FindConfigClanHunting(boss->id, boss->level)
                : at(clanModel->PublicHuntingConfigs(), 0);
}

/// Somebody who has left keeps his name, but has no face.
void ClanHuntingRankingItem::SetData(Value value) {
  auto row = value.as<Rank>();
  auto member = clanModel->GetClanMember(row->uuid);
  if (auto own = node().child("Own"))  // not all content marks it
    own->setActive(row->uuid == mvc->Find<AccountModel>()->GameAccount->uuid);
  showChest(row->rank);
  ShowAvatar(ImageHeadIcon, member ? member->icon : 0);
  ShowChosenName(TextName, member ? member->name : row->name);
  // Ranks start at 0 and places at 1, so rank 0 reads "1st" and -1 becomes 0, which reads "--".
  TextRankingIndex->setText(ToRankingIndexString(row->rank + 1));
  TextTotalPoint->setText(Value2String(row->totalContribution));
  TextFeedPoint->setText(Value2String(row->feedAmount));
  TextDamagePoint->setText(Value2String(row->hurtAmount));
  UIClanHuntingRankingItem::SetData(std::move(value));
}

void ClanHuntingRankingItem::showChest(int rank) {
  bool hasChest = rank >= 0 && config;
  ImageChest->node().setActive(hasChest);
  if (!hasChest) return;
  // Ranks past the last reward or the last icon share the final chest. With three rewards, rank 7
  // gives min(7, 2, 3) = 2, the icon "41003". An empty reward list gives -1, which the max below
  // lifts to 0.
  int chest = std::min({rank, config->rankingRewards.size() - 1, int(ChestIcon.size()) - 1});
  ShowPicture(ImageChest, std::string("Icon/") + ChestIcon[size_t(std::max(chest, 0))]);
}

std::string ClanHuntingRankingItem::ToRankingIndexString(int place) const {
  constexpr const char* podium[] = {"1st", "2ed", "3rd"};
  if (place < 1) return "--";
  // Places beyond the podium are plain numbers: 4 reads "4".
  return place <= std::ssize(podium) ? podium[place - 1] : std::to_string(place);
}

std::string ClanHuntingRankingItem::Value2String(int64_t value) const {
  return value < 0 ? "--" : std::to_string(value);
}

int ClanHuntingRankingItem::GetIconIdex(int index) const {
  return std::min(index, config->rankingRewards.size());
}

}  // namespace Kiv::UI
