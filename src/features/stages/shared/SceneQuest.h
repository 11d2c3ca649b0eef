#pragma once
#include "config/Missions.h"
#include "core/GameEnums.h"
#include "framework/scenes/MVCScene.h"

namespace Kiv::Scene {

/// What a jump point into the chapter map asks for, as its `level4`. `level1` to `level3` are the difficulty,
/// the island and the stage.
enum class MapJump {
  Stage = 1,          ///< and selects it
  Island = 2,         ///< as does every number without a meaning
  Dungeon = 3,        ///< of that island
  NewestIsland = 4,   ///< of that difficulty; of any with -1
  NewestDungeon = 5,  ///< of the last island that was completed
  Deploy = 6,         ///< the team for that stage, in place of the map
};

/// The chapter map. Its parameter is a jump point, the BattleInfo of where the player comes from, or none.
class SceneQuest : public MVCScene, public IMVCStartup {
 public:
  static Ref<ConfigJumpPoint> JumpPoint(MapJump kind, int level, int island, int stage = 0);

  int priority() const override { return 1; }
  Task<> Startup() override;

 protected:
  void OnRegister() override;

 private:
  bool showDeploy(const ConfigJumpPoint& jump);
};

}  // namespace Kiv::Scene
