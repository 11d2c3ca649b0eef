#include "battle/autoplay/CastBtController.h"

#include "battle/playback/BattleMsgID.h"
#include "framework/GameSetting.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Battle3 {

void CastBtController::OnRegister() {
  battleModel = mvc->Find<BattleModel>();
  notifier->AddNotify(BattleMsgID::RUN_CAST_BT, {this, &CastBtController::OnRunBT});
}

void CastBtController::OnRunBT() {
  auto caster = battleModel->caster;
  bool canDoSomething = caster && caster->skills.any([](auto& skill) { return skill->Avaiable(); });
  if (!canDoSomething) return battleModel->InputSkip();
  auto agent = caster->castBT();
  agent ? RunBT(*agent) : TakeFirstSkill();
}

void CastBtController::RunBT(Ai::ActorAgent& castBT) {
  try {
    castBT.BeforeExecute();
    if (castBT.run() != TreeResult::Success)
      throw Failure(format("[{0}]Behavior Tree : FAILURE!\n", battleModel->caster->id));
    Choose(castBT);
  } catch (const std::exception& error) {
    logError(error.what());
    if (!GameSettingInstance::DevEnvironment) return TakeFirstSkill();
    notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, std::string(error.what()));
    battleModel->InputSkip();
  }
}

void CastBtController::Choose(const Ai::ActorAgent& castBT) {
  auto caster = battleModel->caster;
  Ref<AvatarSkill> skill;
  Ref<ActorPosition> target;
  if (castBT.outputSkill != 0 && castBT.outputTarget) {
    skill = caster->GetSkill(castBT.outputSkill);
    target = castBT.outputTarget;
  } else if (castBT.selectedSkill) {
    skill = caster->GetSkill(castBT.selectedSkill->ID);
    target =
        castBT.selectedSlot ? castBT.selectedSlot
        : castBT.selectedTarget
            ? castBT.selectedTarget->avatarInfo->slot
            : nullptr;
  }
  if (!skill || !target) return battleModel->InputSkip();
  if (!skill->Avaiable() || !Ai::contains(*skill->targetRange, *target))
    throw Failure(format("[{0}]Behavior Tree Error, Skill And Target not match!", caster->id));
  Cast(skill, target);
}

void CastBtController::TakeFirstSkill() {
  auto skill = battleModel->caster->skills.find([](auto& each) { return each->Avaiable(); });
  skill ? Cast(skill, skill->targetRange->first()) : battleModel->InputSkip();
}

void CastBtController::Cast(const Ref<AvatarSkill>& skill, const Ref<ActorPosition>& target) {
  battleModel->castSkill = skill;
  battleModel->targetSlot = target;
  battleModel->inputOption = BattleInputType::Cast;
}

}  // namespace Kiv::Battle3
