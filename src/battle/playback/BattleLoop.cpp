#include "battle/playback/BattleLoop.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Battle3::BattleLoop, (engine::Component), (battleDataProvider))

namespace Kiv::Battle3 {

void BattleLoop::onFixedStep() {
  if (!battleDataProvider) return;
  if (state_ && job_ < state_->jobs.size()) return runJob(*state_->jobs[job_]);
  leave();
  NextState();
}

/// A job that fails is over: the battle must not stand still for it.
void BattleLoop::runJob(BattleJobBase& job) {
  bool well = guard(&job, "a battle job", [&] {
    std::exchange(entered_, true) ? job.Update() : job.Enter();
  });
  if (well && !job.IsComplete) return;
  ++job_;
  entered_ = false;
}

void BattleLoop::leave() {
  if (!state_) return;
  for (const Ref<BattleJobBase>& job : state_->jobs)
    guard(job.get(), "the end of a battle job", [&] { job->Leave(); });
  state_ = nullptr;
}

void BattleLoop::NextState() {
  if (!battleDataProvider->NextState()) return;
  BattleStateId wanted = battleDataProvider->currentStateId;
  state_ = states_.find([&](auto& state) { return state.id == wanted; }).get();
  job_ = 0;
  entered_ = false;
  if (!state_) logError(format("[Battle State] Unknown State {0}!", int(wanted)));
}

}  // namespace Kiv::Battle3
