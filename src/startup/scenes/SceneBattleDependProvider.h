#pragma once
#include "battle/logic/BattleDataProvider.h"
#include "framework/scenes/MVCSceneDependProvider.h"

namespace Kiv::Scenes {

/// Loads the field of a battle, its music, and all that its fighters can show.
class SceneBattleDependProvider : public MVCSceneDependProvider {
 public:
  SceneBattleDependProvider(const SceneAttribute& scene, Value data);

  std::string SceneLayout() const override { return "SceneLayout/" + battle_->displayInfo->sceneName; }
  /// A battle that names none keeps the music that plays.
  std::string BGM() const override {
    const std::string& name = battle_->displayInfo->bgm;
    return name.empty() ? name : "Audio/" + name;
  }
  Task<> GetDependencies() override;

 private:
  Ref<Battle3::BattleDataProvider> battle_;
};

}  // namespace Kiv::Scenes
