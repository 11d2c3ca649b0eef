/*
 * Sets up the stage of a battle and clears it away again. The camera rig supplies the places, the
 * scene parameters supply the data provider, and OnSceneReady hands that provider to a new battle
 * loop, so OnRegister must have run by then.
 */
#include "battle/BattleScene.h"

#include "assets/SoundManager.h"
#include "engine/core/class_tables.h"
#include "engine/render.h"

ENGINE_CLASS(Kiv::Scenes::BattleScene, (LumoSDK::Mvc::MVCScene), ())

namespace Kiv::Scenes {

Task<> BattleScene::OnScenePrepare() {
  auto rig = findTagged("Scene(Camera)");
  // Without a rig the places stay unset.
  if (!rig) co_return;
  saveCameraPos = rig->position();
  saveCameraRotation = rig->euler();
  centerPosition = rig->child("Center");
  effectCenterPlayer = rig->child("Effect_center_player");
  effectCenterEnemy = rig->child("Effect_center_enemy");
  sceneCamera = rig->child("Camera");
  playerPositions = rig->child("Heros")->children();
  enemyPositions = rig->child("Enemys")->children();
  // The first hero's place sets the floor height.
  if (!playerPositions.empty()) surroundings().floor = playerPositions[0]->position().y;
}

void BattleScene::OnRegister() {
  dataProvider = SceneParams().as<Ref<Battle3::BattleDataProvider>>();
  BuildScene();
  MVCScene::OnRegister();
  characterLight = findNode("lighting_charater(Clone)");
  // Off during the battle; OnRemove turns it on again.
  lightCharacters(false);
}

void BattleScene::OnSceneReady() {
  battleLoop = node().add<Battle3::BattleLoop>();
  battleLoop->battleDataProvider = dataProvider;
}

/// The battle may have run faster, and it may be left before its end.
void BattleScene::OnRemove() {
  // The loop goes first because it holds the provider that is cleaned up next.
  if (battleLoop) destroyNow(battleLoop);
  if (dataProvider) dataProvider->CleanUp();
  setTimeScale(1);
  SoundManager::Instance()->SetFloat("BattlePitch", 1);
  lightCharacters(true);
  MVCScene::OnRemove();
}

void BattleScene::lightCharacters(bool on) {
  // The light may not have been found, in which case nothing happens.
  if (auto light = characterLight ? characterLight->component<Light>() : nullptr) light->setEnabled(on);
}

}  // namespace Kiv::Scenes
