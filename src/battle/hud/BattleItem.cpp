/*
 * Fills the cell of a god that can be summoned: it covers the cell while the account's schedule
 * puts the summoning later than the server's time, and reports a tap on the icon together with the
 * cell's god.
 */
#include "battle/hud/BattleItem.h"

#include "core/GameContext.h"
#include "ui/widgets/Extentions.h"

void BattleItem::RefreshView() {
  using namespace Kiv;
  // Uncovered before the check for a god, or a cell without one would keep the cover of its last
  // content.
  CoolMask->node().setActive(false);
  auto god = Data().to<Ref<DAOGod>>();
  if (!god) return;
  auto summoned = GameContext::Instance()->Account()->FindSchedule(ScheduleTypes::SUMMONGOD);
  CoolMask->node().setActive(summoned && summoned->timeAt > GameContext::Instance()->ServerTimeMills());
  isCooldown = false;
  ImageExtentions::SetClick(Ref<Image>(Icon), {this, &BattleItem::OnIconClick});
}

void BattleItem::OnIconClick() { OnSelect(Data().to<engine::Ref<DAOGod>>()); }
