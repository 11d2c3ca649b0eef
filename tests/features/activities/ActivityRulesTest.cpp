#include "features/activities/ActivityRules.h"

#include <gtest/gtest.h>

namespace Kiv {
namespace {

constexpr int64_t now = 1'715'767'200'000;

ConfigActivity needing(std::initializer_list<int> values) {
  ConfigActivity activity;
  for (int value : values) activity.rewards.add(make<ConfigActivityReward>())->rewardCondValue = value;
  return activity;
}

Ref<DAOActivity> claimed(Opt<List<int>> rewards) {
  auto record = make<DAOActivity>();
  record->rewardList = std::move(rewards);
  return record;
}

TEST(ActivityRulesTest, WhichActivitiesGetATab) {
  const std::string later = std::to_string(now + 1);
  struct Case {
    const char *what, *tag;
    std::string end;
    int mode, hideType;
    bool isRunning, isCompleted, hasTab;
  };
  const Case cases[] = {
      {"a plain one", "1", later, 0, 0, false, false, true},
      {"ends now", "1", std::to_string(now), 0, 0, true, false, false},
      {"codes", "5", later, 0, 0, true, false, false},
      {"needs a record", "3", later, 1, 1, false, false, false},
      {"has the record", "3", later, 1, 1, true, false, true},
      {"needs none while it never hides", "3", later, 1, 0, false, true, true},
      {"hides when completed", "4", later, 0, 1, false, true, false},
      {"always hidden", "4", later, 0, 2, true, false, false},
      {"no number as tag", "daily", later, 0, 0, true, false, false},
      {"no number as end", "1", "soon", 0, 0, true, false, false},
      {"too few chests", "2", later, 0, 0, true, false, false}};
  for (const Case& each : cases) {
    ConfigActivity activity = needing({1, 2, 3});
    activity.tag = each.tag;
    activity.endTime = each.end;
    activity.mode = each.mode;
    activity.hideType = each.hideType;
    EXPECT_EQ(ActivityRules::HasTab(activity, each.isRunning, each.isCompleted, now), each.hasTab)
        << each.what;
  }
}

TEST(ActivityRulesTest, WhatWaitsToBeCollected) {
  ConfigActivity chests = needing({3600});
  auto record = make<DAOActivity>();
  record->lastRewardTime = now - 3'599'000;
  EXPECT_TRUE(ActivityRules::ChestWaits(chests, nullptr, now));
  EXPECT_FALSE(ActivityRules::ChestWaits(chests, record, now));
  EXPECT_TRUE(ActivityRules::ChestWaits(chests, record, now + 1000));
  record->process = 1;
  EXPECT_FALSE(ActivityRules::ChestWaits(chests, record, now + 1000));

  ConfigActivity track = needing({100, 300});
  EXPECT_FALSE(ActivityRules::WishRewardWaits(track, claimed(List<int>{0}), 250));
  EXPECT_TRUE(ActivityRules::WishRewardWaits(track, claimed(List<int>{0}), 300));
  EXPECT_FALSE(ActivityRules::WishRewardWaits(track, claimed(std::nullopt), 300));

  EXPECT_TRUE(ActivityRules::CommunityWaits(claimed(std::nullopt)));
  EXPECT_FALSE(ActivityRules::CommunityWaits(claimed(List<int>{0})));
  EXPECT_FALSE(ActivityRules::CommunityWaits(nullptr));
}

TEST(ActivityRulesTest, Countdowns) {
  const std::pair<int64_t, const char*> cases[] = {
      {90'061'000, "1d 01:01:01"},
      {59'000, "00:00:59"},
      {86'400'000, "as before"},
      {-90'061'000, "as before"}};
  for (auto [left, text] : cases) EXPECT_EQ(ActivityRules::CountdownText(left).orElse("as before"), text);
}

}  // namespace
}  // namespace Kiv
