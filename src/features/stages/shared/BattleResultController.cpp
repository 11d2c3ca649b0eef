#include "features/stages/shared/BattleResultController.h"

#include "features/tracking/shared/BattleEvents.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Controllers {

void BattleResultController::OnRegister() {
  fightModel = mvc->Find<Battle3::BattleModel>();
  accountModel = mvc->Find<AccountModel>();
}

void BattleResultController::trackClick(const std::string& button, BattleResultType result) {
  auto display = battle<Battle3::BattlePveDisplayInfo>();
  auto click = make<NSThirdSDK::BattleClickNotify>();
  click->battleType = display->battleType;
  click->chapter = display->cfgWaveInfo->islandId;
  click->stage = display->cfgWaveInfo->stageId;
  click->level = display->cfgWaveInfo->level;
  click->result = result;
  click->button = button;
  notifier->SendNotify(GameNotifyIds::TRACEK_EVENT_BATTLE_CLICK, click);
}

}  // namespace Kiv::Controllers
