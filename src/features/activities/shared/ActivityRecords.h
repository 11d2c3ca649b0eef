#pragma once
#include "config/Missions.h"
#include "framework/Prelude.h"

namespace Kiv::Game::Enum {

/// The kinds of activities. The `tag` of a definition is one of these numbers as a text.
enum class ACTIVITY_TYPE : int {
  DAILY = 1,
  CHEST = 2,
  WISH = 3,
  COMMUNITY = 4,
  REDEMPTIONE_CODE = 5,
  SEVENDAYS = 99
};

enum class COMMUNITY_TYPE : int { FACEBOOK = 0, DISCORD = 1, INSTAGRAM = 2, REDDIT = 3 };

}  // namespace Kiv::Game::Enum

namespace Kiv::Model::Dao {

/// How far the player has come in an activity.
struct DAOActivity : Object {
  std::string activityId;
  int64_t activeTime = 0;
  int activeLevel = 0, status = 0;
  int process = 0;  // chests opened
  int64_t completeTime = 0;
  int64_t lastRewardTime =
      0;  // milliseconds since 1970: the last chest was opened, or the first one unlocked
  bool isNew = false;
  Opt<List<int>> rewardList;  // positions of the rewards that were claimed
};

}  // namespace Kiv::Model::Dao
