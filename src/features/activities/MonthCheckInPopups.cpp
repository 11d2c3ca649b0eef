/*
 * Fills the reward slots of three pop-ups from a ConfigCheckIn row. All of them go through
 * showReward, which needs the slots collected in a list beforehand, and take their pictures and
 * amounts from the row or from the bundle behind it.
 */
#include "features/activities/MonthCheckInPopups.h"

#include "config/GameConfigMgr.h"
#include "core/UtilTools.h"
#include "framework/Languages.h"
#include "ui/widgets/ComeIn.h"

namespace Kiv::UI {

namespace {

void fill(const Ref<Node>& slot, const std::string& icon, int amount) {
  slot->setActive(true);
  slot->child("ItemNum")->component<Text>()->setText(format("x{0}", amount));
  ShowPicture(slot->child("ItemIcon")->component<Image>(), icon);
}

/// A single reward stands in the middle; of a bundle as much shows as there are slots.
void showReward(const List<Ref<Node>>& slots, const ConfigCheckIn& row) {
  // The slots are reused, so those of the row shown before have to go first.
  for (const Ref<Node>& slot : slots) slot->setActive(false);
  // The middle is position 1, so the list must hold at least two slots.
  if (row.rewardType != RewardCategory::BUNDLE) return fill(slots[1], "Icon/" + row.icon, row.rewardNum);
  auto tables = GameConfigMgr::Instance();
  // The rewardId of such a row names an item, and the attrValue of that item leads to the bundle.
  auto entries = tables->FindConfigBundle(tables->FindItem(row.rewardId)->attrValue)->items;
  // Five entries in three slots leave the last two out; two entries leave the third slot hidden.
  for (int i = 0; i < std::min(entries.size(), slots.size()); ++i)
    fill(slots[i], ItemFace::Of(entries[i]).icon, entries[i]->itemNum);
}

}  // namespace

void LateCheckInAskPopup::OnInitialize() {
  OnTap(BtnClose, {this, &LateCheckInAskPopup::OnCloseClick});
  OnTap(BtnOK, {this, [this] { OnYes(); }});
}

void LateCheckInAskPopup::RefreshView(const Ref<ConfigCheckIn>& row, const Ref<ConfigCheckInCost>& cost) {
  itemViews = {Item0, Item1, Item2};
  showReward(itemViews, *row);
  TextCost->setText(PriceText(Currency::GEM, cost->gem));
}

void MonthCheckInGiftPackagePopup::OnInitialize() {
  OnTap(BtnClose, {this, &MonthCheckInGiftPackagePopup::OnCloseClick});
  items = {Item0, Item1, Item2};
}

void MonthCheckInGiftPackagePopup::RefreshView() {
  auto row = shown();
  TextDes->setText(format(ToLang("TEXT_WEEK_CHECK_IN_NOT_REACH"), row->day));
  showReward(items, *row);
}

void CheckInRewardPopup::OnInitialize() {
  OnTap(BtnOK, {this, &CheckInRewardPopup::OnCloseClick});
  itemViews = {Item0, Item1, Item2};
}

void CheckInRewardPopup::RefreshView() {
  showReward(itemViews, *shown());
  // Comes last, when showReward has settled which slots are active.
  ComeInTurn(itemViews);
}

}  // namespace Kiv::UI
