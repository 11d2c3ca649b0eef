#include "battle/jobs/InputJobs.h"

#include "battle/hud/BattleUIController.h"
#include "battle/playback/BattleMsgID.h"
#include "core/GameContext.h"

namespace Kiv::Battle3 {
namespace {

bool isChoiceWanted(const BattleModel& model) { return !model.ShouldSkipInput() && !model.HasGivenUp(); }

bool isDeclined(const BattleModel& model) {
  return model.inputOption == BattleInputType::Skip || model.inputOption == BattleInputType::Error;
}

/// The logic was told at once that the player gives up. It is told again only when it has gone on regardless.
PerformanceResult moveOf(const BattleModel& model) {
  if (model.HasGivenUp())
    return {.type = model.dataProvider->HasMissedGiveUp() ? BattleInputType::GiveUp : BattleInputType::None};
  if (model.ShouldSkipInput()) return {};
  return {
      .type = model.inputOption,
      .caster = model.caster->id,
      .skill = model.castSkill ? model.castSkill->id : 0,
      .targetCamp = model.targetSlot ? model.targetSlot->camp : 0,
      .targetPos = model.targetSlot ? model.targetSlot->slot : 0};
}

}  // namespace

void BtRoundInputJob::Enter() {
  BattleModel& model = *battleModel();
  startTime = GameContext::Instance()->ServerTimeMills();
  if (model.ShouldSkipInput()) model.InputSkip();
  IsComplete = !isChoiceWanted(model) || model.IsPlayersInput() || model.isDebugInput();
  if (!IsComplete) notifier->SendNotify(BattleMsgID::RUN_CAST_BT);
}

void BtRoundInputJob::Update() {
  BattleModel& model = *battleModel();
  IsComplete = (model.castSkill && model.targetSlot) || isDeclined(model) || model.HasGivenUp();
  if (IsComplete) model.inputTimeDuration = GameContext::Instance()->ServerTimeMills() - startTime;
}

void DramaRoundInoutJob::Enter() {
  const BattleModel& model = *battleModel();
  IsComplete =
      !isChoiceWanted(model) || model.caster->inputType == ActorInputType::BehaviourTree ||
      model.isDebugInput();
  if (!IsComplete) Controller()->OnRoundInput();
}

void UIRoundInputJob::Enter() {
  const BattleModel& model = *battleModel();
  IsComplete = !isChoiceWanted(model) || !model.IsPlayersInput() || model.isDebugInput() || isDeclined(model);
  if (!IsComplete) controller()->OnRoundInput();
}

void UIRoundInputJob::Update() { IsComplete = controller()->IsInputComplete || battleModel()->HasGivenUp(); }

/// Only developer builds have this input.
void UIDebugRoundInputJob::Enter() {
  IsComplete = !BattleModel::isDebugInput() || battleModel()->HasGivenUp() || !found(input_);
  if (!IsComplete) input_->OnRoundInput();
}

void InputConfirmJob::Enter() {
  BattleModel& model = *battleModel();
  PerformanceResult move = moveOf(model);
  if (move.type == BattleInputType::Cast) model.lastCastTarget.set(move.caster, model.targetSlot);
  guard(this, "the move", [&] { model.dataProvider->SendPerformanceComplete(move); });
  IsComplete = true;
  model.InputClear();
}

}  // namespace Kiv::Battle3
