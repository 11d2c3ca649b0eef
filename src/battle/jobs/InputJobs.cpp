/*
 * Lets the behaviour tree, the guide, the player's panel or a developer provide the move of a
 * turn. Each job decides in its Enter whether the turn concerns it and completes there if not;
 * what they share is the input in the battle model, which InputConfirmJob sends and then clears.
 */
#include "battle/jobs/InputJobs.h"

#include "battle/hud/BattleUIController.h"
#include "battle/playback/BattleMsgID.h"
#include "core/GameContext.h"

namespace Kiv::Battle3 {
namespace {

bool isDeclined(const BattleModel& model) {
  return model.inputOption == BattleInputType::Skip || model.inputOption == BattleInputType::Error;
}

}  // namespace

void BtRoundInputJob::Enter() {
  BattleModel& model = *battleModel();
  startTime = GameContext::Instance()->ServerTimeMills();
  if (model.ShouldSkipInput()) model.InputSkip();
  IsComplete = !model.IsChoiceWanted() || model.IsPlayersInput() || model.isDebugInput();
  if (!IsComplete) notifier->SendNotify(BattleMsgID::RUN_CAST_BT);
}

void BtRoundInputJob::Update() {
  BattleModel& model = *battleModel();
  // A skill without a target is no move yet. A skip, an error or giving up ends the wait with
  // neither.
  IsComplete = (model.castSkill && model.targetSlot) || isDeclined(model) || model.HasGivenUp();
  if (IsComplete) model.inputTimeDuration = GameContext::Instance()->ServerTimeMills() - startTime;
}

void DramaRoundInoutJob::Enter() {
  const BattleModel& model = *battleModel();
  IsComplete =
      !model.IsChoiceWanted() || model.caster->inputType == ActorInputType::BehaviourTree ||
      model.isDebugInput();
  if (!IsComplete) Controller()->OnRoundInput();
}

/// The player may have switched automatic play on since it was asked: then it takes what he is offered.
void UIRoundInputJob::Enter() {
  const BattleModel& model = *battleModel();
  bool isChosen = model.inputOption != BattleInputType::None;
  IsComplete =
      !model.IsChoiceWanted() || model.caster->inputType != ActorInputType::Player || model.isDebugInput() ||
      isChosen;
  if (IsComplete) return;
  controller()->OnRoundInput();
  // Without a usable skill or target OnRoundInput has completed the input and skipped already;
  // completing it again would set the option back to Cast.
  if (model.isAutoInput && !controller()->IsInputComplete) controller()->InputComplete();
}

void UIRoundInputJob::Update() { IsComplete = controller()->IsInputComplete || battleModel()->HasGivenUp(); }

/// Only developer builds have this input.
void UIDebugRoundInputJob::Enter() {
  IsComplete = !BattleModel::isDebugInput() || battleModel()->HasGivenUp() || !found(input_);
  if (!IsComplete) input_->OnRoundInput();
}

void InputConfirmJob::Enter() {
  BattleModel& model = *battleModel();
  PerformanceResult move = model.Move();
  // Must come before InputClear, while the target is still there. SelectDefaultTarget begins with
  // it on the caster's next turn.
  if (move.type == BattleInputType::Cast) model.lastCastTarget.set(move.caster, model.targetSlot);
  guard(this, "the move", [&] { model.dataProvider->SendPerformanceComplete(move); });
  IsComplete = true;
  model.InputClear();
}

}  // namespace Kiv::Battle3
