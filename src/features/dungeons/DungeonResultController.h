#pragma once
#include "features/dungeons/DungeonVictoryView.h"
#include "features/stages/shared/BattleResultController.h"

namespace Kiv::Controllers {

/// Shows how a dungeon ended, and leads on from there.
class DungeonResultController : public BattleResultController {
 public:
  /// Whether the player may enter the same level again.
  FightCheckResult FightCondsCheck() const;

 protected:
  void OnRegister() override;

 private:
  void CommitBattleResult(NotifyArg& arg);
  void OnSuccess(NotifyArg& arg);
  void OnError(NotifyArg& arg);
  void OnVictoryViewCreated(DungeonVictoryView& view);
  void OnDefeatViewCreated(::UI::Battle::DungeonDefeatView& view);
  void OnContinue();
  void OnBackHome();
  void OnFightAgain();
  void JumpTo(const Ref<ConfigJumpPoint>& target);
  /// A place for scripts.
  void TrackBattleClickEvent(const std::string& /*buttonNamed*/) {}
  Ref<ConfigDungeon> dungeon() const { return battle<Battle3::BattleDungeonDisplayInfo>()->cfgDungeon; }

  Ref<PveLevelResult> pveBattleResult;
};

}  // namespace Kiv::Controllers
