/*
 * Copies coins, gems and energy from the current account into three labels, at the start and
 * whenever Update is called.
 */
#include "features/home/for_scripts/TopResourcesBar.h"

#include "core/AccountModel.h"
#include "core/ClassExtentions.h"
#include "core/GameContext.h"
#include "ui/widgets/OnTap.h"

namespace Kiv::UI {

void TopResourcesBar::OnInitialize() {
  // The lambda reads OnBack at the tap, so a handler set after initialization still counts.
  OnTap(ButtonBack, {this, [this] { OnBack(); }});
  Update();
}

void TopResourcesBar::Update() {
  auto account = GameContext::Instance()->Account()->GameAccount;
  UpdateCoin(account->coin);
  UpdateGem(account->gem);
  UpdateEnergy(account->curEnergy);
}

void TopResourcesBar::UpdateCoin(int coin) { LabelCoin->setText(ToMNumber(coin)); }
void TopResourcesBar::UpdateGem(int gem) { LabelGem->setText(ToMNumber(gem)); }
void TopResourcesBar::UpdateEnergy(int energy) { LabelEnergy->setText(ToMNumber(energy)); }

}  // namespace Kiv::UI
