/*
 * Fills two dialogs about chests: one in which the player picks as many things as the chest gives,
 * and one that lists rewards. Each tap on a cell goes through OnItemSelect, which keeps the list
 * of chosen cells, their marks, the receive button and the texts in step. Confirming hands the
 * chosen places to OnReceive and does not close the dialog itself.
 */
#include "features/inventory/BundleDialogs.h"

#include "assets/Addresses.h"
#include "ui/widgets/ComeIn.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

namespace {

/// None where the layout has no such text.
Ref<Text> labelIn(const Node& dialog, const char* name) {
  auto place = dialog.child(name);
  return place ? place->component<Text>() : nullptr;
}

}  // namespace

void SelectBundleDlg::OnInitialize() {
  OnTap(BtnClose, {this, [this] { OnClose(); }});
  OnTap(BtnReceive, {this, &SelectBundleDlg::OnReceiveClick});
  BtnReceive->setInteractable(false);
}

void SelectBundleDlg::RefreshView() {
  auto bundle = shown();
  if (!bundle) return;
  config_ = bundle;
  items_.Fill(*this, GetDependency("UI/Common/CommonConfigItem"), Content, bundle->items);
  for (auto& cell : items_.all()) cell->OnSelect = {this, &SelectBundleDlg::OnItemSelect};
}

void SelectBundleDlg::OnItemSelect(CommonConfigItem& cell) {
  auto mark = [](const Ref<CommonConfigItem>& each, bool isActive) { each->IsActive(isActive); };
  Ref<CommonConfigItem> tapped = &cell;
  // A second tap on a chosen cell takes the choice back.
  if (saleCache_.remove(tapped)) {
    mark(tapped, false);
  } else {
    if (config_->amount == 1 && !saleCache_.empty()) {  // a single choice moves
      mark(saleCache_.first(), false);
      saleCache_.clear();
    }
    if (saleCache_.size() < config_->amount)
      mark(saleCache_.add(tapped), true);
    else
      logDebug(format("you only can select {0}", config_->amount));
  }
  // With an amount of 2, one marked cell leaves the button dead and the second wakes it.
  BtnReceive->setInteractable(saleCache_.size() == config_->amount);
  tellChoice();
}

void SelectBundleDlg::tellChoice() {
  auto faces = saleCache_.map([](const Ref<CommonConfigItem>& each) { return ItemFace::Of(each->Item); });
  auto names = faces.map([](const ItemFace& each) { return each.name; });
  if (auto title = labelIn(node(), "Title")) {
    // Read once, before the first overwrite, so that the layout's own title can return when the
    // last choice is withdrawn.
    if (!question_) question_ = title->text();
    title->setText(names.empty() ? *question_ : join(names, ", "));
  }
  if (auto use = labelIn(node(), "Use")) use->setText(faces.empty() ? "" : faces.last().desc);
}

void SelectBundleDlg::OnReceiveClick() {
  // Places are those among all cells, in the order of the taps: the third cell, then the first,
  // gives "2", "0".
  OnReceive(ItemID, saleCache_.map([&](const Ref<CommonConfigItem>& cell) {
    return std::to_string(items_.all().indexOf(cell));
  }));
}

void BundlePopUp::OnInitialize() {
  OnTap(ButtonSure, {this, [this] { viewManager()->CloseView(*this); }});
}

void BundlePopUp::RefreshView() {
  if (Data().none()) return;
  items_.Fill(*this, GetDependency(Addresses::CommonItemBox), ItemGroup, shown());
  ComeInTurn(items_.all());
}

}  // namespace Kiv::UI
