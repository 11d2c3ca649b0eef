/*
 * Moves a machine from state to state: the Status of the current one, looked up in the transition
 * with the same State, gives the id of the next. Update lets the current state work or, once it is
 * complete, hands over to NextState. SetState jumps without asking the table.
 */
#include "battle/for_scripts/Fsm.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Battle3::Fsm::FSMState, (), (Status, State, IsComplete))
ENGINE_CLASS(Kiv::Battle3::Fsm::FSMTransition, (), (State))
ENGINE_CLASS(Kiv::Battle3::Fsm::FSM, (), ())

namespace Kiv::Battle3::Fsm {

Ref<FSMTransition> FSMTransition::Transform(const Value& status, const Value& stateId) {
  // A status given twice keeps only its latest target.
  next_.removeWhere([&](const auto& way) { return way.first == status; });
  next_.add({status, stateId});
  return this;
}

Ref<FSMTransition> FSMTransition::DefaultTransform(const Value& stateId) {
  otherwise_ = stateId;
  return this;
}

Value FSMTransition::Translate(const Value& status) const {
  int way = next_.indexWhere([&](const auto& each) { return each.first == status; });
  // An unlisted status takes the default way, which is an empty value until DefaultTransform sets
  // it.
  return way < 0 ? otherwise_ : next_[way].second;
}

Ref<FSMState> FSM::GetState(const Value& id) const {
  return states_.find([&](const Ref<FSMState>& state) { return state->State == id; });
}

Ref<FSMTransition> FSM::GetTransition(const Value& id) const {
  return transitions_.find([&](const Ref<FSMTransition>& transition) { return transition->State == id; });
}

void FSM::SetState(const Value& id) {
  if (current_) current_->Leave();
  enter(id);
}

void FSM::Update() {
  if (!current_) return;
  // The state that follows gets its first Update only with the next call.
  if (current_->IsComplete) return NextState();
  current_->Update();
}

void FSM::NextState() {
  do {
    // Leave runs before Status is read, so a state can still change its outcome there.
    current_->Leave();
    logDebug(current_->State.text() + " leave");
    enter(GetTransition(current_->State)->Translate(current_->Status));
  } while (current_ && current_->IsComplete);
}

void FSM::Dispose() {
  for (const Ref<FSMState>& state : states_) state->Dispose();
  states_.clear();
  current_ = nullptr;
  OnDispose();
}

void FSM::enter(const Value& id) {
  current_ = GetState(id);
  // Nothing here resets IsComplete, so a state that is to be entered again has to clear it in
  // Enter.
  if (current_) current_->Enter();
}

}  // namespace Kiv::Battle3::Fsm
