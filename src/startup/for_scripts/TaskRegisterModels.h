#pragma once
#include "core/for_scripts/TaskGroup.h"

namespace Kiv::Startup {

/// For scripts that lead into the game by a TaskGroup: brings the components of a player who has logged in to
/// life, and hands them his account.
class TaskRegisterModels : public TaskNode {
 public:
  TaskRegisterModels() : TaskNode("", 2) {}
  Task<> Process() override;
};

}  // namespace Kiv::Startup
