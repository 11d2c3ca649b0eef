/*
 * Covers a god with a mask while the time of the account's summoning schedule is still ahead of
 * the server's, and hands him to OnSelect when tapped.
 */
#include "battle/for_scripts/BattleItem.h"

#include "core/GameContext.h"
#include "ui/widgets/OnTap.h"

void BattleItem::RefreshView() {
  using namespace Kiv;
  // Comes before the early return, so an item without a god stays uncovered.
  CoolMask->node().setActive(false);
  auto god = shown();
  if (!god) return;
  auto summoned = GameContext::Instance()->Account()->FindSchedule(ScheduleTypes::SUMMONGOD);
  CoolMask->node().setActive(summoned && summoned->timeAt > GameContext::Instance()->ServerTimeMills());
  isCooldown = false;
  OnTap(Icon, {this, &BattleItem::OnIconClick});
}

void BattleItem::OnIconClick() { OnSelect(shown()); }
