/*
 * Derives from an activity's definition, the player's record and a given time whether a tab shows,
 * whether a reward waits and what a countdown reads. The functions store nothing and read no
 * clock: the caller passes the time.
 */
#include "features/activities/ActivityRules.h"

#include "core/ClassExtentions.h"
#include "core/UtilTools.h"

namespace Kiv::Game {

ACTIVITY_TYPE ActivityRules::KindOf(const ConfigActivity& activity) {
  return ACTIVITY_TYPE(parseNumber(activity.tag).orElse(-1));
}

int64_t ActivityRules::EndOf(const ConfigActivity& activity) {
  return parseNumber<int64_t>(activity.endTime).orElse(0);
}

bool ActivityRules::HasTab(const ConfigActivity& activity, bool isRunning, bool isCompleted, int64_t now) {
  constexpr int neverHidden = 0, hiddenWhenCompleted = 1, needsRecord = 1;
  ACTIVITY_TYPE kind = KindOf(activity);
  // At the very millisecond of the end the activity is already over.
  if (int(kind) < 0 || kind == ACTIVITY_TYPE::REDEMPTIONE_CODE || now >= EndOf(activity)) return false;
  if (kind == ACTIVITY_TYPE::CHEST && activity.rewards.size() < chestCount) return false;
  if (activity.hideType == neverHidden) return true;
  // With `hideType` 1 and `mode` 1 the tab needs a running record; with another `mode` it shows
  // without one, until completed.
  return activity.hideType == hiddenWhenCompleted && !isCompleted &&
         (isRunning || activity.mode != needsRecord);
}

/// Without a record the chests wait to be unlocked.
bool ActivityRules::ChestWaits(const ConfigActivity& activity, const Ref<DAOActivity>& record, int64_t now) {
  if (!record) return true;
  // `process` is the index of the next reward; past the last one nothing waits any more.
  if (!activity.rewards.hasIndex(record->process)) return false;
  // The condition is in seconds: 3600 is met 3,600,000 milliseconds after the last reward.
  return (now - record->lastRewardTime) / 1000 >= activity.rewards[record->process]->rewardCondValue;
}

bool ActivityRules::WishRewardWaits(
    const ConfigActivity& activity, const Ref<DAOActivity>& record, int score) {
  if (!record || !record->rewardList) return false;
  // `rewardList` holds the indexes already collected, so any other reward within the score is
  // enough.
  for (int i = 0; i < activity.rewards.size(); ++i)
    if (!record->rewardList->contains(i) && score >= activity.rewards[i]->rewardCondValue) return true;
  return false;
}

bool ActivityRules::CommunityWaits(const Ref<DAOActivity>& record) {
  return record && (!record->rewardList || record->rewardList->empty());
}

Opt<std::string> ActivityRules::CountdownText(int64_t left) {
  // 90,061,000 milliseconds give 1 day and 3,661 seconds, shown as 01:01:01.
  int64_t days = DayOf(left), seconds = left / 1000 % 86'400;
  if (seconds < 1) return {};
  return (days > 0 ? format(ToLang("{0}d "), days) : "") + UITools::formatUITimeHHMMSS(seconds);
}

}  // namespace Kiv::Game
