/*
 * Connects the message that requests a PVE battle to OnRequestPveBattleStart once the controller
 * is registered.
 */
#include "features/stages/BattlePveController.h"

#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"

ENGINE_CLASS(Kiv::Battle3::BattlePveController, (), ())

void Kiv::Battle3::BattlePveController::OnRegister() {
  notifier->AddNotify(
      GameNotifyIds::REQUEST_PVE_BATTLE_START, {this, &BattlePveController::OnRequestPveBattleStart});
}
