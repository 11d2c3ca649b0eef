#include "battle/BattleScene.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Scenes::BattleScene, (LumoSDK::Mvc::MVCScene), ())

namespace Kiv::Scenes {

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
