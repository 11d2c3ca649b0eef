/*
 * The OK button and the enter key both hand the field's text to OnEnterName, while cancel closes
 * the view directly. RefreshView puts the old name into the field and decides whether a price is
 * shown.
 */
#include "ui/dialogs/SettingRenamePopUp.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/ConfigConstants.h"
#include "core/UtilTools.h"
#include "ui/widgets/EnterKey.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void SettingRenamePopUp::OnInitialize() {
  OnTap(BtnOk, {this, &SettingRenamePopUp::OnEditEnd});
  OnTap(BtnCancel, {this, [this] { viewManager()->CloseView(Ref<SettingRenamePopUp>(this)); }});
  OnEnterKey(*InputName, {this, &SettingRenamePopUp::OnEditEnd});
}

/// Typing replaces the old name.
void SettingRenamePopUp::OnShown() {
  InputName->focus();
  InputName->select(0, int(InputName->text().size()));
}

void SettingRenamePopUp::OnEditEnd() { OnEnterName(InputName->value()); }

void SettingRenamePopUp::RefreshView() {
  InputName->setText(Data().text());
  auto account = IsAccountChange ? mvc->Find<AccountModel>()->GameAccount : nullptr;
  // A price needs all of these: the player's own name, an account with flags, and a rename count
  // above 0.
  bool costs = account && account->flags && account->flags->renameCount > 0;
  PayGroup->setActive(costs);
  if (!costs) return;
  int price = GameConfigMgr::Instance()->GlobalParam(ConfigConstants::ACCOUNT_RENAME_PAY);
  Pay->setText(PriceText(Currency::GEM, price));
}

}  // namespace Kiv::UI
