#pragma once
#include "config/Enums.h"
#include "framework/Prelude.h"

// The home base.

namespace Kiv::Model::Dao {

enum class BUILD_STATUS : int { NORMAL = 0, LOCK = 1, BUILDING = 2, LOCK_ACTIVE = 3, CAN_BUILD = 4 };

struct DAOBuild : Object {
  int id = 0, configId = 0, pos = 0, level = 0;
  BUILD_STATUS status = BUILD_STATUS::NORMAL;
  int64_t timeAt = 0;  // while BUILDING the end of the work, else where production is counted from
};

enum class SmithStatus : int { NONE = 0, FORGING = 1, READY = 2 };
enum class SmithPositionType : int { SELF = 0, SELF_FRIEND = 1, FRIEND_SELF = 2 };

struct DaoSmith : Object {
  std::string id, accountId;
  SmithStatus status = SmithStatus::NONE;
  BUILD_CATEGORY buildType = BUILD_CATEGORY::NONE;
  SmithPositionType positionType = SmithPositionType::SELF;
  std::string friendAccountId;
  int level = 0, equipType = 0;
  DateTime timeAt;
};

}  // namespace Kiv::Model::Dao

/// The workers at one kind of resource.
struct FieldWorkers : engine::Object {
  int resuorceType = 0, workersNum = 0;
  float lastRemain = 0;
};
