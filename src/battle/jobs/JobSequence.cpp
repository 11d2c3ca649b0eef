/*
 * Walks through the jobs by index. A job that completes in its Enter is never updated, and the
 * sequence itself completes one update after its last job.
 */
#include "battle/jobs/JobSequence.h"

namespace Kiv::Battle3::JobManagement {

void JobSequence::Reset() {
  currentIndex = 0;
  lastIndex = -1;
  IsComplete = false;
}

void JobSequence::Update() {
  IsComplete = IsComplete || currentIndex >= jobs.size();
  if (IsComplete) return;
  Ref<IJob> job = jobs[currentIndex];
  bool isRunning = job->IsValid && guard(job.object(), "a battle job", [&] { step(*job); });
  if (!isRunning || job->IsComplete) ++currentIndex;
}

void JobSequence::step(IJob& job) {
  // The indexes differ only at a job's first call: -1 and 0 enter job 0, then 0 and 0 update it.
  if (std::exchange(lastIndex, currentIndex) == currentIndex)
    job.Update();
  else
    job.Enter();
}

void JobSequence::Leave() {
  for (const Ref<IJob>& job : jobs)
    if (job->IsValid) guard(job.object(), "the end of a battle job", [&] { job->Leave(); });
}

void JobSequence::Dispose() {
  for (const Ref<IJob>& job : jobs) job->Dispose();
}

}  // namespace Kiv::Battle3::JobManagement
