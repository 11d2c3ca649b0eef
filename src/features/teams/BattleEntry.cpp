/*
 * Checks whether a battle may begin and, if so, sends the notification that asks for it. The
 * caller names the price, which is only compared with what the account holds; nothing is deducted
 * here.
 */
#include "features/teams/BattleEntry.h"

#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/GameEnums.h"
#include "features/stages/QuestModel.h"
#include "features/stages/shared/IHiddenStageCheck.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyHelper.h"
#include "ui/dialogs/Ask.h"

namespace Kiv::Controllers {

void BattleEntry::Arena(int energy) const {
  // Arena matches are measured against arenaEnergy, not against the curEnergy that hasEnergy
  // reads.
  if (mvc_->Find<AccountModel>()->GameAccount->arenaEnergy < energy)
    return Ask::Tell("TEXT_ARENA_LESS_ENERGY");
  NotifyHelper::Send(GameNotifyIds::C2S_ARENA_MATCH);
}

void BattleEntry::Stage(int id, int energy) const {
  if (!hasEnergy(energy)) return;
  auto row = GameConfigMgr::Instance()->FindConfigStage(id);
  if (!mvc_->Find<QuestModel>()->CheckStageOpen(StageLevel(row->level), row->island, row->stage))
    return Ask::Tell("TEXT_QUEST_UNLOCK_STAGE");
  NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, BattleType::PVE, id);
}

// Takes no price, so a caller that wants one paid asks hasEnergy first.
void BattleEntry::HiddenStage(const Ref<ConfigQuestHidden>& row) const {
  if (mvc_->Find<IHiddenStageCheck>()->CheckHideLevelWar(row))
    NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, BattleType::HIDELEVEL, row->id);
}

void BattleEntry::Dungeon(int id, int energy) const {
  if (hasEnergy(energy)) NotifyHelper::Send(GameNotifyIds::REQUEST_BATTLE_START, BattleType::DUNGEON, id);
}

bool BattleEntry::hasEnergy(int energy) const {
  // Having exactly the price is enough: with a price of 5, 5 passes and 4 does not.
  if (energy <= mvc_->Find<AccountModel>()->GameAccount->curEnergy) return true;
  Ask::Tell("TEXT_ENERGY_NOT_ENOUGH");
  return false;
}

}  // namespace Kiv::Controllers
