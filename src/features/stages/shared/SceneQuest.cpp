#include "features/stages/shared/SceneQuest.h"

#include "config/GameConfigMgr.h"
#include "core/DeployType.h"
#include "engine/core/class_tables.h"
#include "features/stages/QuestController.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyArgs.h"

ENGINE_CLASS(Kiv::Scene::SceneQuest, (LumoSDK::Mvc::MVCScene), ())

namespace Kiv::Scene {

Ref<ConfigJumpPoint> SceneQuest::JumpPoint(MapJump kind, int level, int island, int stage) {
  auto jump = make<ConfigJumpPoint>();
  jump->level1 = level;
  jump->level2 = island;
  jump->level3 = stage;
  jump->level4 = int(kind);
  return jump;
}

void SceneQuest::OnRegister() {
  MVCScene::OnRegister();
  AddStartup(Ref<IMVCStartup>(this));
}

/// The loading screen stays a moment longer, and until the map stands.
Task<> SceneQuest::Startup() {
  auto controller = mvc->Find<QuestController>();
  controller->SceneParams = SceneParams();
  auto jump = SceneParams().to<Ref<ConfigJumpPoint>>();
  if (!jump || MapJump(jump->level4) != MapJump::Deploy || !showDeploy(*jump)) controller->ShowPanel();
  co_await seconds(1);
  co_await until([controller] { return controller->IsMapLaid(); });
}

/// False when there is no such stage.
bool SceneQuest::showDeploy(const ConfigJumpPoint& jump) {
  auto stage = GameConfigMgr::Instance()->FindConfigStage(jump.level2, jump.level1, jump.level3);
  if (!stage) return false;
  auto battle = make<BattleNotifyArg>();
  battle->level = StageLevel(jump.level1);
  battle->chapter = jump.level2;
  battle->stage = jump.level3;
  battle->type = BattleType::PVE;
  battle->deployType = DeployType::PVE_POS;
  battle->id = stage->id;
  notifier->SendNotify(GameNotifyIds::SHOW_DEPLOY, battle);
  return true;
}

}  // namespace Kiv::Scene
