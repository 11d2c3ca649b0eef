#pragma once
#include "config/Enums.h"
#include "core/ITaskAction.h"

namespace Kiv::Game {

/// Makes the action of a target when it is first asked for.
class TaskActionFactory : public Object {
 public:
  /// None for a target that only the server counts.
  Ref<ITaskAction> GetAction(MissionTarget id);
  static std::string GetMissionTargetClassName(MissionTarget id);
  void ClearAllAction();

 private:
  Map<MissionTarget, Ref<ITaskAction>> mTaskActionMap;
};

}  // namespace Kiv::Game
