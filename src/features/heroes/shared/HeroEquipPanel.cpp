#include "features/heroes/shared/HeroEquipPanel.h"

#include "core/GameConstants.h"
#include "features/equipment/EquipmentModel.h"
#include "ui/cells/ItemGrid.h"
#include "ui/widgets/ListPlace.h"

namespace Kiv::UI {

namespace {

/// Whether the hero wears something where this piece belongs.
bool isTaken(const DAOHero& hero, DAOEquipment& piece) {
  auto& worn = piece.isFashion() ? hero.clothesIds : hero.equipmentIds;
  int slot = piece.Config()->GetEquipPosition();
  return worn.hasIndex(slot) && !worn[slot].empty();
}

}  // namespace

void HeroEquipPanel::OnInitialize() {
  equipToggle_ = make<ToggleMgr>(EquipToggles.all());
  equipToggle_->OnActive = {this, &HeroEquipPanel::OnToggleActive};
  ItemScroller->ItemPrototype<InventoryItem>();
  ItemScroller->OnItemActive.set({this, &HeroEquipPanel::OnItemActive});
  if (auto hint = node().child("ItemScroller/More")) hint_ = hint->component<Text>();
  if (hint_) hintText_ = hint_->text();
}

void HeroEquipPanel::ChangeToggleActive() {
  if (!OnCheckSlotClick) return;
  std::string wanted = OnCheckSlotClick();
  equipToggle_->Active(EquipToggles[SelectTabIndex]);
  ActiveEquip(wanted);
}

// The list

void HeroEquipPanel::OnToggleActive(const Ref<UIToggle>& /*toggle*/, int index) {
  OnCloseInfo();
  SelectTabIndex = index;
  UpdateEquipScrollview(piecesFor(index));
  bool isFashion = SelectDressType == DressType::fashion;
  Title->setText(isFashion ? "TEXT_DRESS_LIST_TITLE" : "TEXT_EQUIPMENT_LIST_TITLE");
  if (hint_) hint_->setText(isFashion ? "TEXT_OUTFITS_FROM" : hintText_);
}

List<Ref<DAOEquipment>> HeroEquipPanel::piecesFor(int tab) const {
  auto slot = tab == 0 ? EquipSlotEnum::NONE : EquipSlotEnum(tab - 1);
  auto model = mvc->Find<EquipmentModel>();
  auto wearer = hero();
  auto pieces =
      wearer ? model->FindEquipment(slot, GameConstants::JobWeapon(wearer->jobCategory), SelectDressType)
             : model->FindEquipment(slot, SelectDressType);
  for (auto& piece : pieces) piece->IsReplaced = piece->forEquip || (wearer && isTaken(*wearer, *piece));
  pieces.sort([&](auto& a, auto& b) { return CompareEquipment(a, b) < 0; });
  return pieces;
}

/// The same list again, as after each change of the hero, stays where it is.
void HeroEquipPanel::UpdateEquipScrollview(const List<Ref<DAOEquipment>>& items) {
  auto pieces = items.where([&](auto& piece) { return bShowEquipped || !piece->forEquip; });
  std::tuple wanted(hero() ? hero()->id : "", SelectDressType, SelectTabIndex);
  if (std::exchange(listed_, wanted) == wanted)
    RenewRows(*ItemScroller, PaddedGrid(InShownOrder(pieces, *ItemScroller)));
  else
    ItemScroller->Fill(PaddedGrid(pieces));
}

void HeroEquipPanel::Renew() {
  auto chosen = ItemScroller->GetActiveItemData();
  if (SelectTabIndex < 0) return;
  UpdateEquipScrollview(piecesFor(SelectTabIndex));
  if (chosen.none()) return;
  int row = ItemScroller->GetDatas().indexOf(chosen);
  if (row < 0) return OnCloseInfo();
  ItemScroller->SetActiveItem(row, true);
  selecteItem_ = ItemScroller->GetItemByIndex(row).to<InventoryItem>();
}

/// What the hero wears himself first, then what is worn, locked, noble, new.
int HeroEquipPanel::CompareEquipment(const Ref<DAOEquipment>& a, const Ref<DAOEquipment>& b) const {
  auto wearer = hero();
  auto rank = [&](const Ref<DAOEquipment>& piece) {
    auto row = piece->Config();
    return std::tuple(
        !(wearer && piece->ownerHero == wearer->id), !piece->forEquip, !piece->forLock,
        row ? -row->bgColor : 0, row ? -row->star : 0, !piece->IsNew, piece->configId);
  };
  auto rankA = rank(a), rankB = rank(b);
  return rankA < rankB ? -1 : rankB < rankA ? 1 : 0;
}

// The chosen piece. It counts as seen when the player turns to another one.

void HeroEquipPanel::OnItemActive(IUIScrollItem& cell, bool isActive) {
  Ref<InventoryItem> view = dynamic_cast<InventoryItem*>(&cell);
  auto piece = view->Item().to<DAOEquipment>();
  if (!piece) return;
  if (!isActive) return OnCloseInfo();
  OnShowInfo(piece, EquipSlotEnum(piece->Config()->GetEquipPosition()));
  SetItemAsOld();
  selecteItem_ = view;
  selecteItemData_ = piece;
}

void HeroEquipPanel::SetItemAsOld() {
  MarkSeen(std::exchange(selecteItemData_, {}), std::exchange(selecteItem_, {}));
}

void HeroEquipPanel::UpdateScrollerData() {
  for (auto& cell : ItemScroller->GetItems()) cell->Refresh();
}

void HeroEquipPanel::ActiveEquip(const std::string& id) {
  if (id.empty()) return;
  auto cell = ItemScroller->GetItems().find([&](const Ref<IUIScrollItem>& each) {
    auto piece = each.to<InventoryItem>()->Item().to<DAOEquipment>();
    return piece && piece->id == id;
  });
  if (cell) cell.to<InventoryItem>()->OnItemClick();
}

void HeroEquipPanel::SelectItemAndScroll(const std::string& equipmentId) { StartTask(scrollTo(equipmentId)); }

Task<> HeroEquipPanel::scrollTo(std::string id) {
  auto chosen = selecteItemData_;
  co_await seconds(0.4f);                     // the panel is still coming
  if (selecteItemData_ != chosen) co_return;  // the player was quicker
  const List<Value>& rows = ItemScroller->GetDatas();
  int row = rows.indexWhere([&](const Value& each) {
    auto piece = each.to<Ref<DAOEquipment>>();
    return piece && piece->id == id;
  });
  if (row < 0) co_return;
  ShowRow(*ItemScroller, row);
  int pages = row / std::max(ItemScroller->RowCount * ItemScroller->ColCount, 1);
  co_await seconds(0.1f * float(pages));  // at least a frame, in which its cell is made
  ActiveEquip(id);
}

}  // namespace Kiv::UI
