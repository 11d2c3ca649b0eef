#include "engine/data/json_text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "engine/core/utf8.h"

namespace engine {
namespace {

constexpr double Powers[] = {
    1e0,  1e1,  1e2,  1e3,  1e4,  1e5,  1e6,  1e7,  1e8,  1e9,  1e10, 1e11,
    1e12, 1e13, 1e14, 1e15, 1e16, 1e17, 1e18, 1e19, 1e20, 1e21, 1e22};

}  // namespace

void JsonText::damaged(std::string_view what) const {
  auto line = std::count(begin_, at_, '\n') + 1;
  const char* lineStart = at_;
  while (lineStart > begin_ && lineStart[-1] != '\n') --lineStart;
  throw JsonDamage(
      "line " + std::to_string(line) + ", character " + std::to_string(at_ - lineStart + 1) + ": " +
      (at_ == end_ ? "the text ends too early" : std::string(what)));
}

void JsonText::unexpected(char wanted) const {
  damaged(std::string("expected '") + wanted + "' instead of '" + *at_ + "'");
}

void JsonText::skipBlanks() {
  while (true) {
    while (*at_ == ' ' || *at_ == '\n' || *at_ == '\r' || *at_ == '\t') ++at_;
    if (*at_ != '/') return;
    std::string_view rest(at_, size_t(end_ - at_));
    bool line = rest.starts_with("//");
    if (!line && !rest.starts_with("/*")) return;
    size_t close = rest.find(line ? "\n" : "*/", 2);
    if (close == rest.npos && !line) damaged("unclosed comment");
    at_ = close == rest.npos ? end_ : at_ + close + (line ? 1 : 2);
  }
}

uint32_t JsonText::escapedUnit(const char*& at) const {
  uint32_t unit = 0;
  for (int i = 0; i < 4; ++i, ++at) {
    char c = *at;
    int digit = isDigit(c) ? c - '0' : (c | 0x20) >= 'a' && (c | 0x20) <= 'f' ? (c | 0x20) - 'a' + 10 : -1;
    if (digit < 0) damaged("bad \\u escape");
    unit = unit << 4 | uint32_t(digit);
  }
  return unit;
}

std::string_view JsonText::escapedText(const char* from, const char* at, char quote) {
  buffer_.assign(from, at);
  while (*at != quote) {
    if (!*at) {
      at_ = at;
      damaged("a NUL inside a text");
    }
    char escape = at[1];
    at += 2;
    switch (escape) {
      case 'n':
        buffer_ += '\n';
        break;
      case 'r':
        buffer_ += '\r';
        break;
      case 't':
        buffer_ += '\t';
        break;
      case 'b':
        buffer_ += '\b';
        break;
      case 'f':
        buffer_ += '\f';
        break;
      case '"':
      case '\'':
      case '\\':
      case '/':
        buffer_ += escape;
        break;
      case 'u': {
        uint32_t unit = escapedUnit(at);
        if (unit >> 10 == 0xD800 >> 10 && at[0] == '\\' && at[1] == 'u') {
          const char* after = at + 2;
          uint32_t second = escapedUnit(after);
          if (second >> 10 == 0xDC00 >> 10) {
            unit = 0x10000 + ((unit & 0x3FF) << 10 | (second & 0x3FF));
            at = after;
          }
        }
        addCharacter(buffer_, unit);  // half a pair becomes U+FFFD
        break;
      }
      default:
        at_ = at - 1;
        damaged("unknown escape");
    }
    const char* next = findTextEnd(at, quote);
    buffer_.append(at, next);
    at = next;
  }
  at_ = at + 1;
  return buffer_;
}

const char* JsonText::scanNumber() const {
  const char* at = at_ + (*at_ == '-');
  auto digits = [&] {
    if (!isDigit(*at)) damaged("not a value");
    while (isDigit(*at)) ++at;
  };
  digits();
  if (*at == '.') ++at, digits();
  if ((*at | 0x20) == 'e') {
    ++at;
    if (*at == '+' || *at == '-') ++at;
    digits();
  }
  return at;
}

JsonNumber JsonText::number() {
  int64_t integer;
  if (takeInteger(integer)) return {true, integer, 0};

  // Up to 15 digits and a power of ten that a double holds exactly: one operation gives the nearest double.
  const char* at = at_ + (*at_ == '-');
  uint64_t digits = 0;
  const char* first = at;
  while (isDigit(*at)) digits = digits * 10 + uint64_t(*at++ - '0');
  if (*at == '.' && at > first && isDigit(at[1])) {
    const char* point = at++;
    while (isDigit(*at)) digits = digits * 10 + uint64_t(*at++ - '0');
    if (at - first <= 16 && (*at | 0x20) != 'e') {
      double value = double(digits) / Powers[at - point - 1];
      if (*at_ == '-') value = -value;
      at_ = at;
      return {false, 0, value};
    }
  }

  const char* end = scanNumber();
  std::string_view token(at_, size_t(end - at_));
  bool whole = token.find_first_of(".eE") == token.npos;
  if (whole && std::from_chars(at_, end, integer).ec == std::errc()) {
    at_ = end;
    return {true, integer, 0};
  }
  double value = 0;
  if (std::from_chars(at_, end, value).ec != std::errc()) {
    // Out of range: nothing tells too small from too large but the text itself.
    value = std::strtod(std::string(token).c_str(), nullptr);
    if (value > 1 || value < -1) damaged("number out of range");
  }
  at_ = end;
  return {false, 0, value};
}

float JsonText::floating() {
  const char* from = at_;
  JsonNumber number = this->number();
  if (number.whole) return float(number.integer);
  // A double that lies exactly between two floats may have been rounded to that place: decide by the text.
  constexpr uint64_t Tail = (uint64_t(1) << 29) - 1, Half = uint64_t(1) << 28;
  double size = std::abs(number.value);
  if (size > double(std::numeric_limits<float>::max())) damaged("number out of range");
  bool undecided =
      (std::bit_cast<uint64_t>(number.value) & Tail) == Half ||
      size < double(std::numeric_limits<float>::min());
  float value = float(number.value);
  if (undecided) std::from_chars(from, at_, value);
  return value;
}

void JsonText::skip() {
  switch (char c = peek()) {
    case '{':
      eachMember([this] {
        name();
        skip();
      });
      return;
    case '[':
      eachItem([this] { skip(); });
      return;
    case '"':
    case '\'':
      text();
      return;
    default:
      if (c == '-' || isDigit(c))
        at_ = scanNumber();
      else if (!takeWord("true") && !takeWord("false") && !takeWord("null"))
        damaged("not a value");
  }
}

}  // namespace engine
