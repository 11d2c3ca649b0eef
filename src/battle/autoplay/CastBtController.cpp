/*
 * Answers RUN_CAST_BT by running the caster's behaviour tree and writing its choice into the
 * BattleModel as input. The agent first gathers what he can do, then the tree runs, and its choice
 * is checked again before it is cast. Whether the tree chooses, passes or fails, the turn ends in
 * a cast or a skip, so the battle gets its input.
 */
#include "battle/autoplay/CastBtController.h"

#include "battle/playback/BattleMsgID.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Battle3 {
namespace {

bool isPlace(const Ref<ActorPosition>& place) { return place && place->IsValid(); }

/// What the tree has chosen from its queues, or none.
Ref<ActorPosition> selectedPlace(const Ai::ActorAgent& agent) {
  // A slot chosen by SelectNearSlot goes before the place of a selected target.
  if (isPlace(agent.selectedSlot)) return agent.selectedSlot;
  return agent.selectedTarget ? agent.selectedTarget->avatarInfo->slot : nullptr;
}

}  // namespace

void CastBtController::OnRegister() {
  battleModel = mvc->Find<BattleModel>();
  notifier->AddNotify(BattleMsgID::RUN_CAST_BT, {this, &CastBtController::OnRunBT});
}

void CastBtController::OnRunBT(NotifyArg& /*arg*/) {
  auto caster = battleModel->caster;
  auto agent = caster ? caster->castBT() : nullptr;
  if (!agent || !caster->skills.any([](auto& skill) { return skill->Avaiable(); }))
    return battleModel->InputSkip();
  RunBT(*agent);
}

void CastBtController::RunBT(Ai::ActorAgent& castBT) {
  // A failed tree and a choice that does not match both end up in the handler below. In a
  // development environment the error pops up and the turn is skipped; elsewhere the first
  // available skill is cast.
  try {
    castBT.BeforeExecute();
    if (castBT.run() != TreeResult::Success)
      throw Failure(format("[{0}]Behavior Tree : FAILURE!\n", battleModel->caster->id));
    takeChoice(castBT);
  } catch (const std::exception& error) {
    logError(error.what());
    if (!GameSettingInstance::DevEnvironment) return takeFirstSkill();
    notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, std::string(error.what()));
    battleModel->InputSkip();
  }
}

void CastBtController::takeChoice(const Ai::ActorAgent& castBT) {
  auto caster = battleModel->caster;
  Ref<AvatarSkill> skill;
  Ref<ActorPosition> target;
  // A complete choice from the lists wins over one from the queues. An outputSkill of 0 means that
  // none was chosen.
  if (castBT.outputSkill != 0 && isPlace(castBT.outputTarget)) {
    skill = caster->GetSkill(castBT.outputSkill);
    target = castBT.outputTarget;
  } else if (castBT.selectedSkill) {
    skill = caster->GetSkill(castBT.selectedSkill->ID);
    target = selectedPlace(castBT);
  }
  // Having no choice, as after PassCast, is a normal skip and not an error.
  if (!skill || !target) return battleModel->InputSkip();
  if (!IsTargetAndSkillMatch(skill, target))
    throw Failure(format("[{0}]Behavior Tree Error, Skill And Target not match!", caster->id));
  cast(skill, target);
}

bool CastBtController::IsTargetAndSkillMatch(
    const Ref<AvatarSkill>& skill, const Ref<ActorPosition>& target) {
  return skill && skill->Avaiable() && isPlace(target) && Ai::contains(*skill->targetRange, *target);
}

void CastBtController::takeFirstSkill() {
  auto skill = battleModel->caster->skills.find([](auto& each) { return each->Avaiable(); });
  if (!skill) return battleModel->InputSkip();
  cast(skill, skill->targetRange->first());
}

void CastBtController::cast(const Ref<AvatarSkill>& skill, const Ref<ActorPosition>& target) {
  battleModel->castSkill = skill;
  battleModel->targetSlot = target;
  battleModel->inputOption = BattleInputType::Cast;
}

}  // namespace Kiv::Battle3
