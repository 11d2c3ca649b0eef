/*
 * Turns the id in a jump notification into a change of scene, a message that opens a screen, or
 * both. OnJump finds the jump point and checks its condition. Jump then sends the screen's message
 * at once if its scene is already shown; otherwise it keeps the point in underWay_ and changes the
 * scene, and OnSceneChanged sends the message on arrival.
 */
#include "startup/scenes/JumpController.h"

#include "core/GameCondition.h"
#include "features/stages/shared/SceneQuest.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyIds.h"

namespace Kiv::Controllers {

void JumpController::OnRegister() {
  config->Initlize();
  notifier->AddNotify(GameNotifyIds::JUMP_2_UI, {this, &JumpController::OnJump})
      .AddNotify(NotifyIds::SCENE_CHANGED, {this, &JumpController::OnSceneChanged});
}

void JumpController::OnJump(NotifyArg& arg) {
  if (arg.Params.none()) return;
  auto target = config->GetJumpPoint(arg.As<int>());
  auto conditions = mvc->Find<GameCondition>();
  if (!target || !conditions) return;
  if (conditions->IsConditonMeet(target->conditionId)) return Jump(target);
  ShowPopupMsg(conditions->GetConditionDesc(target->conditionId).orElse("TEXT_GET_WAY_COMBINE_LOCK"));
}

void JumpController::Jump(const Ref<ConfigJumpPoint>& target) {
  // A point without a scene ends here, so its uiMsg is not sent either.
  if (target->scene.empty()) return;
  const ClassInfo* scene = config->GetSceneType(target->scene);
  if (!scene) return logWarning("no jump point can lead to the scene " + target->scene);
  if (mvc->SceneType() == scene) return Jump2UI(target);
  underWay_ = target;
  ChangeScene(*scene, target);
}

/// Another wish may have overtaken the jump. The chapter map reads its jump point itself.
void JumpController::OnSceneChanged(NotifyArg& arg) {
  // Emptied at every scene change, arrived or not, so that an overtaken jump cannot open its
  // screen at a later one.
  auto target = std::exchange(underWay_, {});
  bool hasArrived = target && arg.Params.to<Ref<ConfigJumpPoint>>() == target;
  if (hasArrived && !mvc->scene().is<Scene::SceneQuest>()) Jump2UI(target);
}

void JumpController::Jump2UI(const Ref<ConfigJumpPoint>& target) {
  if (!target->uiMsg.empty()) notifier->SendNotify(NotifyId::of(target->uiMsg), target);
}

}  // namespace Kiv::Controllers
