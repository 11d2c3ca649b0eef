#include "engine/core/text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {

namespace {

constexpr int doubleDigits = 15;
constexpr int floatDigits = 7;

/// A number in decimal digits: 0.DIGITS times ten to the power of `point`. Zero has no digits.
struct Decimal {
  std::string digits;
  int point = 0;
  bool negative = false;

  // halves go away from zero
  void keepDigits(int count) {
    if (count >= int(digits.size())) return dropZeros();
    if (count < 0) return clear();
    bool up = digits[size_t(count)] >= '5';
    digits.resize(size_t(count));
    if (up) raiseLast();
    dropZeros();
  }

  void keepFraction(int places) { keepDigits(point + places); }

  std::string text(int wholeDigits = 1, int fractionDigits = 0) const {
    std::string out = negative ? "-" : "";
    for (int i = std::min(0, point - wholeDigits); i < point; ++i) out += digitAt(i);
    int last = std::max(fractionDigits, int(digits.size()) - point);
    if (last <= 0) return out;
    out += '.';
    for (int i = 0; i < last; ++i) out += digitAt(point + i);
    return out;
  }

 private:
  char digitAt(int i) const { return i >= 0 && i < int(digits.size()) ? digits[size_t(i)] : '0'; }

  void clear() {
    digits.clear();
    point = 0;
    negative = false;
  }

  void raiseLast() {
    while (!digits.empty() && digits.back() == '9') digits.pop_back();
    if (!digits.empty()) {
      ++digits.back();
    } else {
      digits = "1";
      ++point;
    }
  }

  void dropZeros() {
    while (!digits.empty() && digits.back() == '0') digits.pop_back();
    if (digits.empty()) clear();
  }
};

Decimal decimalOf(double number, int digits) {
  char buffer[64];
  auto end =
      std::to_chars(buffer, buffer + sizeof buffer, std::abs(number), std::chars_format::scientific, 30).ptr;
  auto exponent = std::find(buffer, end, 'e');
  Decimal out;
  out.negative = std::signbit(number);
  out.digits.assign(1, buffer[0]).append(buffer + 2, exponent);
  int power = 0;
  std::from_chars(exponent[1] == '+' ? exponent + 2 : exponent + 1, end, power);
  out.point = power + 1;
  out.keepDigits(digits);
  return out;
}

std::string fractionText(double number, int digits) {
  if (std::isnan(number)) return "NaN";
  if (std::isinf(number)) return number > 0 ? "Infinity" : "-Infinity";
  if (number == std::trunc(number) && std::abs(number) < std::pow(10.0, digits))
    return numberText(int64_t(number));
  return decimalOf(number, digits).text();
}

}  // namespace

std::string numberText(int64_t number) {
  char buffer[24];
  return {buffer, std::to_chars(buffer, buffer + sizeof buffer, number).ptr};
}

std::string numberText(double number) { return fractionText(number, doubleDigits); }
std::string numberText(float number) { return fractionText(double(number), floatDigits); }

}  // namespace engine
