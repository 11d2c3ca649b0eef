/*
 * Drives the battle one fixed step at a time: it updates the current state until that is complete,
 * then leaves it and asks the data provider for the next. When the provider has none, Await is
 * called in each such step.
 */
#include "battle/playback/BattleLoop.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Battle3::BattleLoop, (engine::Component), ())

namespace Kiv::Battle3 {

void BattleLoop::onStart() {
  states = {
      make<StateError>(),       make<StateGameStart>(),  make<StateGameOver>(),  make<StateBattleNext>(),
      make<StateBattleStart>(), make<StateBattleOver>(), make<StateRoundNext>(), make<StateRoundStart>(),
      make<StateRoundInput>(),  make<StateRoundCast>(),  make<StateRoundOver>()};
}

void BattleLoop::onFixedStep() {
  if (!battleDataProvider) return;
  if (currentState && !currentState->IsComplete) return currentState->Update();
  if (auto complete = std::exchange(currentState, nullptr)) complete->Leave();
  NextState();
}

void BattleLoop::NextState() {
  if (!battleDataProvider->NextState()) return battleDataProvider->Await();
  BattleStateId wanted = battleDataProvider->currentStateId;
  // States are looked up by id, so each id the provider can give needs an entry in `states`; for
  // others an error is logged and nothing is entered.
  currentState = states.find([&](auto& state) { return state->State == wanted; });
  if (!currentState) return logError(format("[Battle State] Unknown State {0}!", int(wanted)));
  currentState->Enter();
}

}  // namespace Kiv::Battle3
