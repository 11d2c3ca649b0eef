#pragma once
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/containers.h"

namespace engine {

enum class Weekday { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

/// A date and time of day as a calendar shows them, without a zone: 100 ns ticks since the first day of
/// year 1. It ends with year 9999; whatever would lead out stops at the first or last moment.
class DateTime {
 public:
  static constexpr int64_t ticksPerMs = 10'000;

  DateTime() = default;
  /// Throws when there is no such date.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0);
  static DateTime fromTicks(int64_t ticks);
  /// None when there is no such date.
  static Opt<DateTime> make(
      int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0);

  int64_t ticks() const { return ticks_; }
  int year() const;
  int month() const;
  int day() const;
  int hour() const;
  int minute() const;
  int second() const;
  int millisecond() const;
  Weekday weekday() const;
  /// The midnight that the day began with.
  DateTime date() const;

  DateTime plusMs(int64_t milliseconds) const;
  DateTime plusDays(int64_t days) const;
  /// The same day of another month, or that month's last day when it is shorter.
  DateTime plusMonths(int64_t months) const;
  /// Negative when `earlier` comes later.
  int64_t msSince(DateTime earlier) const;

  /// Written with yyyy yy MM M dd d HH H (0 to 23) hh h (1 to 12) mm m ss s f... (fraction) tt (AM, PM);
  /// other characters stand for themselves, as does all text in 'quotes'.
  std::string text(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;

  friend auto operator<=>(DateTime, DateTime) = default;

 private:
  int64_t ticks_ = 0;
};

int daysInMonth(int year, int month);

/// Reads what `DateTime::text` writes with the same pattern; none when the text is no such date.
Opt<DateTime> parseDate(std::string_view text, std::string_view pattern);

/// Reads the usual forms: year first or month first, with or without a time.
Opt<DateTime> parseDate(std::string_view text);

/// How far a place's clocks are ahead of UTC: always as far, or by the rules of the device.
class Zone {
 public:
  constexpr Zone() = default;
  static constexpr Zone minutes(int ahead) { return Zone(ahead, false); }
  static constexpr Zone hours(int ahead) { return Zone(ahead * 60, false); }
  static constexpr Zone device() { return Zone(0, true); }

  /// The calendar there at a moment in milliseconds since 1970 UTC.
  DateTime at(int64_t utcMs) const;
  /// The moment at which the calendar there shows `date`.
  int64_t utcMs(DateTime date) const;

 private:
  constexpr Zone(int minutes, bool device) : minutes_(minutes), device_(device) {}

  int minutes_ = 0;
  bool device_ = false;
};

inline constexpr Zone utc;

}  // namespace engine
