/*
 * Switches the sign's image to clip 0 for an enemy, otherwise 1; OnInitialize must come first.
 */
#include "battle/for_scripts/BattleTargetArrow.h"

namespace UI::Battle {

void BattleTargetArrow::OnInitialize() { clip = node().component<UIImageClip>(); }

void BattleTargetArrow::SetEnemy(bool isEnemy) { clip->ChangeClipByIndex(isEnemy ? 0 : 1); }

}  // namespace UI::Battle
