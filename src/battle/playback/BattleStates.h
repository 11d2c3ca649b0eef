/*
 * Holds a battle state as an id, a completion flag and a sequence of jobs, with a subtype for each
 * kind of state that adds nothing but a constructor. Leaving a state is passed straight on to its
 * job sequence.
 */
#pragma once
#include "battle/jobs/JobSequence.h"
#include "battle/logic/Messages.h"

namespace Kiv::Battle3 {

/// What a battle does with a run of messages: its jobs, in order.
class BattleState : public Object {
 public:
  explicit BattleState(BattleStateId state) : State(state) {}

  // Const, so an instance stands for the same state all its life and a different state needs
  // another instance.
  const BattleStateId State;
  bool IsComplete = false;
  Ref<JobSequence> jobSequence = make<JobSequence>();

  void AddJobs(const List<Ref<IJob>>& jobs);

  void Enter();
  void Update();
  void Leave() { jobSequence->Leave(); }
  void Dispose() {}

 protected:
  virtual void OnComplete() {}
};

struct StateError : BattleState {
  StateError();
};
struct StateGameStart : BattleState {
  StateGameStart();
};
struct StateGameOver : BattleState {
  StateGameOver();
};
struct StateBattleNext : BattleState {
  StateBattleNext();
};
struct StateBattleStart : BattleState {
  StateBattleStart();
};
struct StateBattleOver : BattleState {
  StateBattleOver();
};
struct StateRoundNext : BattleState {
  StateRoundNext();
};
struct StateRoundStart : BattleState {
  StateRoundStart();
};
struct StateRoundInput : BattleState {
  StateRoundInput();
};
struct StateRoundCast : BattleState {
  StateRoundCast();
};
struct StateRoundOver : BattleState {
  StateRoundOver();
};

}  // namespace Kiv::Battle3
