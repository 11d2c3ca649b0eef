#include "startup/scenes/JumpController.h"

#include "config/GameConfigMgr.h"
#include "core/GameCondition.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/scenes/MVCSceneMgr.h"

namespace Kiv::Controllers {

constexpr std::string_view stageMap = "SceneQuest";  // reads its jump point itself

void JumpController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::JUMP_2_UI, {this, &JumpController::OnJump});
}

void JumpController::OnJump(NotifyArg& arg) {
  if (arg.Params.none()) return;
  auto target = GameConfigMgr::Instance()->FindJumpPoint(arg.As<int>());
  auto conditions = mvc->Find<GameCondition>();
  if (!target || !conditions) return;
  if (conditions->IsConditonMeet(target->conditionId)) return Jump(target);
  if (auto reason = conditions->GetConditionDesc(target->conditionId)) ShowPopupMsg(*reason);
}

void JumpController::Jump(const Ref<ConfigJumpPoint>& target) {
  if (target->scene.empty()) return;
  auto* declared = findSceneAttribute(target->scene);
  if (!declared) return logWarning("a jump point leads to the unknown scene " + target->scene);
  const ClassInfo& scene = declared->Scene();
  if (mvc->SceneType() == &scene) return Jump2UI(target);
  ChangeScene(scene, target);
  StartTask(jumpWhenThere(target, &scene));
}

/// Gives up when the player goes elsewhere meanwhile.
Task<> JumpController::jumpWhenThere(Ref<ConfigJumpPoint> target, const ClassInfo* scene) {
  auto scenes = LumoSDK::Mvc::Mgr::MVCSceneMgr::Instance();
  co_await until([scenes, scene] { return scenes->CurrentSceneType == scene; });
  co_await until([scenes, scene] { return scenes->IsLoadingComplete || scenes->CurrentSceneType != scene; });
  if (scenes->CurrentSceneType == scene && target->scene != stageMap) Jump2UI(target);
}

void JumpController::Jump2UI(const Ref<ConfigJumpPoint>& target) {
  if (target->uiMsg.starts_with("GM_")) return logWarning("a jump point names a developer's command");
  if (!target->uiMsg.empty()) notifier->SendNotify(NotifyId::of(target->uiMsg), target);
}

}  // namespace Kiv::Controllers
