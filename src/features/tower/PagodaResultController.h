#pragma once
#include "features/stages/shared/BattleResultController.h"
#include "features/tower/PagodaVictoryView.h"

namespace Kiv::Controllers {

/// Shows how a floor of the tower ended, and leads on from there.
class PagodaResultController : public BattleResultController {
 public:
  /// For scripts: no message leads here.
  void OnError(NotifyArg& arg);

 protected:
  void OnRegister() override;

 private:
  void CommitBattleResult(NotifyArg& arg);
  void OnSuccess(NotifyArg& arg);
  void OnVictoryViewCreated(PagodaVictoryView& view);
  void OnDefeatViewCreated(::UI::Battle::PagodaDefeatView& view);
  void OnContinue();
  void OnBackHome();
  void JumpTo(const Ref<ConfigJumpPoint>& target);
  void TrackBattleClickEvent(const std::string& buttonNamed);

  Ref<PagodaLevelResult> battleResult;
};

}  // namespace Kiv::Controllers
