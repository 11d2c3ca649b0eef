#pragma once
#include "battle/playback/BattleModel.h"
#include "battle/requests/BattleResults.h"
#include "features/stages/PveVictoryView.h"
#include "features/stages/QuestModel.h"

namespace UI::Battle {
class PveDefeatView;
}

namespace Kiv::Controllers {

/// Shows how a stage or a hidden stage ended, and leads on from there. Battles of other kinds have result
/// controllers of their own.
class PveResultController : public MVCController {
 public:
  enum class FightCheckResult { Success, NotEnoughEnergy, NotEnoughChallengeTime, StageIsLocked };
  /// Whether the player may fight the same stage again.
  FightCheckResult FightCondsCheck() const;

 protected:
  void OnRegister() override;

 private:
  void OnSuccess(NotifyArg& arg);
  void OnVictoryViewCreated(PveVictoryView& view);
  void OnDefeatViewCreated(::UI::Battle::PveDefeatView& view);
  void OnContinue();
  void OnFightAgain();
  Ref<Battle3::BattleStageDisplayInfo> display() const {
    return fightModel_->dataProvider->displayInfo.as<Battle3::BattleStageDisplayInfo>();
  }

  Ref<Battle3::BattleModel> fightModel_;
  Ref<QuestModel> questModel_;
  Ref<PveLevelResult> result_;
};

}  // namespace Kiv::Controllers
