/*
 * Runs a list of tasks as one coroutine, handing outputs on, adding up weighted progress and
 * stopping at the first task that throws or leaves an errorMsg.
 */
#include "core/for_scripts/TaskGroup.h"

namespace Kiv::Models {

void TaskNode::progress(float share) {
  progress_ = share;
  onProgressUpdate(share);
}

Task<> TaskNode::Process() {
  // Fails any task whose class does not override Process.
  errorMsg = "the task \"" + taskName + "\" has no steps";
  co_return;
}

void TaskGroup::Execute() {
  Setup();
  start(WorkFlow(), Keep{this});
}

void TaskGroup::Setup() {
  loads = current = 0;
  for (const Ref<TaskNode>& task : tasks) loads += task->taskLoad;
  errorMsg.clear();
}

Task<> TaskGroup::WorkFlow() {
  for (int i = 0; i < tasks.size() && errorMsg.empty(); ++i) {
    try {
      co_await run(tasks[i]);
    } catch (const std::exception& failure) {
      errorMsg = failure.what();
    }
  }
  onComplite(errorMsg.empty());
}

/// What a task reports counts until its first wait. From then on it counts as a whole.
Task<> TaskGroup::run(Ref<TaskNode> task) {
  task->inputData = currentTask ? currentTask->outputData : Value();
  currentTask = task;
  int before = current;
  task->onProgressUpdate = {this, &TaskGroup::OnTaskProgressUpdate};
  TaskHandle steps = start(task->Process(), Keep{task});
  task->onProgressUpdate = {};
  // A task of load 10 that is still running adds exactly 10 here, whatever it reported before; one
  // already done keeps the sum of its reports.
  if (!steps.done()) current = before + task->taskLoad;
  co_await steps;
  if (!trimmed(task->errorMsg).empty()) errorMsg = task->errorMsg;
}

}  // namespace Kiv::Models
