/*
 * Passes the stages of the battle on to the panel's controller. All jobs but UIResultJob complete
 * in their Enter, so the sequence does not wait for what the panel shows.
 */
#include "battle/jobs/UIJobs.h"

#include "battle/hud/BattleUIController.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Battle3 {

// Defined here because the header only declares BattleUIController.
Ref<BattleUIController> UIJobBase::controller() { return found(controller_); }

void UIGameStartJob::Enter() {
  IsComplete = true;
  controller()->OnGameStart();
}

void UIBattleStartJob::Enter() {
  IsComplete = true;
  controller()->OnBattleStart();
}

void UIBattleStartEffectJob::Enter() {
  IsComplete = true;
  controller()->OnBattleStartAnimation();
}

void UIRoundStartJob::Enter() {
  IsComplete = true;
  controller()->OnRoundStart();
}

void UIRoundCastJob::Enter() {
  IsComplete = true;
  controller()->OnRoundCast();
}

void UIRoundOverJob::Enter() {
  IsComplete = true;
  controller()->OnRoundOver();
}

void UIBattleOverJob::Enter() {
  controller()->OnBattleOver();
  IsComplete = true;
}

void UIGameOverJob::Enter() {
  IsComplete = true;
  controller()->OnGameOver();
}

// IsComplete stays false and the inherited Update does nothing, which keeps the sequence at this
// job.
void UIResultJob::Enter() { notifier->SendNotify(GameNotifyIds::REQUEST_BATTLE_FINISH); }

}  // namespace Kiv::Battle3
