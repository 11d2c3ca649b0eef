/*
 * Finds the sets that a hero's worn armour belongs to and shows them one at a time.
 * HeroEquipmentSetView turns the worn pieces into a list of set ids, a page for each, and picks
 * the page to open; its SetBoard then draws the pieces and bonuses of that set. Begin has to run
 * before Show, since it makes the piece views and takes the labels that Show fills. How many
 * pieces are worn is counted while they are drawn, and that count colours the bonuses.
 */
#include "features/equipment/shared/SetViews.h"

#include "config/GameConfigMgr.h"
#include "framework/Languages.h"
#include "ui/cells/ItemFace.h"

namespace Kiv::UI {

namespace {

// Empty slots and pieces without a row drop out, so an index in the result is not a slot.
List<Ref<ConfigEquipment>> rowsOf(const SetBoard::Worn& worn) {
  List<Ref<ConfigEquipment>> rows;
  for (auto& piece : worn)
    if (piece && piece->Config()) rows.add(piece->Config());
  return rows;
}

}  // namespace

void HeroEquipmentSetItem::RefreshView() {
  auto row = shown();
  if (!row) return;
  ShowPicture(ImgIcon, IconAddress(row->icon));
  Name->setText(row->name);
}

void HeroEquipmentSetItem::SetHighLight(bool worn) {
  Name->setColor(worn ? HighColor : Color(0.5f, 0.5f, 0.5f, 1));
}

std::string SetBonusText(const ConfigEquipGroupProtpertie& bonus) {
  auto lines = bonus.effects.map([](const Ref<ConfigEquipGroupPropItem>& effect) {
    return format(ToLang(effect->showName), effect->num1, effect->num2);
  });
  // Only the first effect stands behind the number of pieces; further ones follow on lines of
  // their own. A bonus without effects gives no text at all, not a bare number.
  return lines.empty() ? "" : format("[{0}] {1}", bonus.num, join(lines, "\n"));
}

// One set

bool SetBoard::Counts(const ConfigEquipment& row) {
  return row.equipType == EquipWeaponType::NONE && row.equipGroup > 0 &&
         row.level >= GameConstants::SET_EFFECT_ACTIVE;
}

List<int> SetBoard::SetsOf(const Worn& worn, const Ref<ConfigEquipment>& shown) {
  // This set is taken without asking Counts, so it may come from a piece that does not count.
  if (shown) return {shown->equipGroup};
  List<int> ids;
  auto rows = rowsOf(worn);
  for (auto& row : rows)
    if (Counts(*row) && !ids.contains(row->equipGroup)) ids.add(row->equipGroup);
  return ids;
}

void SetBoard::Begin(
    MVCViewBase& view, const Ref<Object>& pieceLayout, const Ref<Node>& place, List<Ref<Text>> labels) {
  constexpr int most = 4;  // pieces of a set
  // Counting what is there lets a second Begin reuse the piece views instead of adding four more.
  while (equipItems_.size() < most)
    equipItems_.add(view.InstantiateViewComponent<HeroEquipmentSetItem>(pieceLayout, place));
  labels_ = std::move(labels);
}

Ref<ConfigEquipGroup> SetBoard::Show(int setId, const Worn& worn, Color reached, Color unreached) {
  auto set = GameConfigMgr::Instance()->FindEquipGroup(setId);
  // Leaving here touches nothing, so the board still shows the set before.
  if (!set) {
    logError(format("group ==null,id:{0}", setId));
    return {};
  }
  int wornCount = showPieces(*set, worn);
  for (int i = 0; i < labels_.size(); ++i) {
    bool isUsed = set->properties.hasIndex(i);
    labels_[i]->node().setActive(isUsed);
    if (!isUsed) continue;
    labels_[i]->setText(SetBonusText(*set->properties[i]));
    // With 3 pieces worn, a bonus for 2 gets the reached colour and one for 4 the unreached.
    labels_[i]->setColor(wornCount < set->properties[i]->num ? unreached : reached);
  }
  return set;
}

int SetBoard::showPieces(const ConfigEquipGroup& set, const Worn& worn) {
  int count = 0;
  for (int i = 0; i < equipItems_.size(); ++i) {
    auto row =
        set.itemsShow.hasIndex(i) ? GameConfigMgr::Instance()->FindEquipment(set.itemsShow[i]) : nullptr;
    equipItems_[i]->SetActive(bool(row));
    if (!row) continue;
    // Name and type decide, not the id or level, so a different row of the same name and type
    // lights the piece up. Two such worn pieces still count once, as the loop runs over the pieces
    // of the set.
    bool isWorn = rowsOf(worn).any([&](auto& own) {
      return own->name == row->name && own->type == row->type;
    });
    equipItems_[i]->SetData(row);
    equipItems_[i]->Refresh();
    equipItems_[i]->SetHighLight(isWorn);
    count += isWorn;
  }
  return count;
}

// The pages

void HeroEquipmentSetView::OnInitialize() {
  board_.Begin(
      *this, MainPanel->GetDependency(HeroEquipmentSetItem::LayoutPath), Equips, {Set2Desc, Set4Desc});
}

void HeroEquipmentSetView::RefreshView() {
  groupIds_ = SetBoard::SetsOf(HeroEquips, ShowEquip);
  int best = 0;
  // Only a higher quality moves the choice, so the earlier page wins a tie: qualities 3, 5, 5 open
  // page 1. Without sets best stays 0, and ShowSet turns that down.
  for (int page = 1; page < groupIds_.size(); ++page)
    if (bestQuality(groupIds_[page]) > bestQuality(groupIds_[best])) best = page;
  ShowSet(best);
}

int HeroEquipmentSetView::bestQuality(int setId) const {
  int quality = 0;
  auto rows = rowsOf(HeroEquips);
  for (auto& row : rows)
    if (SetBoard::Counts(*row) && row->equipGroup == setId) quality = std::max(quality, row->bgColor);
  return quality;
}

void HeroEquipmentSetView::ShowSet(int index) {
  if (!groupIds_.hasIndex(index)) return;
  // Set before the lookup, so paging can go on past a set that the tables lack.
  currentIndex_ = index;
  if (auto set = board_.Show(groupIds_[index], HeroEquips, HighColor, NormalColor))
    SetName->setText(set->name());
}

void HeroEquipmentSetView::ShowPrevSet() {
  if (currentIndex_ <= 0) return logDebug("this is min page");
  ShowSet(currentIndex_ - 1);
}

void HeroEquipmentSetView::ShowNextSet() {
  // Before a page was shown the index is -1; with no sets, -1 + 1 >= 0 ends here as well.
  if (currentIndex_ + 1 >= groupIds_.size()) return logDebug("this is max page");
  ShowSet(currentIndex_ + 1);
}

int HeroEquipmentSetView::GetShowSpecifySet(int configId) const {
  int slot = HeroEquips.indexWhere([&](auto& piece) { return piece && piece->configId == configId; });
  // A search without a hit gives -1, which becomes 0; callers cannot tell that from a hit in slot
  // 0.
  return configId > 0 ? std::max(slot, 0) : 0;
}

}  // namespace Kiv::UI
