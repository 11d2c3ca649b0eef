/*
 * Clears the battle model's input before a round's input and after its end, and plays cut-scenes:
 * a state without one is complete at once, otherwise loading calls for playing, and only the end
 * of playing completes the job.
 */
#include "battle/jobs/DirectorJobs.h"

#include "battle/cutscenes/TimeLineCutsceneController.h"

namespace Kiv::Battle3 {

void DirectorRoundInputJob::Enter() {
  battleModel()->InputClear();
  DirectorJobBase::Enter();
}

void DirectorRoundOverJob::Leave() {
  DirectorJobBase::Leave();
  battleModel()->InputClear();
}

void TimeLineCutsceneJob::Enter() {
  auto cutscene = director()->TakeCutscene(stateId);
  IsComplete = !cutscene;
  if (IsComplete) return;
  mvc()->Find<TimeLineCutsceneController>()->LoadTimeLine(
      cutscene->timeLineName, {this, &TimeLineCutsceneJob::LoadFinishCall});
}

void TimeLineCutsceneJob::LoadFinishCall() {
  mvc()->Find<TimeLineCutsceneController>()->Play({this, &TimeLineCutsceneJob::OverCall});
}

}  // namespace Kiv::Battle3
