#pragma once
#include "framework/Prelude.h"

// A state machine by table, for scripts: the status with which a state ends says which one follows. States
// and statuses are numbers, texts or whatever else can be compared.

namespace Kiv::Battle3::Fsm {

/// What it does is for scripts to fill in.
class FSMState : public Object {
 public:
  Value Status, State;
  bool IsComplete = false;

  virtual void Enter() {}
  virtual void Leave() {}
  virtual void Update() {}
  virtual void Dispose() {}
};

/// The ways out of one state.
class FSMTransition : public Object {
 public:
  Value State;

  Ref<FSMTransition> Transform(const Value& status, const Value& stateId);
  Ref<FSMTransition> DefaultTransform(const Value& stateId);
  Value Translate(const Value& status) const;

 private:
  List<std::pair<Value, Value>> next_;
  Value otherwise_;
};

/// Every state that can be complete needs a transition. One that leads to no state stops the machine.
class FSM : public Object {
 public:
  void AddState(const Ref<FSMState>& state) { states_.add(state); }
  void AddTransition(const Ref<FSMTransition>& transition) { transitions_.add(transition); }
  Ref<FSMState> GetState(const Value& id) const;
  Ref<FSMTransition> GetTransition(const Value& id) const;

  void SetState(const Value& id);
  void Update();
  /// Goes on through all states that are complete at once.
  void NextState();
  void Dispose();

 protected:
  virtual void OnDispose() {}

 private:
  void enter(const Value& id);

  List<Ref<FSMState>> states_;
  List<Ref<FSMTransition>> transitions_;
  Ref<FSMState> current_;
};

}  // namespace Kiv::Battle3::Fsm
