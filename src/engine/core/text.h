#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/utf8.h"
#include "engine/core/value.h"

namespace engine {

/// Numbers as players read them: at most 15 digits (a float 7), never an exponent, the same on every device.
std::string numberText(int64_t number);
std::string numberText(double number);
std::string numberText(float number);

/// Fills "{0}", "{1:D2}" and so on with the arguments. Forms of numbers:
/// D3 at least three digits, N2 as 1,234.50, F1 as 1234.5, P0 as 12%, 00 at least two digits.
/// "{{" and "}}" stand for braces. What can't be filled stays as written.
std::string formatList(std::string_view pattern, const Values& arguments);
template <class... Args>
std::string format(std::string_view pattern, const Args&... arguments) {
  return formatList(pattern, Values{Value(arguments)...});
}

/// As `format`, but none when anything can't be filled.
Opt<std::string> tryFormatList(std::string_view pattern, const Values& arguments);
template <class... Args>
Opt<std::string> tryFormat(std::string_view pattern, const Args&... arguments) {
  return tryFormatList(pattern, Values{Value(arguments)...});
}

/// The number that a text says, white space around it aside; none when it says anything else or more than
/// `Number` can hold. For all integers, float and double.
template <class Number = int>
Opt<Number> parseNumber(std::string_view text);

/// "1, 2, 3"; an empty text is an empty list, and one bad item leaves none.
template <class Number = int>
Opt<List<Number>> parseNumbers(std::string_view text, std::string_view separator = ",");

/// Keeps empty items: "a,,b" has three, "" has one.
List<std::string> split(std::string_view text, std::string_view separator);
std::string join(const List<std::string>& items, std::string_view separator);
std::string replaced(std::string_view text, std::string_view part, std::string_view by);
std::string_view trimmed(std::string_view text);

enum class Case { Match, Ignore };
bool sameText(std::string_view a, std::string_view b, Case letters = Case::Match);
/// Below, equal to or above 0, by character codes.
int compareText(std::string_view a, std::string_view b, Case letters = Case::Match);

/// The one order of names that players see: marks, digits, letters; case and accents count only when all
/// else is equal.
int compareNames(std::string_view a, std::string_view b);

/// "red", "#RRGGBB" or "#RRGGBBAA", with or without quotes.
Opt<Color> parseColor(std::string_view text);

}  // namespace engine
