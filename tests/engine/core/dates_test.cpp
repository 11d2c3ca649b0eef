/*
 * Checks the calendar: a Zone turns moments in UTC milliseconds into dates and back, dates step by
 * days and months, and patterns write and read them. Results past either end of the range stop
 * there, with DateTime() as the earliest, while an impossible date is refused. One test changes TZ
 * for the whole process and puts it back at its end.
 */
#include "engine/core/dates.h"

#include <gtest/gtest.h>
#include <cstdlib>

namespace engine {
namespace {

constexpr int64_t leapDay2024 = 1709208000000;  // 2024-02-29 12:00 UTC, a Thursday

TEST(Dates, ReadsMomentsByZone) {
  EXPECT_EQ(utc.at(leapDay2024), DateTime(2024, 2, 29, 12));
  EXPECT_EQ(Zone::hours(13).at(leapDay2024), DateTime(2024, 3, 1, 1));
  // 330 minutes are five and a half hours, so 12:00 becomes 6:30.
  EXPECT_EQ(Zone::minutes(-330).at(leapDay2024), DateTime(2024, 2, 29, 6, 30));
  EXPECT_EQ(Zone::hours(8).utcMs(DateTime(2024, 2, 29, 20)), leapDay2024);
  // Moments before 1970 must round down; cutting toward zero would land on 1 January 1970.
  EXPECT_EQ(utc.at(-1), DateTime(1969, 12, 31, 23, 59, 59, 999));
  // From 0001-01-01 to 1970-01-01 are 719,162 days of 864,000,000,000 ticks each.
  EXPECT_EQ(utc.at(0).ticks(), 621355968000000000);
  EXPECT_EQ(utc.at(leapDay2024).weekday(), Weekday::Thursday);
  EXPECT_EQ(DateTime().weekday(), Weekday::Monday);
  EXPECT_EQ(utc.at(INT64_MAX), DateTime::fromTicks(INT64_MAX));
  EXPECT_EQ(Zone::hours(-8).at(INT64_MIN), DateTime());
}

TEST(Dates, DeviceZoneFollowsSummerTime) {
  const char* before = getenv("TZ");
  // setenv may invalidate the text getenv returned, so it is copied; the pointer later tells just
  // whether TZ was set at all.
  std::string kept = before ? before : "";
  // One hour ahead of UTC, with summer time from the last Sunday of March to the last of October
  // at 3:00. tzset makes the C library take up the change.
  setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
  tzset();
  EXPECT_EQ(Zone::device().at(leapDay2024), DateTime(2024, 2, 29, 13));
  // On 31 March 2024 the clock jumps from 2:00 to 3:00, so 1:59 and 3:00 are neighbours; on 27
  // October the hour before 3:00 comes twice. Times inside those two hours are left out, as they
  // name no moment or two.
  for (DateTime local :
       {DateTime(2024, 7, 1, 0, 30), DateTime(2024, 3, 31, 3), DateTime(2024, 3, 31, 1, 59),
        DateTime(2024, 10, 27, 3), DateTime(2024, 12, 24)})
    EXPECT_EQ(Zone::device().at(Zone::device().utcMs(local)), local) << local.text();
  before ? setenv("TZ", kept.c_str(), 1) : unsetenv("TZ");
  tzset();
}

TEST(Dates, EveryDayComesBackFromItsNumber) {
  DateTime day;
  // A calendar counted by hand, starting like DateTime() at 1 January of year 1, is held against
  // the computed one.
  int year = 1, month = 1, dayOfMonth = 1;
  for (int i = 0; i < 150'000; ++i) {  // four centuries, one of which has its leap day
    ASSERT_EQ(day, DateTime(year, month, dayOfMonth));
    ASSERT_TRUE(day.year() == year && day.month() == month && day.day() == dayOfMonth) << i;
    day = day.plusDays(1);
    if (++dayOfMonth > daysInMonth(year, month)) dayOfMonth = 1, ++month;
    if (month > 12) month = 1, ++year;
  }
}

TEST(Dates, StepsKeepTheDayWhereTheyCan) {
  DateTime last(2024, 1, 31, 8, 5);
  // February 2024 has no 31st, so the day is cut to the 29th while the time stays.
  EXPECT_EQ(last.plusMonths(1), DateTime(2024, 2, 29, 8, 5));
  EXPECT_EQ(last.plusMonths(-2), DateTime(2023, 11, 30, 8, 5));
  EXPECT_EQ(last.plusMonths(12), DateTime(2025, 1, 31, 8, 5));
  EXPECT_EQ(last.plusMonths(INT64_MAX), DateTime::fromTicks(INT64_MAX));
  EXPECT_EQ(last.plusMonths(-1'000'000), DateTime());
  EXPECT_EQ(last.plusDays(-31), DateTime(2023, 12, 31, 8, 5));
  EXPECT_EQ(last.plusMs(-1).msSince(last), -1);
  EXPECT_EQ(last.plusDays(INT64_MAX), DateTime::fromTicks(INT64_MAX));
  EXPECT_EQ(last.date(), DateTime(2024, 1, 31));
  // make answers an impossible date with an empty result, the constructor with a Failure.
  EXPECT_FALSE(DateTime::make(2023, 2, 29));
  EXPECT_FALSE(DateTime::make(2023, 13, 1));
  EXPECT_THROW(DateTime(2023, 2, 29), Failure);
}

TEST(Dates, WritesAndReadsByPattern) {
  DateTime date(2024, 3, 5, 0, 7, 9, 45);
  struct Case {
    const char *pattern, *text;
  };
  for (auto c :
       {Case{"MM/dd/yyyy hh:mm tt", "03/05/2024 12:07 AM"},
        {"yyyy-MM-dd HH:mm:ss.fff", "2024-03-05 00:07:09.045"},
        {"d.M.yy 'at' H:m", "5.3.24 at 0:7"}}) {
    EXPECT_EQ(date.text(c.pattern), c.text);
    ASSERT_TRUE(parseDate(c.text, c.pattern)) << c.text;
    // The texts are compared, not the dates, because the first pattern drops the seconds and
    // milliseconds.
    EXPECT_EQ(parseDate(c.text, c.pattern)->text(c.pattern), c.text);
  }
  EXPECT_EQ(DateTime(2024, 3, 5, 13).text("h tt"), "1 PM");

  // Without a pattern the year may come first, or last after month and day. Blanks around the text
  // are ignored, and a closing Z leaves the hour at 13.
  for (auto* text :
       {"2024-03-05 13:07:09", "2024/3/5 13:07:09", "03/05/2024 1:07:09 PM", " 3/5/2024 13:07:09 ",
        "2024-03-05T13:07:09Z", "2024-03-05T13:07:09.0000000Z"})
    EXPECT_EQ(parseDate(text), Opt<DateTime>(DateTime(2024, 3, 5, 13, 7, 9))) << text;
  // A text must be read to its end: trailing letters, a missing day or PM after 13:07 spoil all of
  // it.
  for (auto* text :
       {"", "x", "2024-02-30", "2024-13-01", "2024-03-05 24:00", "2024-03-05 13:07 PM", "2024-03-05 x",
        "2024-03", "99999999999-1-1"})
    EXPECT_FALSE(parseDate(text)) << text;
}

}  // namespace
}  // namespace engine
