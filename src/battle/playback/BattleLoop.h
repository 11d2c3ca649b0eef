#pragma once
#include "battle/logic/BattleDataProvider.h"
#include "battle/playback/BattleStates.h"
#include "engine/scene.h"

namespace Kiv::Battle3 {

/// Leads through a battle: state by state as the logic's messages come, and in each state job by job. It
/// makes one step with every physics step, so the time scale sets its pace.
class BattleLoop : public Component {
 public:
  Ref<BattleDataProvider> battleDataProvider;
  List<Ref<BattleState>> states;
  Ref<BattleState> currentState;  ///< none while the logic has nothing new

 protected:
  void onStart() override;
  void onFixedStep() override;

 private:
  void NextState();
};

}  // namespace Kiv::Battle3
