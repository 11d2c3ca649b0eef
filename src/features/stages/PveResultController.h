#pragma once
#include "features/stages/PveVictoryView.h"
#include "features/stages/QuestModel.h"
#include "features/stages/shared/BattleResultController.h"

namespace Kiv::Controllers {

/// Shows how a stage or a hidden stage ended, and leads on from there.
class PveResultController : public BattleResultController {
 public:
  /// Whether the player may fight the same stage again.
  FightCheckResult FightCondsCheck() const;

 protected:
  void OnRegister() override;

 private:
  void OnSuccess(NotifyArg& arg);
  void OnError(NotifyArg& arg);
  void OnVictoryViewCreated(PveVictoryView& view);
  void OnDefeatViewCreated(::UI::Battle::PveDefeatView& view);
  void OnContinue();
  void OnBackHome();
  void OnFightAgain();
  void JumpTo(const Ref<ConfigJumpPoint>& target);
  void TrackBattleClickEvent(const std::string& buttonNamed);
  Ref<Battle3::BattleStageDisplayInfo> display() const { return battle<Battle3::BattleStageDisplayInfo>(); }

  Ref<QuestModel> questModel;
  Ref<PveLevelResult> pveBattleResult;
};

}  // namespace Kiv::Controllers
