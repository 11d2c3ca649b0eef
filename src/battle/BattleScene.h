#pragma once
#include "battle/playback/BattleLoop.h"
#include "framework/scenes/MVCScene.h"

namespace Kiv::Scenes {

/// Every battle of every kind. Its parameter is the battle's data provider.
class BattleScene : public MVCScene {
 public:
  Ref<Battle3::BattleDataProvider> dataProvider;
  Ref<Battle3::BattleLoop> battleLoop;  ///< none until the scene is ready
  Ref<Node> characterLight;             ///< of other screens; it rests during the battle

  // The places of the field. Where the layout has none of them, nothing can be seen.
  List<Ref<Node>> playerPositions, enemyPositions;  ///< slot n stands at n - 1
  Ref<Node> centerPosition;
  Ref<Node> effectCenterPlayer, effectCenterEnemy;
  Ref<Node> sceneCamera;  ///< what a shake shakes

  // For scripts that move the camera
  Vec3 saveCameraPos, saveCameraRotation;  ///< of its rig, at the start
  Ref<Node> battleCameraDefault;

 protected:
  /// Finds the field in what the layout has built.
  Task<> OnScenePrepare() override;
  void OnRegister() override;
  /// Scripts may add to the field here, before the battle's components come.
  void BuildScene() {}
  void OnSceneReady() override;
  void OnRemove() override;

 private:
  void lightCharacters(bool on);
};

}  // namespace Kiv::Scenes
