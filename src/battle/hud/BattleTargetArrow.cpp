#include "battle/hud/BattleTargetArrow.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(UI::Battle::BattleTargetArrow, (engine::View), ())

namespace UI::Battle {

void BattleTargetArrow::OnInitialize() { clip = node().component<UIImageClip>(); }

void BattleTargetArrow::SetEnemy(bool isEnemy) { clip->ChangeClipByIndex(isEnemy ? 0 : 1); }

}  // namespace UI::Battle
