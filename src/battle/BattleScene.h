#pragma once
#include "battle/actors/BattleField.h"
#include "battle/playback/BattleLoop.h"
#include "framework/scenes/MVCScene.h"

namespace Kiv::Scenes {

/// Every battle of every kind. Its parameter is the battle's data provider.
class BattleScene : public MVCScene, public Battle3::BattleField {
 public:
  Ref<Battle3::BattleLoop> battleLoop;  ///< none until the scene is ready

 protected:
  /// Finds the field in what the layout has built.
  Task<> OnScenePrepare() override;
  void OnSceneReady() override;
  void OnRemove() override;
};

}  // namespace Kiv::Scenes
