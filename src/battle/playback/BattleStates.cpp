/*
 * Puts together the battle's states, each a sequence of jobs under one BattleStateId. The
 * constructors only fill the sequence; Enter and Update then pass the work on to it, and the state
 * takes over its completion. The order in a job list is thus the order in which things happen on
 * the field, the panel and the guide.
 */
#include "battle/playback/BattleStates.h"

#include "battle/jobs/DirectorJobs.h"
#include "battle/jobs/InputJobs.h"
#include "battle/jobs/ModelJobs.h"

namespace Kiv::Battle3 {

void BattleState::AddJobs(const List<Ref<IJob>>& jobs) {
  for (const Ref<IJob>& job : jobs) jobSequence->Add(job);
}

// The flag is reset on each entry because BattleLoop makes its states once and enters the same
// objects again every round.
void BattleState::Enter() {
  IsComplete = false;
  jobSequence->Enter();
}

void BattleState::Update() {
  // Keeps OnComplete to one call per entry, even if Update is called again afterwards.
  if (IsComplete) return;
  jobSequence->Update();
  IsComplete = jobSequence->IsComplete;
  if (IsComplete) OnComplete();
}

StateError::StateError() : BattleState(BattleStateId::Error) { AddJobs({make<ErrorHandleJob>()}); }

StateGameStart::StateGameStart() : BattleState(BattleStateId::GameStart) {
  AddJobs({make<ModelGameStart>(), make<DirectorGameStartJob>(), make<UIGameStartJob>(),
           make<DramaGameStartJob>()});
}

StateGameOver::StateGameOver() : BattleState(BattleStateId::GameOver) {
  // `State` can be used here because the base constructor has already set it.
  AddJobs({make<TimeLineCutsceneJob>(State), make<DirectorGameOverJob>(), make<UIGameOverJob>(),
           make<DramaGameOverJob>(), make<UIResultJob>()});
}

// Has no jobs, but must exist: BattleLoop logs an error for an id without a state.
StateBattleNext::StateBattleNext() : BattleState(BattleStateId::BattleNext) {}

StateBattleStart::StateBattleStart() : BattleState(BattleStateId::BattleStart) {
  AddJobs({make<DirectorWaveStartJob>(), make<UIBattleStartJob>(), make<UIBattleStartEffectJob>(),
           make<DramaBattleStartJob>()});
}

StateBattleOver::StateBattleOver() : BattleState(BattleStateId::BattleOver) {
  AddJobs({make<TimeLineCutsceneJob>(State), make<DirectorWaveOverJob>(), make<DramaBattleOverJob>(),
           make<UIBattleOverJob>()});
}

StateRoundNext::StateRoundNext() : BattleState(BattleStateId::RoundNext) {
  AddJobs({make<DirectorRoundNextJob>()});
}

StateRoundStart::StateRoundStart() : BattleState(BattleStateId::RoundStart) {
  AddJobs({make<DirectorRoundStartJob>(), make<UIRoundStartJob>()});
}

StateRoundInput::StateRoundInput() : BattleState(BattleStateId::RoundInput) {
  // InputConfirmJob stays last, after all the jobs that may choose the move.
  AddJobs({make<DirectorRoundInputJob>(), make<BtRoundInputJob>(), make<DramaRoundInoutJob>(),
           make<UIRoundInputJob>(), make<UIDebugRoundInputJob>(), make<InputConfirmJob>()});
}

StateRoundCast::StateRoundCast() : BattleState(BattleStateId::RoundCast) {
  AddJobs({make<UIRoundCastJob>(), make<DirectorRoundCastJob>(), make<PlayerActionOverJob>()});
}

StateRoundOver::StateRoundOver() : BattleState(BattleStateId::RoundOver) {
  AddJobs({make<DirectorRoundOverJob>(), make<UIRoundOverJob>()});
}

}  // namespace Kiv::Battle3
