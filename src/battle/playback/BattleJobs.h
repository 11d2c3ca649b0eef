#pragma once
#include "battle/playback/BattleModel.h"

namespace Kiv::Battle3 {

/// One step of a battle state. It is entered each time the state comes round and then updated until it is
/// complete; only then the next one begins.
class BattleJobBase : public Object {
 public:
  bool IsComplete = false;

  virtual void Enter() {}
  virtual void Update() {}
  virtual void Leave() { IsComplete = false; }

 protected:
  Ref<MVCContext> mvc() const;
  Ref<BattleModel> battleModel() const { return mvc()->Find<BattleModel>(); }

  Ref<MVCNotifier> notifier = make<MVCNotifier>();
};

/// What a battle does in a state, in order.
struct BattleState {
  BattleStateId id;
  List<Ref<BattleJobBase>> jobs;
};
List<BattleState> BattleStates();

}  // namespace Kiv::Battle3
