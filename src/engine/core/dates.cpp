/*
 * Turns calendar dates into one count of ticks and back, and writes and reads them as text. That
 * count is all a DateTime holds: `make` checks the parts and adds them up, `fromTicks` clamps the
 * count, and the getters divide it into parts again. `text` and `parseDate` both walk a pattern
 * through `forEachField`, so writing and reading split it alike; a DateReader gathers the parts
 * and hands them to `make`. Zone shifts between milliseconds since 1970 and ticks since year 1.
 */
#include "engine/core/dates.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <ctime>

#include "engine/core/failure.h"
#include "engine/core/text.h"

namespace engine {

namespace {

constexpr int64_t ticksPerSecond = 1000 * DateTime::ticksPerMs;
constexpr int64_t ticksPerDay = 86'400 * ticksPerSecond;
constexpr int64_t lastTick = 3'652'059 * ticksPerDay - 1;  // the end of year 9999

constexpr std::chrono::sys_days firstDay = std::chrono::year(1) / 1 / 1;
// The first day lies before 1970, so its distance is negative and gets turned round: 719,162 days,
// or 62,135,596,800,000 ms, to be added to a count from 1970.
constexpr int64_t msTo1970 = std::chrono::milliseconds(-firstDay.time_since_epoch()).count();

// Only years from 1 to 9999 come here: far beyond them the library's calendar wraps around.
struct YearMonthDay {
  int year, month, day;
};

int64_t dayNumber(int year, int month, int day) {
  std::chrono::sys_days date = std::chrono::year(year) / month / day;
  return (date - firstDay).count();
}

YearMonthDay calendar(int64_t dayNumber) {
  std::chrono::year_month_day date = firstDay + std::chrono::days(dayNumber);
  return {int(date.year()), int(unsigned(date.month())), int(unsigned(date.day()))};
}

// A sum that stops at the ends of 64 bits.
int64_t add(int64_t a, int64_t b) {
  int64_t sum;
  // A sum overflows only when both sides have the same sign, so the sign of b alone tells which
  // end was passed.
  if (!__builtin_add_overflow(a, b, &sum)) return sum;
  return b > 0 ? INT64_MAX : INT64_MIN;
}

// Stops at the ends of 64 bits like `add`. The second factor must be positive, since on overflow
// the sign is taken from the first alone.
int64_t times(int64_t a, int64_t positive) {
  int64_t product;
  if (!__builtin_mul_overflow(a, positive, &product)) return product;
  return a > 0 ? INT64_MAX : INT64_MIN;
}

/// One step of a pattern: a run of one letter such as "MM", or a character that stands for itself.
struct Field {
  char letter = 0;  // 0 for a character that stands for itself
  int count = 0;
  char plain = 0;
};

template <class Each>
void forEachField(std::string_view pattern, Each each) {
  bool quoted = false;
  for (size_t i = 0; i < pattern.size();) {
    char c = pattern[i];
    // Quote marks are dropped and only switch the mode: 'T'H gives a plain T, then a field of one
    // H. Without a closing mark the rest of the pattern is plain.
    if (c == '\'') {
      quoted = !quoted;
      ++i;
    } else if (quoted || std::string_view("yMdHhmsft").find(c) == std::string_view::npos) {
      each(Field{.plain = c});
      ++i;
    } else {
      // A run that reaches the end of the pattern finds npos, which is cut to the pattern's size.
      size_t end = std::min(pattern.find_first_not_of(c, i), pattern.size());
      each(Field{.letter = c, .count = int(end - i)});
      i = end;
    }
  }
}

std::string padded(int64_t number, int width) {
  std::string digits = numberText(number);
  return digits.size() < size_t(width) ? std::string(size_t(width) - digits.size(), '0') + digits : digits;
}

std::string fraction(int64_t ticks, int digits) {
  // Tenths come first, so the seven digits are cut or extended on the right: 1,234,567 ticks past
  // the second give "12" for two digits and "123456700" for nine.
  std::string all = padded(ticks % ticksPerSecond, 7);
  all.resize(size_t(digits), '0');
  return all;
}

int twelveHours(int hour) { return hour % 12 == 0 ? 12 : hour % 12; }

/// Reads a text along a pattern and collects what it says.
class DateReader {
 public:
  explicit DateReader(std::string_view text) : rest_(text) {}

  // Each field takes its characters off the front of the text, so fields must come in the
  // pattern's order. After the first mismatch nothing more is read, which is why the readers below
  // may simply overwrite `fits_`.
  void read(Field field) {
    if (!fits_) return;
    switch (field.letter) {
      case 'y':
        return readYear(field.count);
      case 'M':
        // The count is not passed on: M and MM both take one or two digits.
        return readNumber(month_);
      case 'd':
        return readNumber(day_);
      case 'h':
      case 'H':
        return readNumber(hour_);
      case 'm':
        return readNumber(minute_);
      case 's':
        return readNumber(second_);
      case 'f':
        return readFraction();
      case 't':
        return readHalfOfDay();
      default:
        fits_ = take(field.plain);
    }
  }

