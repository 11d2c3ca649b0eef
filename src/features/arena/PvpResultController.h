#pragma once
#include "battle/playback/BattleModel.h"
#include "features/arena/ArenaModel.h"

namespace Kiv::Battle3 {
class BattleArenaResultView;
}

namespace Kiv::Controllers {

/// Shows how a battle of the arena ended, and leads back to where it was begun.
class PvpResultController : public MVCController {
 public:
  int prevArenaScore = 0;  ///< for scripts: when GAME_OVER came

  /// The first tier whose greatest score is not exceeded; 0 above all of them.
  static int GetTierLevel(int score);

 protected:
  void OnRegister() override;

 private:
  void OnPvpBattleResult(NotifyArg& arg);
  void OnPvpBattleResultViewShown(Battle3::BattleArenaResultView& view);
  void showTierChange(int before, int now);
  void BackToArenaScene();
  void CommitBattleResult();

  Ref<Battle3::BattleModel> battleModel;
  Ref<ArenaModel> arenaModel;
};

}  // namespace Kiv::Controllers
