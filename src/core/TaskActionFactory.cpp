/*
 * Finds the action of a mission target by class name, creates it once and keeps it until
 * ClearAllAction().
 */
#include "core/TaskActionFactory.h"

namespace Kiv::Game {

Ref<ITaskAction> TaskActionFactory::GetAction(MissionTarget id) {
  if (mTaskActionMap.has(id)) return mTaskActionMap[id];
  const ClassInfo* type = findClass(GetMissionTargetClassName(id));
  // A miss is not remembered, so such a target is looked up again each time.
  if (!type) return {};
  mTaskActionMap.set(id, create(*type).as<ITaskAction>());
  return mTaskActionMap[id];
}

std::string TaskActionFactory::GetMissionTargetClassName(MissionTarget id) {
  switch (id) {
    case MissionTarget::MISSION_TARGET_TRUE:
      return "Kiv.Game.TaskActionTrue";
    case MissionTarget::MISSION_TARGET_FALSE:
      return "Kiv.Game.TaskActionFalse";
    case MissionTarget::MISSION_TARGET_Def:
      return "Kiv.Game.TaskActionDef";
    default:
      // Target 2010 gives "Kiv.Game.TaskAction2010", so renaming an action class cuts it off from
      // its target.
      return "Kiv.Game.TaskAction" + std::to_string(int(id));
  }
}

void TaskActionFactory::ClearAllAction() {
  for (const auto& [id, action] : mTaskActionMap) action->Clear();
  mTaskActionMap.clear();
}

}  // namespace Kiv::Game
