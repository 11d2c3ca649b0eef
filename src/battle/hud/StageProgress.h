#pragma once
#include "config/GameConfigMgr.h"
#include "core/AccountModel.h"
#include "core/GameContext.h"

namespace Kiv::Battle3 {

/// Whether the player has won a stage of the easy story. What new players do not see yet hangs on this.
inline bool WasStagePlayed(int island, int stage) {
  auto row = GameConfigMgr::Instance()->FindConfigStage(island, int(StageLevel::EASY), stage);
  auto account = GameContext::Instance()->Account();
  return row && account && account->GameAccount->stageList.any([&](const Ref<DAOStage>& won) {
    return won->configId == row->id;
  });
}

}  // namespace Kiv::Battle3
