#pragma once
#include "core/TaskService.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Models {

/// Answers whether the conditions of the tables hold, and tells all who wait for some when to look again.
class GameCondition : public MVCService {
 public:
  bool IsConditonMeet(int configId, int count = 0) {
    return TaskService::Instance()->IsConditonMeet(configId, count);
  }
  bool IsConditonMeet(MissionTarget target, int p1, int p2, int p3, int p4, int& count) {
    return TaskService::Instance()->IsConditonMeet(target, count, {p1, p2, p3, p4});
  }
  /// What the player must do, or none for a condition without words.
  Opt<std::string> GetConditionDesc(int configId);
  void DispatchTaskUpdate(TaskModulesType module);

 protected:
  void OnRegister() override;
  void OnRemove() override { TaskService::Instance()->OnRemove(); }
};

}  // namespace Kiv::Models
