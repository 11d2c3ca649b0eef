#include "features/equipment/ResolvePanels.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/FuncPanelType.h"
#include "features/equipment/EquipmentModel.h"
#include "features/equipment/SalvageRules.h"
#include "features/inventory/InventoryModel.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/messages/SoundNotifyArg.h"
#include "ui/cells/CommonSelectBox.h"
#include "ui/cells/ItemGrid.h"
#include "ui/widgets/LockedToggle.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

constexpr int nobleQuality = 3;

int qualityOf(const Ref<DAOEquipment>& piece) { return piece->Config() ? piece->Config()->bgColor : 0; }

Ref<ConfigBundleItem> itemEntry(int itemId, int count) {
  auto entry = make<ConfigBundleItem>();
  entry->itemType = RewardCategory::ITEM;
  entry->itemId = itemId;
  entry->itemNum = count;
  return entry;
}

}  // namespace

void ResolvePanel::OnInitialize() {
  OnTap(ButtonBack, {this, &ResolvePanel::_OnBack});
  toggleMgr_ = make<ToggleMgr>(List<Ref<UIToggle>>{ToggleEquip, ToggleRune});
  toggleMgr_->OnActive = {this, &ResolvePanel::OnToggleActive};
  auto cover = viewManager()->ShowView<LockedToggle>();
  cover->parent = &ToggleRune->node();
  cover->onComplete = {this, &ResolvePanel::OnCoverShown};
}

void ResolvePanel::OnCoverShown(LockedToggle& cover) {
  cover.SetupWithFunctionID(FunctionID::FUNCTION_ID_CRAFTING_READJUST, toggleMgr_);
}

void ResolvePanel::OnShown() {
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::RESOLVE_PANEL);
}

// The list

void ResolveEquipPanel::OnInitialize() {
  ItemScroller->ItemPrototype<CommonSelectBox>();
  ItemScroller->OnItemActive.set({this, &ResolveEquipPanel::OnItemActive});
  OnTap(ButtonResolve, {this, &ResolveEquipPanel::DoResolveEquip});
  OnTap(ButtonAuto, {this, [this] { OnShowOptPanel(); }});
  load();
}

/// The plainest first.
void ResolveEquipPanel::load() {
  auto pieces = mvc->Find<EquipmentModel>()->FindInventoryEquipments(EquipSlotEnum::NONE, DressType::equip);
  pieces.sort([](auto& a, auto& b) { return InventoryModel::SortEquipment(a, b) > 0; });
  UpdateEquipScrollview(pieces);
}

void ResolveEquipPanel::UpdateEquipScrollview(const List<Ref<DAOEquipment>>& list) {
  auto rows = list.where([](auto& piece) {
    return !piece->forLock && !piece->isFashion() && CanBeSalvaged(*piece);
  });
  rows.resize(GridCells(list.size()));
  ItemScroller->Fill(rows);
}

void ResolveEquipPanel::OnItemActive(IUIScrollItem& cell, bool active) {
  auto piece = dynamic_cast<CommonSelectBox&>(cell).Item().to<Ref<DAOEquipment>>();
  if (!piece) return;
  checkedEquipList_.remove(piece);
  if (active) checkedEquipList_.add(piece);
  CalCulateProduct();
}

void ResolveEquipPanel::DoAuotSelect(const List<int>& qualities) {
  checkedEquipList_.clear();
  const List<Value>& rows = ItemScroller->GetDatas();
  for (int i = 0; i < rows.size(); ++i) {
    auto piece = rows[i].to<Ref<DAOEquipment>>();
    bool isWanted = piece && qualities.contains(qualityOf(piece));
    ItemScroller->SetActiveItem(i, isWanted);
    if (isWanted) checkedEquipList_.add(piece);
  }
  CalCulateProduct();
}

// What is left of them

/// What the piece is made of, and all that went into enhancing it.
List<Ref<ConfigBundleItem>> ResolveEquipPanel::GetProduct(const Ref<DAOEquipment>& equipment) const {
  auto row = equipment->Config();
  if (!row) return {};
  List<Ref<ConfigBundleItem>> entries;
  for (int i = 0; i < std::min(row->decomposeType.size(), row->decomposeNum.size()); ++i)
    entries.add(itemEntry(row->decomposeType[i], row->decomposeNum[i]));
  for (const auto& [level, cost] : tables().EnhanceCosts)  // a server may say any level
    if (level >= 1 && level <= equipment->enhanceLevel) entries.add(itemEntry(cost->material, cost->num));
  return entries;
}

void ResolveEquipPanel::CalCulateProduct() {
  productDic_.clear();
  for (auto& piece : checkedEquipList_)
    for (auto& entry : GetProduct(piece)) {
      if (!productDic_.has(entry->itemId)) productDic_.set(entry->itemId, itemEntry(entry->itemId, 0));
      productDic_[entry->itemId]->itemNum += entry->itemNum;
    }
  ShowProduct();
}

void ResolveEquipPanel::ShowProduct() {
  auto products = productDic_.values();
  items_.Fill(*this, GetDependency(CommonSimpleBox::LayoutPath), ResultGrid, products);
  for (int i = 0; i < products.size(); ++i) items_[i]->RefreshFirstCell(products[i]);
}

// Doing it

void ResolveEquipPanel::DoResolveEquip() {
  NotifyHelper::Send(GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>("Wex_SE134"));
  bool hasNoble = checkedEquipList_.any([](auto& piece) { return qualityOf(piece) >= nobleQuality; });
  OnResolve(checkedEquipList_.map([](auto& piece) { return piece->id; }), hasNoble);
}

void ResolveEquipPanel::PlayResolveEffect() {
  for (auto& cell : ItemScroller->GetActiveItems()) cell.to<CommonSelectBox>()->PlayEffect();
}

void ResolveEquipPanel::AfterResolveEquip() {
  checkedEquipList_.clear();
  load();
  CalCulateProduct();
}

}  // namespace Kiv::UI
