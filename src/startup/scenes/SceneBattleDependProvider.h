#pragma once
#include "battle/logic/BattleDataProvider.h"
#include "framework/scenes/MVCSceneDependProvider.h"

namespace Kiv::Scenes {

/// Loads the field of a battle, its music, and all that its fighters can show.
class SceneBattleDependProvider : public MVCSceneDependProvider {
 public:
  SceneBattleDependProvider(const SceneAttribute& scene, Value data);

  std::string SceneLayout() const override { return "SceneLayout/" + battle_->displayInfo->sceneName; }
  std::string BGM() const override { return "Audio/" + battle_->displayInfo->bgm; }
  Task<> GetDependencies() override;

 private:
  Ref<Battle3::BattleDataProvider> battle_;
};

}  // namespace Kiv::Scenes
