#pragma once
#include "core/TaskService.h"
#include "net/records/Missions.h"

// What missions, seven-day missions and achievements share: each has a condition that the client tests, and a
// progress that the server keeps.

namespace Kiv::Models {

struct Goal {
  MissionTarget target{};
  TaskArgs args{0, 0, 0, 0};

  /// Nobody but the client sees these happen, so the server is told of every new count.
  bool isClientCounted() const { return MissionTarget(20001) <= target && target <= MissionTarget(20100); }
};

}  // namespace Kiv::Models
