#include "battle/BattleScene.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Scenes::BattleScene, (LumoSDK::Mvc::MVCScene), ())

namespace Kiv::Scenes {

Task<> BattleScene::OnScenePrepare() {
  auto rig = findTagged("Scene(Camera)");
  if (!rig) co_return;
  centerPosition = rig->child("Center");
  effectCenterPlayer = rig->child("Effect_center_player");
  effectCenterEnemy = rig->child("Effect_center_enemy");
  sceneCamera = rig->child("Camera");
  playerPositions = rig->child("Heros")->children();
  enemyPositions = rig->child("Enemys")->children();
}

void BattleScene::OnSceneReady() {
  battleLoop = node().add<Battle3::BattleLoop>();
  battleLoop->battleDataProvider = SceneParams().as<Ref<Battle3::BattleDataProvider>>();
}

void BattleScene::OnRemove() {
  if (battleLoop) destroyNow(battleLoop);
  setTimeScale(1);  // battles may have run faster
  MVCScene::OnRemove();
}

}  // namespace Kiv::Scenes