  Opt<DateTime> result() const {
    // Text left over counts as a mismatch; `parseDate` without a pattern needs this to tell its
    // forms apart.
    if (!fits_ || !rest_.empty()) return {};
    if (half_ && (hour_ < 1 || hour_ > 12)) return {};
    // 12 wraps to 0 before the afternoon's 12 hours are added: 12 AM gives 0, 12 PM gives 12 and 3
    // PM gives 15.
    int hour = half_ ? hour_ % 12 + (half_ == 'p' ? 12 : 0) : hour_;
    auto date = DateTime::make(year_, month_, day_, hour, minute_, second_);
    if (!date) return {};
    // `make` takes nothing finer than milliseconds, so the fraction is added afterwards as ticks.
    return DateTime::fromTicks(date->ticks() + fraction_);
  }

 private:
  bool take(char c) {
    if (rest_.empty() || rest_.front() != c) return false;
    rest_.remove_prefix(1);
    return true;
  }

  int readDigits(int atMost, int64_t& number) {
    int count = 0;
    for (number = 0; count < atMost && !rest_.empty() && rest_.front() >= '0' && rest_.front() <= '9';
         ++count) {
      number = number * 10 + (rest_.front() - '0');
      rest_.remove_prefix(1);
    }
    return count;
  }

  void readNumber(int& field) {
    int64_t number;
    fits_ = readDigits(2, number) > 0;
    field = int(number);
  }

  void readYear(int width) {
    int64_t number;
    // Unlike the other numbers, a year must have its full width. Two digits are placed around
    // 2000: 49 becomes 2049, 50 becomes 1950.
    int wanted = width <= 2 ? 2 : 4;
    fits_ = readDigits(wanted, number) == wanted;
    year_ = int(wanted == 2 ? number + (number < 50 ? 2000 : 1900) : number);
  }

  void readFraction() {
    int digits = readDigits(7, fraction_);
    fits_ = digits > 0;
    // Scales to ticks, which are seven digits of a second: "5" becomes 5,000,000. Further digits
    // are read but dropped.
    for (; digits < 7; ++digits) fraction_ *= 10;
    while (!rest_.empty() && rest_.front() >= '0' && rest_.front() <= '9') rest_.remove_prefix(1);
  }

  void readHalfOfDay() {
    bool morning = sameText(rest_.substr(0, 2), "am", Case::Ignore);
    fits_ = morning || sameText(rest_.substr(0, 2), "pm", Case::Ignore);
    half_ = morning ? 'a' : 'p';
    if (fits_) rest_.remove_prefix(2);
  }

