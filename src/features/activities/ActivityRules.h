#pragma once
#include "features/activities/shared/ActivityRecords.h"

namespace Kiv::Game {

/// What follows from an activity's definition and the player's record of it, which may be none. Times are
/// milliseconds since 1970.
struct ActivityRules {
  static constexpr int chestCount = 4, daysOfCycle = 7;

  /// The first cycle of check-ins has rewards of its own; all later ones share theirs.
  static int PoolAfter(int daysDone) { return daysDone < daysOfCycle ? 1 : 2; }

  /// Days begin at 00:00 UTC, wherever the server stands.
  static int64_t DayOf(int64_t time) { return time / 86'400'000; }
  /// -1 for a tag that is no number.
  static ACTIVITY_TYPE KindOf(const ConfigActivity& activity);
  static std::string TagOf(ACTIVITY_TYPE kind) { return std::to_string(int(kind)); }
  /// 0 for a text that is no number, so such an activity is over.
  static int64_t EndOf(const ConfigActivity& activity);

  static bool HasTab(const ConfigActivity& activity, bool isRunning, bool isCompleted, int64_t now);

  // Whether there is something to collect
  static bool ChestWaits(const ConfigActivity& activity, const Ref<DAOActivity>& record, int64_t now);
  static bool WishRewardWaits(const ConfigActivity& activity, const Ref<DAOActivity>& record, int score);
  static bool CommunityWaits(const Ref<DAOActivity>& record);

  /// "1d 01:01:01"; none when there is no second to show.
  static Opt<std::string> CountdownText(int64_t left);
};

}  // namespace Kiv::Game
