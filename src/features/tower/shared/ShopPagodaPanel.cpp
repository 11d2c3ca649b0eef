/*
 * Lists the goods of the tower's shop and keeps the time left until its renewal up to date.
 */
#include "features/tower/shared/ShopPagodaPanel.h"

#include "config/GameConfigMgr.h"
#include "core/GameContext.h"

namespace Kiv::UI {

void ShopPagodaPanel::Refresh() {
  UIShopArenaPanel::Refresh();
  List<Value> rows;
  for (const auto& [id, row] : GameConfigMgr::Instance()->config()->ShopPagoda) rows.add(row);
  ShopCommonItem::Fill(*this, shopCommonItems, Content, rows, OnBuy);
}

void ShopPagodaPanel::OnUpdate() {
  int64_t renewal = mvc->Find<AccountModel>()->GameAccount->flags->pagodaShopRefreshTime;
  // Both times are in milliseconds. When no text comes back, the last one stays on the screen.
  auto left = ShopRules::TimeLeftText(renewal - GameContext::Instance()->ServerTimeMills());
  if (left) TextTime->setText(*left);
}

}  // namespace Kiv::UI
