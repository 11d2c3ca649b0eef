/*
 * Checks the server clock that GameContext keeps. The tests give it a time with SyncTime, let the
 * test clock run on and read the time back, as milliseconds or as a date in the server's zone.
 * GameContext is one shared instance, so a test sets what it relies on.
 */
#include "core/GameContext.h"
#include "tests/support/framework/FrameworkTest.h"

namespace Kiv {
namespace {

struct ClockTest : FrameworkTest {
  Ref<GameContext> context = GameContext::Instance();

  /// Makes it this time at a server in UTC.
  void setServerTime(DateTime date) {
    // The zone is set to UTC directly, so the date given here is also the date the server shows.
    context->ServerTimeZone = utc;
    context->SyncTime(utc.utcMs(date));
  }
};

TEST_F(ClockTest, FollowsTheServerWhateverTheDeviceSays) {
  context->SyncTime(1'600'000'000'000);
  context->SetServerTimeZone("GMT+8");
  EXPECT_EQ(context->ServerTime().text(), "2020-09-13 20:26:40");
  clock.sleep(2.5);
  EXPECT_EQ(context->ServerTimeMills(), 1'600'000'002'500);
  context->SyncTime(1'600'000'000'000);
  clock.sleep(0.0025);
  // 2.5 ms have passed: the milliseconds are cut down to 2, while the ticks keep the rest. A tick
  // is 100 ns, so 2.5 ms are 25,000 ticks.
  EXPECT_EQ(context->ServerTimeMills(), 1'600'000'000'002);
  EXPECT_NEAR(double(context->ServerTime().ticks() % 100'000), 25'000, 10);
}

TEST_F(ClockTest, ATimeThatIsNoneLeavesItAsItIs) {
  context->SyncTime(1'600'000'000'000);
  for (int64_t time : {INT64_MIN, int64_t(-1), int64_t(0), int64_t(1) << 50, INT64_MAX}) {
    context->SyncTime(time);
    EXPECT_EQ(context->ServerTimeMills(), 1'600'000'000'000) << time;
  }
}

TEST_F(ClockTest, ReadsZones) {
  struct Case {
    const char* key;
    int minutes;
    bool known;
  };
  for (const Case& each :
       {Case{"GMT+8", 480, true}, Case{"GMT-7", -420, true}, Case{"+9", 540, true}, Case{"8", 480, true},
        Case{"UTC+ 0", 0, true}, Case{"GMT+5:30", 480, false}, Case{"GMT-3", -180, true},
        Case{"GMT+14", 840, true}, Case{"GMT+15", 480, false}, Case{"", 480, false},
        Case{"GMT", 480, false}}) {
    int before = complaints("no such time zone");
    context->SetServerTimeZone(each.key);
    // The two dates lie apart by the zone's offset. An unknown key falls back to 480 minutes and
    // does not keep the last zone: "GMT+5:30" comes after an offset of 0 and still gives 480.
    EXPECT_EQ(context->ServerTime1970().msSince(utc.at(0)), each.minutes * 60'000) << each.key;
    EXPECT_EQ(complaints("no such time zone") - before, each.known ? 0 : 1) << each.key;
  }
}

TEST_F(ClockTest, ThingsStartAnewAtMidnight) {
  struct Case {
    DateTime now, day, monday, month;
  };
  // A start that is now does not count as the next one: at 0:00 on Monday the 16th, the next
  // Monday is the 23rd.
  for (const Case& each :
       {Case{{2024, 1, 31, 23, 59, 59}, {2024, 2, 1}, {2024, 2, 5}, {2024, 2, 1}},
        Case{{2024, 12, 15}, {2024, 12, 16}, {2024, 12, 16}, {2025, 1, 1}},        // a Sunday
        Case{{2024, 12, 16}, {2024, 12, 17}, {2024, 12, 23}, {2025, 1, 1}},        // a Monday
        Case{{2024, 12, 14, 5}, {2024, 12, 15}, {2024, 12, 16}, {2025, 1, 1}}}) {  // a Saturday
    setServerTime(each.now);
    EXPECT_EQ(context->NextRefreshTime(), each.day) << each.now.text();
    EXPECT_EQ(context->NextMondayTime(), each.monday) << each.now.text();
    EXPECT_EQ(context->NextMonthOneDayTime(), each.month) << each.now.text();
  }
}

}  // namespace
}  // namespace Kiv
