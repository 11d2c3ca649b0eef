#pragma once
#include "framework/Prelude.h"

namespace Kiv::Models {

/// One piece of work in a TaskGroup.
class TaskNode : public Object {
 public:
  explicit TaskNode(std::string name = {}, int load = 0) : taskName(std::move(name)), taskLoad(load) {}

  std::string taskName;
  int taskLoad;          ///< its weight in the group's progress
  std::string doing;     ///< right now
  std::string errorMsg;  ///< anything but blanks says that it has failed
  Value inputData, outputData;
  Action<float> onProgressUpdate;

  float progress() const { return progress_; }
  void progress(float share);
  virtual Task<> Process();

 private:
  float progress_ = 0;
};

/// Runs tasks one after another and gives each the output of the one before.
class TaskGroup : public Object {
 public:
  List<Ref<TaskNode>> tasks;
  Ref<TaskNode> currentTask;  ///< which runs, or ran last
  std::string errorMsg;       ///< of the task that failed or threw
  Action<bool> onComplite;    ///< once, at the end

  void Execute();
  float progress() const { return ratio(current, loads); }
  std::string mainTaskName() const { return currentTask ? currentTask->taskName : std::string(); }

  // For scripts
  std::string subTaskName() const { return currentTask ? currentTask->doing : std::string(); }

 private:
  void Setup();
  Task<> WorkFlow();
  Task<> run(Ref<TaskNode> task);
  void OnTaskProgressUpdate(float p) { current += int(float(currentTask->taskLoad) * p); }

  int loads = 0, current = 0;
};

}  // namespace Kiv::Models
