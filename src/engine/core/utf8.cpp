/*
 * Reads and writes UTF-8 one character at a time and changes case by a table of ranges.
 * takeCharacter is the decoder under the counting, cutting and rewriting functions; each call
 * removes at least one byte, which is what ends their loops. The rewriting functions go through
 * changed, which decodes, applies a function and encodes again with addCharacter, so damaged bytes
 * come out as U+FFFD.
 */
#include "engine/core/utf8.h"

#include <algorithm>

namespace engine {

namespace {

constexpr char32_t replacement = 0xFFFD;

// Upper-case letters `step` apart, each with its lower-case letter `distance` further on.
struct CaseRange {
  char32_t first, last;
  int distance;
  int step;
};

// Step 2 with distance 1 covers alphabets where upper and lower case alternate: U+0100 pairs with
// U+0101. Characters between the ranges, such as U+00D7, U+0130 and U+0131, keep their form.
constexpr CaseRange caseRanges[] = {
    {'A', 'Z', 32, 1},       {0xC0, 0xD6, 32, 1},   {0xD8, 0xDE, 32, 1},    {0x100, 0x12E, 1, 2},
    {0x132, 0x136, 1, 2},    {0x139, 0x147, 1, 2},  {0x14A, 0x176, 1, 2},   {0x178, 0x178, -121, 1},
    {0x179, 0x17D, 1, 2},    {0x386, 0x386, 38, 1}, {0x388, 0x38A, 37, 1},  {0x38C, 0x38C, 64, 1},
    {0x38E, 0x38F, 63, 1},   {0x391, 0x3A1, 32, 1}, {0x3A3, 0x3AB, 32, 1},  {0x400, 0x40F, 80, 1},
    {0x410, 0x42F, 32, 1},   {0x460, 0x480, 1, 2},  {0x48A, 0x4BE, 1, 2},   {0x4C1, 0x4CD, 1, 2},
    {0x4D0, 0x52E, 1, 2},    {0x531, 0x556, 48, 1}, {0x1E00, 0x1E94, 1, 2}, {0x1EA0, 0x1EFE, 1, 2},
    {0xFF21, 0xFF3A, 32, 1},
};

bool inRange(char32_t upper, const CaseRange& range) {
  // The remainder tells the cases apart where they alternate: U+0101 lies within a range but is
  // one off the step, so it is no upper-case letter.
  return upper >= range.first && upper <= range.last && (upper - range.first) % char32_t(range.step) == 0;
}

template <class Change>
std::string changed(std::string_view text, Change change) {
  std::string out;
  // Only a first guess, since a damaged byte grows to the three bytes of U+FFFD.
  out.reserve(text.size());
  while (!text.empty()) addCharacter(out, change(takeCharacter(text)));
  return out;
}

}  // namespace

char32_t takeCharacter(std::string_view& rest) {
  auto first = uint8_t(rest.front());
  // How many bytes follow the first. Continuation bytes and those that can't begin a valid
  // character, such as 0xC0 or 0xF5, give -1.
  int more =
      first < 0x80                    ? 0
      : first >= 0xC2 && first < 0xE0 ? 1
      : first >= 0xE0 && first < 0xF0 ? 2
      : first >= 0xF0 && first < 0xF5
          ? 3
          : -1;
  if (more <= 0) {
    rest.remove_prefix(1);
    return more == 0 ? first : replacement;
  }
  // Keeps the payload bits of the first byte; each later byte adds six. E2 82 AC gives 2, then
  // 0x82, then 0x20AC.
  char32_t character = first & (0x3F >> more);
  bool whole = rest.size() > size_t(more);
  for (int i = 1; whole && i <= more; ++i) {
    auto next = uint8_t(rest[size_t(i)]);
    whole = (next & 0xC0) == 0x80;
    character = character << 6 | (next & 0x3F);
  }
  // The smallest code that needs each length, by `more`; anything below it is an overlong form and
  // is refused.
  constexpr char32_t smallest[] = {0, 0x80, 0x800, 0x10000};
  bool surrogate = character >= 0xD800 && character < 0xE000;
  if (!whole || surrogate || character < smallest[more] || character > 0x10FFFF) {
    // Only one byte goes, so an intact character after a broken sequence survives: E2 82 41 reads
    // as U+FFFD twice and then "A".
    rest.remove_prefix(1);
    return replacement;
  }
  rest.remove_prefix(size_t(more) + 1);
  return character;
}

void addCharacter(std::string& text, char32_t c) {
  // Surrogates and codes past the end have no UTF-8 form, so what is appended here is always well
  // formed.
  if (c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) c = replacement;
  auto tail = [&](int shift) { text += char(0x80 | (c >> shift & 0x3F)); };
  if (c < 0x80) {
    text += char(c);
  } else if (c < 0x800) {
    text += char(0xC0 | c >> 6);
    tail(0);
  } else if (c < 0x10000) {
    text += char(0xE0 | c >> 12);
    tail(6);
    tail(0);
  } else {
    text += char(0xF0 | c >> 18);
    tail(12);
    tail(6);
    tail(0);
  }
}

int countCharacters(std::string_view text) {
  int count = 0;
  for (; !text.empty(); ++count) takeCharacter(text);
  return count;
}

std::string_view firstCharacters(std::string_view text, int count) {
  std::string_view rest = text;
  for (; count > 0 && !rest.empty(); --count) takeCharacter(rest);
  // The result is a view into `text` and ends between characters. A count of zero or less gives an
  // empty one.
  return text.substr(0, text.size() - rest.size());
}

std::string repaired(std::string_view text) {
  return changed(text, [](char32_t character) { return character; });
}

bool isSpace(char32_t c) {
  if (c <= ' ') return c == ' ' || (c >= '\t' && c <= '\r');
  return c == 0x85 || c == 0xA0 || c == 0x1680 || (c >= 0x2000 && c <= 0x200A) || c == 0x2028 ||
         c == 0x2029 || c == 0x202F || c == 0x205F || c == 0x3000;
}

char32_t lowerCase(char32_t character) {
  if (character < 0x80) return character >= 'A' && character <= 'Z' ? character + 32 : character;
  // A negative distance works because unsigned arithmetic wraps: U+0178 less 121 is U+00FF.
  for (auto& range : caseRanges)
    if (inRange(character, range)) return character + char32_t(range.distance);
  return character;
}

char32_t upperCase(char32_t character) {
  if (character < 0x80) return character >= 'a' && character <= 'z' ? character - 32 : character;
  // Undoes the distance first and then asks whether the result is an upper-case letter of that
  // range.
  for (auto& range : caseRanges)
    if (inRange(character - char32_t(range.distance), range)) return character - char32_t(range.distance);
  return character;
}

std::string lowerCase(std::string_view text) {
  return changed(text, [](char32_t character) { return lowerCase(character); });
}

std::string upperCase(std::string_view text) {
  return changed(text, [](char32_t character) { return upperCase(character); });
}

}  // namespace engine
