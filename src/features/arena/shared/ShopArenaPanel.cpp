/*
 * Fills the arena shop page from the ShopArena rows of the config and counts down to the next
 * season. OnInitialize has to read the season times before the first OnUpdate, which computes the
 * countdown from them.
 */
#include "features/arena/shared/ShopArenaPanel.h"

#include "config/GameConfigMgr.h"
#include "core/ConfigConstants.h"
#include "core/GameContext.h"
#include "features/arena/ArenaRules.h"

namespace Kiv::UI {

void ShopArenaPanel::OnInitialize() {
  SetPvpRefreshTime();
  EnableUpdateHook();
}

void ShopArenaPanel::SetPvpRefreshTime() {
  pvpStartTime = GameConfigMgr::Instance()->GlobalParam(ConfigConstants::PVP_SHOP_OPEN_TIME);
  pvpWeekTime = GameConfigMgr::Instance()->GlobalParam(ConfigConstants::PVP_SHOP_REFRESH_TIME);
}

void ShopArenaPanel::Refresh() {
  UIShopArenaPanel::Refresh();
  CreateShopGemItem();
}

void ShopArenaPanel::CreateShopGemItem() {
  List<Value> rows;
  for (const auto& [id, row] : GameConfigMgr::Instance()->config()->ShopArena) rows.add(row);
  ShopCommonItem::Fill(*this, shopCommonItems, Content, rows, OnBuy);
}

void ShopArenaPanel::OnUpdate() {
  int before = PvpRefreshTime;
  int64_t now = GameContext::Instance()->ServerTimeMills() / 1000;
  PvpRefreshTime = ArenaRules::SeasonLeft(now, pvpStartTime, pvpWeekTime);
  if (PvpRefreshTime == before) return;
  TextTime->setText(ShopRules::TimeLeftText(int64_t(PvpRefreshTime) * 1000).orElse(""));
  // The countdown falls until a season ends, then jumps up. With pvpWeekTime at 100, going from 1
  // to 100 is a rise of 99, above 50. The first update starts from 0 and is not counted.
  bool isNewSeason = before > 0 && PvpRefreshTime - before > pvpWeekTime / 2;
  if (isNewSeason) OnRefreshArena();
}

}  // namespace Kiv::UI