  std::string_view rest_;
  bool fits_ = true;
  int year_ = 1, month_ = 1, day_ = 1, hour_ = 0, minute_ = 0, second_ = 0;
  int64_t fraction_ = 0;
  char half_ = 0;  // 'a' or 'p' once the text told
};

// The device's own rules may change over the year.
int64_t deviceOffsetMs(int64_t utcMs) {
  time_t seconds = time_t(utcMs / 1000);
  tm local{};
  // `tm_gmtoff` is in seconds east of UTC. When the system cannot convert the moment, the offset
  // counts as zero.
  return localtime_r(&seconds, &local) ? int64_t(local.tm_gmtoff) * 1000 : 0;
}

}  // namespace

int daysInMonth(int year, int month) {
  auto last = std::chrono::year(year) / month / std::chrono::last;
  return int(unsigned(last.day()));
}

Opt<DateTime> DateTime::make(
    int year, int month, int day, int hour, int minute, int second, int millisecond) {
  auto within = [](int number, int first, int last) { return number >= first && number <= last; };
  // The order matters: `daysInMonth` is asked only once year and month are known to be in range.
  if (!within(year, 1, 9999) || !within(month, 1, 12) || !within(day, 1, daysInMonth(year, month))) return {};
  if (!within(hour, 0, 23) || !within(minute, 0, 59) || !within(second, 0, 59)) return {};
  if (!within(millisecond, 0, 999)) return {};
  int64_t seconds = (hour * 60 + minute) * 60 + second;
  return fromTicks(
      dayNumber(year, month, day) * ticksPerDay + seconds * ticksPerSecond + millisecond * ticksPerMs);
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int millisecond) {
  auto date = make(year, month, day, hour, minute, second, millisecond);
  if (!date)
    throw Failure("no such date: " + padded(year, 4) + "-" + padded(month, 2) + "-" + padded(day, 2));
  *this = *date;
}

DateTime DateTime::fromTicks(int64_t ticks) {
  DateTime date;
  // The getters rely on this range: it keeps `calendar` within the years 1 to 9999.
  date.ticks_ = std::clamp<int64_t>(ticks, 0, lastTick);
  return date;
}

int DateTime::year() const { return calendar(ticks_ / ticksPerDay).year; }
int DateTime::month() const { return calendar(ticks_ / ticksPerDay).month; }
int DateTime::day() const { return calendar(ticks_ / ticksPerDay).day; }
int DateTime::hour() const { return int(ticks_ % ticksPerDay / (3600 * ticksPerSecond)); }
// The day need not be taken off first, as it is a whole number of hours.
int DateTime::minute() const { return int(ticks_ / (60 * ticksPerSecond) % 60); }
int DateTime::second() const { return int(ticks_ / ticksPerSecond % 60); }
int DateTime::millisecond() const { return int(ticks_ / ticksPerMs % 1000); }
// Day 0 is a Monday, while the enum starts with Sunday, hence the 1.
Weekday DateTime::weekday() const { return Weekday((ticks_ / ticksPerDay + 1) % 7); }
DateTime DateTime::date() const { return fromTicks(ticks_ - ticks_ % ticksPerDay); }

DateTime DateTime::plusMs(int64_t milliseconds) const {
  // Both steps stop at the ends of 64 bits, so a huge amount reaches `fromTicks` with its sign
  // intact and is clamped there instead of wrapping.
  return fromTicks(add(ticks_, times(milliseconds, ticksPerMs)));
}

DateTime DateTime::plusDays(int64_t days) const { return fromTicks(add(ticks_, times(days, ticksPerDay))); }

DateTime DateTime::plusMonths(int64_t months) const {
  auto [year, month, day] = calendar(ticks_ / ticksPerDay);
  // Months are counted from a year 0, so year 1 starts at 12. 31 January 2024 plus one month gives
  // 24,289: year 2024, remainder 1, so February, and the day drops to 29.
  int64_t count = add(int64_t(year) * 12 + month - 1, months);
  if (count < 12) return fromTicks(0);
  if (count / 12 >= 10'000) return fromTicks(lastTick);
  int newYear = int(count / 12), newMonth = int(count % 12) + 1;
  int newDay = std::min(day, daysInMonth(newYear, newMonth));
  return fromTicks(dayNumber(newYear, newMonth, newDay) * ticksPerDay + ticks_ % ticksPerDay);
}

// Part of a millisecond is cut off towards zero, in both directions.
int64_t DateTime::msSince(DateTime earlier) const { return (ticks_ - earlier.ticks_) / ticksPerMs; }

std::string DateTime::text(std::string_view pattern) const {
  auto [year, month, day] = calendar(ticks_ / ticksPerDay);
  std::string out;
  forEachField(pattern, [&](Field field) {
    switch (field.letter) {
      case 'y':
        out += field.count <= 2 ? padded(year % 100, field.count) : padded(year, field.count);
        break;
      case 'M':
        out += padded(month, field.count);
        break;
      case 'd':
        out += padded(day, field.count);
        break;
      case 'H':
        out += padded(hour(), field.count);
        break;
      case 'h':
        out += padded(twelveHours(hour()), field.count);
        break;
      case 'm':
        out += padded(minute(), field.count);
        break;
      case 's':
        out += padded(second(), field.count);
        break;
      case 'f':
        out += fraction(ticks_, field.count);
        break;
      case 't':
        out += hour() < 12 ? "AM" : "PM";
        break;
      default:
        out += field.plain;
    }
  });
  return out;
}

Opt<DateTime> parseDate(std::string_view text, std::string_view pattern) {
  DateReader reader(trimmed(text));
  forEachField(pattern, [&](Field field) { reader.read(field); });
  return reader.result();
}

Opt<DateTime> parseDate(std::string_view text) {
  static constexpr std::array days = {"yyyy-M-d", "yyyy/M/d", "M/d/yyyy"};
  static constexpr std::array times = {
      "",         " H:m:s",      " H:m",     " h:m:s tt",  " h:m tt",
      "'T'H:m:s", "'T'H:m:s'Z'", " H:m:s.f", "'T'H:m:s.f", "'T'H:m:s.f'Z'"};
  // The first form that fits the whole text wins. "3/4/2024 5:06 PM" fails the year-first forms,
  // leaves " PM" over with " H:m", and fits "M/d/yyyy h:m tt": 4 March, 17:06.
  for (auto* day : days)
    for (auto* time : times)
      if (auto date = parseDate(text, std::string(day) + time)) return date;
  return {};
}

DateTime Zone::at(int64_t utcMs) const {
  int64_t offset = device_ ? deviceOffsetMs(utcMs) : int64_t(minutes_) * 60'000;
  return DateTime::fromTicks(times(add(add(utcMs, offset), msTo1970), DateTime::ticksPerMs));
}

int64_t Zone::utcMs(DateTime date) const {
  // Takes the date as if it were UTC, dropping ticks below a millisecond; the offset is subtracted
  // afterwards.
  int64_t there = date.ticks() / DateTime::ticksPerMs - msTo1970;
  if (!device_) return there - int64_t(minutes_) * 60'000;
  // the offset depends on the moment that is looked for: the first guess is wrong by an hour at most
  int64_t guess = there - deviceOffsetMs(there);
  // Say clocks go from one hour ahead to two at 01:00 UTC. For 01:30 there, the first lookup finds
  // two hours and guesses 23:30 the day before; the lookup at that guess finds one hour, giving
  // 00:30.
  return there - deviceOffsetMs(guess);
}

}  // namespace engine
