#include "features/inventory/InventoryPanel.h"

#include "core/AccountModel.h"
#include "core/ClassExtentions.h"
#include "core/FuncPanelType.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "framework/mvc/MVCContext.h"
#include "ui/cells/ItemGrid.h"
#include "ui/widgets/ListPlace.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void InventoryPanel::OnInitialize() {
  OnTap(BtnClose, {this, &InventoryPanel::CloseView});
  OnTap(BtnGem, {this, [this] { onAddResource(Currency::GEM); }});
  OnTap(BtnCoin, {this, [this] { onAddResource(Currency::COIN); }});
  OnTap(BtnEnergy, {this, [this] { onAddResource(Currency::ENERGY); }});

  tabs_ = make<ToggleMgr>(ToggleGroup.all());
  tabs_->OnActive = {this, &InventoryPanel::OnTabActive};
  ItemScroller->ItemPrototype<InventoryItem>();
  ItemScroller->OnItemActive.set({this, &InventoryPanel::OnItemActive});
  NotifyHelper::Send(GameNotifyIds::PANEL_LOADING_COMPLETE, FuncPanelType::INVENTORY_PANEL);
  RefreshTopResourcesBar();
}

void InventoryPanel::RefreshTopResourcesBar() {
  auto account = mvc->Find<AccountModel>()->GameAccount;
  TxtCoin->setText(ToMNumber(account->coin));
  TxtEnergy->setText(ToMNumber(account->curEnergy));
  TxtGem->setText(ToMNumber(account->gem));
}

// The grid

void InventoryPanel::OnTabActive(const Ref<UIToggle>& toggle) {
  currTab = InventoryTab(parseNumber<int>(toggle->Data).orElse(0));
  OnChangeTab(currTab);
}

void InventoryPanel::UpdateItems(const List<Ref<DAOItemBase>>& items, bool keepPosition) {
  if (keepPosition)
    renewItems(InShownOrder(items, *ItemScroller));
  else
    ItemScroller->Fill(PaddedGrid(items), true);
  if (!items.empty()) return;
  for (const Ref<Node>& pane : RightPanel->children()) pane->setActive(pane == BlankPanel);
}

void InventoryPanel::TurnTo(InventoryTab tab, const Ref<DAOItemBase>& entry) {
  std::string number = std::to_string(int(tab));
  tabs_->Active(tabs_->toggles().find([&](const Ref<UIToggle>& toggle) { return toggle->Data == number; }));
  int row = ItemScroller->GetDatas().indexOf(entry);
  if (row < 0) return;  // it is gone
  ShowRow(*ItemScroller, row);
  if (auto cell = ItemScroller->GetItemByIndex(row)) cell->Click();
}

void InventoryPanel::renewItems(const List<Ref<DAOItemBase>>& items) {
  int place = ItemScroller->GetDatas().indexOf(lastSelecteItem_);
  int chosen = items.indexOf(lastSelecteItem_);
  if (chosen < 0) chosen = std::clamp(place, 0, std::max(items.size() - 1, 0));
  RenewRows(*ItemScroller, PaddedGrid(items));
  lastSelecteItem_ = items.empty() ? nullptr : items[chosen];
  if (!lastSelecteItem_) return;
  ItemScroller->SetActiveItem(chosen, true);
  lastSelecteItemView_ = ItemScroller->GetItemByIndex(chosen).to<InventoryItem>();
  showInfo(lastSelecteItem_);
}

Ref<InventoryItem> InventoryPanel::FindInventoryItem(int configId) const {
  auto cell = ItemScroller->GetItems().find([&](const Ref<IUIScrollItem>& each) {
    auto item = each.to<InventoryItem>()->Item();
    return item && item->configId == configId;
  });
  return cell.to<InventoryItem>();
}

// The chosen entry. It counts as seen when the player turns to another one.

void InventoryPanel::OnItemActive(IUIScrollItem& cell, bool isActive) {
  Ref<InventoryItem> view = dynamic_cast<InventoryItem*>(&cell);
  auto item = view->Item();
  if (!isActive || !item) return;
  showInfo(item);
  SetItemAsOld();
  lastSelecteItemView_ = view;
  lastSelecteItem_ = item;
}

void InventoryPanel::SetItemAsOld() {
  MarkSeen(std::exchange(lastSelecteItem_, {}), std::exchange(lastSelecteItemView_, {}));
}

void InventoryPanel::showInfo(const Ref<DAOItemBase>& item) {
  if (auto equip = item.to<DAOEquipment>())
    ShowEquipInfo(equip);
  else
    ShowItemInfo(item.to<DAOItem>());
}

void InventoryPanel::ShowEquipInfo(const Ref<DAOEquipment>& equip) {
  if (!equipPanel_) {
    equipPanel_ = InstantiateViewComponent<InventoryEquipPanel>(
        GetDependency("UI/Inventory/InventoryEquipPanel"), RightPanel);
    equipPanel_->OnSale = OnSaleItem;
    equipPanel_->OnUpgrade = OnEquipUpgrade;
    equipPanel_->OnResolve = OnEquipResolve;
    equipPanel_->OnEquipPutOn = OnEquipPutOn;
  }
  showPane(equipPanel_, equip);
}

void InventoryPanel::ShowItemInfo(const Ref<DAOItem>& item) {
  if (item->Category() == GlobalCategory::EQUIP_FRAGMENT) return ShowFragmentInfo(item);
  if (!itemPanel_) {
    itemPanel_ = InstantiateViewComponent<InventoryItemPanel>(
        GetDependency("UI/Inventory/InventoryItemPanel"), RightPanel);
    itemPanel_->OnSale = OnSaleItem;
    itemPanel_->OnSocket = OnSocketRune;
    itemPanel_->OnUse = OnItemUse;
  }
  showPane(itemPanel_, item);
}

void InventoryPanel::ShowFragmentInfo(const Ref<DAOItem>& item) {
  if (!fragPanel_) {
    fragPanel_ = InstantiateViewComponent<InventoryEquipFragmentPanel>(
        GetDependency("UI/Inventory/InventoryEquipFragmentPanel"), RightPanel);
    fragPanel_->OnCombine = OnCombineEquip;
  }
  showPane(fragPanel_, item);
}

void InventoryPanel::showPane(const Ref<MVCViewBase>& pane, Value data) {
  for (const Ref<Node>& each : RightPanel->children()) each->setActive(each == pane->root());
  pane->SetData(std::move(data));
  pane->Refresh();
}

void InventoryPanel::CloseView() {
  SetItemAsOld();
  onClose();
}

}  // namespace Kiv::UI
