#pragma once
#include "battle/playback/BattleModel.h"
#include "battle/requests/BattleRequestModel.h"

namespace Kiv::Battle3 {

/// The way into a battle and out of it, for the rest of the game. REQUEST_BATTLE_START takes a battle type
/// and the id of a row; the result comes as S2C_PVE_BATTLE_RESULT_SUCCESS or
/// S2C_PAGODA_BATTLE_RESULT_SUCCESS.
class BattleRequestController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  void OnRequestBattleStart(NotifyArg& arg);
  void OnEnterBattleScene(NotifyArg& arg);
  void OnRequestBattleFinish(NotifyArg& arg);
  void report(const BattleDataProvider& battle);
  void onPveResult(const Ref<PveLevelResult>& result);
  void onTowerResult(const Ref<PagodaLevelResult>& result);
  void onHuntResult(bool won, int64_t damage);
  void CleanupBattle();

  // Battles that end without a result
  void onFinishFailed();
  void offerToLeave();
  void abandon();
  void leave();

  Ref<BattleRequestModel> battleRequestModel() const { return mvc->Find<BattleRequestModel>(); }
  Ref<BattleModel> GetBattleModel() const { return mvc->Find<BattleModel>(); }
};

}  // namespace Kiv::Battle3
