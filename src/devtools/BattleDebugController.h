#pragma once
#include "battle/playback/BattleModel.h"
#include "battle/playback/Neighbours.h"

namespace Kiv::Battle3 {

class BattleDebugView;

/// While battles are debugged, has a person choose every move of both camps.
class BattleDebugController : public MVCController, public IBattleDebugInput {
 public:
  void OnRoundInput() override;
  void OnGo();
  /// Gives the battle up.
  void OnClose();
  void OnGiveUpBattle() { OnClose(); }

 protected:
  void OnRegister() override;

 private:
  void OnViewCreated(BattleDebugView& view);

  Ref<BattleModel> model;
};

}  // namespace Kiv::Battle3
