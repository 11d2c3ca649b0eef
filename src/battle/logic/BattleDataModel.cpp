/*
 * Picks a wave's buffs from the configured rows. The lists are not cleared, only spared
 * duplicates, and a buff without a mission (missionId 0) is listed but never active.
 */
#include "battle/logic/BattleDataModel.h"

#include "battle/logic/Neighbours.h"
#include "config/GameConfigMgr.h"

namespace Kiv::Models {

void BattleDataModel::GetWaveEnvironmentBuff(int waveId, List<int>& allBuff, List<int>& activeBuff) const {
  for (const Ref<ConfigMonsterHidden>& row : GameConfigMgr::Instance()->MonsterHiddens()) {
    if (row->stageId != waveId) continue;
    if (!allBuff.contains(row->id)) allBuff.add(row->id);
    bool isActive = row->missionId != 0 && mvc->Find<IMissionModel>()->IsMainDone(row->missionId);
    if (isActive && !activeBuff.contains(row->id)) activeBuff.add(row->id);
  }
}

}  // namespace Kiv::Models
