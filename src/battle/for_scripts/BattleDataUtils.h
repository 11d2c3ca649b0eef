#pragma once
#include "battle/logic/BattleDisplayInfo.h"

namespace Kiv::Battle3 {

enum class HeroSkillSet : int { Pve = 1, PvpAttack = 2, PvpDefend = 3 };

/// Entries of a set-up in the older way, for scripts: without trees and cool-downs, with other numbers of
/// skill slots, and heroes as bare as their level's row. None when the tables lack a row.
struct BattleDataUtils {
  static Ref<SyncMsgActorEntry> NewMonsterInitMsgEntry(int monsterId, int pos, int wave, int camp);
  static Ref<SyncMsgActorEntry> NewHeroInitMsgEntry(
      const Ref<DAOHero>& hero, HeroSkillSet skillSet, int pos, int wave, int camp);
};

}  // namespace Kiv::Battle3
