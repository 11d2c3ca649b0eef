/*
 * Shows which building is to be removed and runs OnComfirm once when the player agrees, then
 * closes itself.
 */
#include "features/home/BuildingDestroyDialog.h"

#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void BuildingDestroyDialog::OnInitialize() {
  OnTap(yesButton, {this, &BuildingDestroyDialog::BtnOnclick});
  OnTap(BtnClose, {this, [this] { viewManager()->CloseView(*this); }});
}

void BuildingDestroyDialog::SetViewInfo(
    const std::string& title, int iconId, const std::string& name, const std::string& button) {
  tile->setText(title);
  NameDecs->setText(name);
  BtnText->setText(button);
  ShowIcon(icon, iconId);
}

void BuildingDestroyDialog::BtnOnclick() {
  if (!OnComfirm) return;
  // Emptied before the call, so a second tap finds nothing to run.
  std::exchange(OnComfirm, {})();
  viewManager()->CloseView(*this);
}

}  // namespace Kiv::UI
