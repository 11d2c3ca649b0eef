#include "features/stages/for_scripts/BattlePveController.h"

#include "framework/messages/GameNotifyIds.h"

void Kiv::Battle3::BattlePveController::OnRegister() {
  notifier->AddNotify(
      GameNotifyIds::REQUEST_PVE_BATTLE_START, {this, &BattlePveController::OnRequestPveBattleStart});
}
