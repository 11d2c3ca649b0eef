#pragma once
#include "battle/playback/BattleJobs.h"
#include "engine/scene.h"

namespace Kiv::Battle3 {

/// Leads through a battle: state by state as the logic's messages come, and in each state job by job. It
/// makes one step with every physics step, so the time scale sets its pace.
class BattleLoop : public Component {
 public:
  Ref<BattleDataProvider> battleDataProvider;

  BattleStateId currentState() const { return state_ ? state_->id : BattleStateId::None; }

 protected:
  void onFixedStep() override;

 private:
  void NextState();
  void leave();
  void runJob(BattleJobBase& job);

  List<BattleState> states_ = BattleStates();
  BattleState* state_ = nullptr;
  int job_ = 0;           // the one that runs; behind the last: the state is complete
  bool entered_ = false;  // that job
};

}  // namespace Kiv::Battle3
