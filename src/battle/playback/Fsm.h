#pragma once
#include "framework/Prelude.h"

// A state machine by table: the status with which a state ends says which one follows.

namespace Kiv::Battle3::Fsm {

template <class TStatus, class TState>
class FSMState : public Object {
 public:
  TStatus Status{};
  TState State{};
  bool IsComplete = false;

  virtual void Enter() = 0;
  virtual void Leave() = 0;
  virtual void Update() = 0;
  virtual void Dispose() = 0;
};

/// The ways out of one state.
template <class TStatus, class TState>
class FSMTransition : public Object {
 public:
  explicit FSMTransition(TState state) : State(state) {}
  const TState State;

  FSMTransition& Transform(TStatus status, TState stateId) {
    next_.set(status, stateId);
    return *this;
  }
  FSMTransition& DefaultTransform(TState stateId) {
    otherwise_ = stateId;
    return *this;
  }
  TState Translate(TStatus status) const { return next_.orElse(status, otherwise_); }

 private:
  Map<TStatus, TState> next_;
  TState otherwise_{};
};

/// Every state that can be complete needs a transition. One that leads to no state stops the machine.
template <class TStatus, class TState>
class FSM : public Object {
 public:
  using StateRef = Ref<FSMState<TStatus, TState>>;
  using TransitionRef = Ref<FSMTransition<TStatus, TState>>;

  void AddState(const StateRef& state) { states_.add(state); }
  void AddTransition(const TransitionRef& transition) { transitions_.add(transition); }
  StateRef GetState(TState id) const {
    return states_.find([&](auto& state) { return state->State == id; });
  }
  TransitionRef GetTransition(TState id) const {
    return transitions_.find([&](auto& transition) { return transition->State == id; });
  }

  void SetState(TState id) {
    if (current_) current_->Leave();
    enter(id);
  }
  void Update() {
    if (!current_) return;
    if (current_->IsComplete) return NextState();
    current_->Update();
  }
  /// Goes on through all states that are complete at once.
  void NextState() {
    do {
      current_->Leave();
      logDebug(Value(current_->State).text() + " leave");
      enter(GetTransition(current_->State)->Translate(current_->Status));
    } while (current_ && current_->IsComplete);
  }
  void Dispose() {
    for (const StateRef& state : states_) state->Dispose();
    states_.clear();
    current_ = nullptr;
    OnDispose();
  }

 protected:
  virtual void OnDispose() {}

 private:
  void enter(TState id) {
    current_ = GetState(id);
    if (current_) current_->Enter();
  }

  List<StateRef> states_;
  List<TransitionRef> transitions_;
  StateRef current_;
};

}  // namespace Kiv::Battle3::Fsm
