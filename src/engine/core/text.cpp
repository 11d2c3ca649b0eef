/*
 * Turns numbers into text and back, fills patterns, splits and compares texts, and looks up
 * colours. Fractions pass through Decimal, a row of decimal digits with a movable point, so
 * rounding and padding work on digits instead of binary values. A pattern runs through fill, which
 * hands each closed placeholder to filled, and that calls inForm when a form follows the colon; a
 * failure there comes back as none and the placeholder is copied as written. The colour functions
 * share one table behind a mutex.
 */
#include "engine/core/text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <mutex>

#include "engine/core/color_names.h"

namespace engine {

namespace {

constexpr int doubleDigits = 15;
constexpr int floatDigits = 7;

/// A number in decimal digits: 0.DIGITS times ten to the power of `point`. Zero has no digits.
struct Decimal {
  // 1200 is held as "12" with point 4, and 0.05 as "5" with point -1.
  std::string digits;
  int point = 0;
  bool negative = false;

  bool whole() const { return int(digits.size()) <= point || digits.empty(); }

  // halves go away from zero
  void keepDigits(int count) {
    if (count >= int(digits.size())) return dropZeros();
    // A negative count means that the number is below a tenth of the last place kept, so it rounds
    // to zero.
    if (count < 0) return clear();
    bool up = digits[size_t(count)] >= '5';
    digits.resize(size_t(count));
    // With count 0 no digits are left here, and raiseLast makes a "1" one place higher: 0.5
    // rounded to a whole number is 1.
    if (up) raiseLast();
    dropZeros();
  }

  // Positions count from the first digit, and digitAt answers 0 outside the row. Starting at point
  // - wholeDigits therefore pads on the left: 7 with three whole digits starts at -2 and gives
  // "007".
  std::string text(int wholeDigits = 1, int fractionDigits = 0, bool grouped = false) const {
    std::string out = negative ? "-" : "";
    for (int i = std::min(0, point - wholeDigits); i < point; ++i) {
      out += digitAt(i);
      if (grouped && i + 1 < point && (point - i - 1) % 3 == 0) out += ',';
    }
    // fractionDigits is a minimum. Further digits are written too, so callers round with
    // keepDigits first.
    int last = std::max(fractionDigits, int(digits.size()) - point);
    if (last <= 0) return out;
    out += '.';
    for (int i = 0; i < last; ++i) out += digitAt(point + i);
    return out;
  }

 private:
  char digitAt(int i) const { return i >= 0 && i < int(digits.size()) ? digits[size_t(i)] : '0'; }

  // Dropping the sign as well makes -0.001 at two places read "0.00" without a minus.
  void clear() {
    digits.clear();
    point = 0;
    negative = false;
  }

  // A nine that is raised becomes a zero, and zeros at the end are not stored, so nines are simply
  // removed: "1299" becomes "13". If only nines were there, 9.99 cut to "99" becomes "1" with
  // point 2, which is 10.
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
  // At most 37 characters are written: 31 digits, the dot and an exponent such as e-308.
  char buffer[64];
  auto end =
      std::to_chars(buffer, buffer + sizeof buffer, std::abs(number), std::chars_format::scientific, 30).ptr;
  auto exponent = std::find(buffer, end, 'e');
  Decimal out;
  out.negative = std::signbit(number);
  out.digits.assign(1, buffer[0]).append(buffer + 2, exponent);
  int power = 0;
  // from_chars reads a minus but refuses a plus, hence the skip. For 1234.5 the text is
  // 1.2345...e+03, so the power is 3 and the point 4.
  std::from_chars(exponent[1] == '+' ? exponent + 2 : exponent + 1, end, power);
  out.point = power + 1;
  out.keepDigits(digits);
  return out;
}

// Reads what numberText wrote, so that a form rounds what the player would see without it.
Decimal decimalOf(std::string_view written) {
  // The double nearest to 1.005 lies slightly below it, but its text is "1.005", so two places
  // give 1.01.
  Decimal out;
  out.negative = written.starts_with('-');
  if (out.negative) written.remove_prefix(1);
  size_t dot = std::min(written.find('.'), written.size());
  // substr throws when it starts past the end, so the start is capped for a text without a dot.
  out.digits.append(written.substr(0, dot)).append(written.substr(std::min(dot + 1, written.size())));
  size_t zeros = std::min(out.digits.find_first_not_of('0'), out.digits.size());
  out.digits.erase(0, zeros);
  // "0.05" gives the digits "005"; two zeros go, and the point moves from 1 to -1.
  out.point = int(dot) - int(zeros);
  out.keepDigits(int(out.digits.size()));
  return out;
}

std::string fractionText(double number, int digits) {
  if (std::isnan(number)) return "NaN";
  if (std::isinf(number)) return number > 0 ? "Infinity" : "-Infinity";
  // Below the limit the cast to int64_t fits, and -0.0 comes out as "0". From the limit on, digits
  // are rounded away: the float 16777216 reads 16777220.
  if (number == std::trunc(number) && std::abs(number) < std::pow(10.0, digits))
    return numberText(int64_t(number));
  return decimalOf(number, digits).text();
}

/// How a placeholder wants its number: "D2", "N", "00". A count that is not written is -1.
struct Form {
  char letter = 0;  // upper case; '0' for a row of zeros
  int count = -1;
};

Opt<Form> readForm(std::string_view text) {
  if (!text.empty() && text.find_first_not_of('0') == std::string_view::npos)
    return Form{'0', int(text.size())};
  Form form;
  form.letter = text.empty() ? char(0) : char(upperCase(char32_t(uint8_t(text[0]))));
  // An empty form has letter 0, which is not among these four, so "{0:}" counts as unreadable.
  if (std::string_view("DNPF").find(form.letter) == std::string_view::npos) return {};
  if (text.size() == 1) return form;
  auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), form.count);
  // The count must use up the text and stay within 0 to 99: "D2x", "D-1" and "D100" are refused.
  bool good = error == std::errc() && end == text.data() + text.size() && form.count >= 0 && form.count <= 99;
  return good ? Opt<Form>(form) : Opt<Form>();
}

Opt<std::string> inForm(const Value& value, std::string_view formText) {
  auto number = value.to<double>();
  if (!number || !std::isfinite(*number)) return value.text();  // forms are for numbers
  auto form = readForm(formText);
  if (!form) return {};

  // The digits come from the text and not from the double above, which would lose the last digits
  // of a large integer.
  Decimal decimal = decimalOf(value.text());
  int places = form->count < 0 ? 2 : form->count;
  switch (form->letter) {
    case 'D':
      if (!decimal.whole()) return {};
      // A count that is not written is -1, so at least one digit is asked for here.
      return decimal.text(std::max(1, form->count));
    case '0':
      // Unlike D, a row of zeros accepts fractions and rounds them: 7.5 with "00" gives "08".
      decimal.keepDigits(decimal.point);
      return decimal.text(form->count);
    case 'P':
      // Moving the point multiplies by 100: 0.125 with P0 becomes 12.5 and then "13%". Zero has to
      // keep point 0, or it would be written with two whole digits.
      if (!decimal.digits.empty()) decimal.point += 2;
      decimal.keepDigits(decimal.point + places);
      return decimal.text(1, places) + "%";
    default:
      decimal.keepDigits(decimal.point + places);
      return decimal.text(1, places, form->letter == 'N');
  }
}

// `inside` is what stands between the braces: "0" or "1:D2".
Opt<std::string> filled(std::string_view inside, const Values& arguments) {
  size_t colon = std::min(inside.find(':'), inside.size());
  size_t index = 0;
  auto [end, error] = std::from_chars(inside.data(), inside.data() + colon, index);
  // The index must fill everything before the colon, so "{}", "{ 0}" and "{name}" fail, as does an
  // index past the arguments.
  if (error != std::errc() || end != inside.data() + colon || index >= arguments.size()) return {};
  if (colon == inside.size()) return arguments[index].text();
  return inForm(arguments[index], inside.substr(colon + 1));
}

struct Filled {
  std::string text;
  bool complete = true;
};

Filled fill(std::string_view pattern, const Values& arguments) {
  Filled out;
  while (!pattern.empty()) {
    size_t brace = std::min(pattern.find_first_of("{}"), pattern.size());
    out.text += pattern.substr(0, brace);
    pattern.remove_prefix(brace);
    if (pattern.empty()) break;

    if (pattern.size() > 1 && pattern[1] == pattern[0]) {
      out.text += pattern[0];
      pattern.remove_prefix(2);
      continue;
    }
    // Another opening brace before the closing one leaves the first on its own: "{a {0}" copies
    // the first brace and still fills "{0}".
    size_t end = pattern[0] == '{' ? pattern.find_first_of("{}", 1) : std::string_view::npos;
    bool closed = end != std::string_view::npos && pattern[end] == '}';
    auto text = closed ? filled(pattern.substr(1, end - 1), arguments) : Opt<std::string>();
    size_t used = closed ? end + 1 : 1;
    // Filled text goes straight to the output and is not scanned again, so braces inside an
    // argument stay as they are.
    out.text += text ? std::string_view(*text) : pattern.substr(0, used);
    out.complete &= bool(text);
    pattern.remove_prefix(used);
  }
  return out;
}

// The letters below the accents of U+00C0 to U+017F; * marks what is no letter.
constexpr std::string_view plainLetters =
    "aaaaaaaceeeeiiiidnooooo*ouuuuyts"
    "aaaaaaaceeeeiiiidnooooo*ouuuuyty"
    "aaaaaaccccccccddddeeeeeeeeeegggg"
    "gggghhhhiiiiiiiiiiiijjkkklllllll"
    "lllnnnnnnnnnoooooooorrrrrrssssss"
    "ssttttttuuuuuuuuuuuuwwyyyzzzzzzs";
static_assert(plainLetters.size() == 0x180 - 0xC0);

// Where a character stands in the order of names.
uint32_t nameWeight(char32_t character) {
  // Both offsets lie above the highest character code, 0x10FFFF, so marks sort before digits and
  // digits before letters. Digits are weighed one at a time, which puts "10" before "9".
  constexpr uint32_t digits = 1u << 24, letters = 2u << 24;
  character = lowerCase(character);
  if (character >= 0xC0 && character < 0x180) character = char32_t(plainLetters[character - 0xC0]);
  if (character >= '0' && character <= '9') return digits | character;
  // Only ASCII can be a mark. The "*" from the table lands here, while other characters from
  // U+0180 on count as letters.
  bool mark = character < 0x80 && (character < 'a' || character > 'z');
  return mark ? uint32_t(character) : letters | character;
}

// Compares character by character through the weight; when one text runs out first, it is the
// smaller.
template <class Weight>
int compareBy(std::string_view a, std::string_view b, Weight weight) {
  while (!a.empty() && !b.empty()) {
    auto left = weight(takeCharacter(a)), right = weight(takeCharacter(b));
    if (left != right) return left < right ? -1 : 1;
  }
  return int(!a.empty()) - int(!b.empty());
}

}  // namespace

std::string numberText(int64_t number) {
  // The longest int64_t takes 20 characters, sign included.
  char buffer[24];
  return {buffer, std::to_chars(buffer, buffer + sizeof buffer, number).ptr};
}

std::string numberText(double number) { return fractionText(number, doubleDigits); }
std::string numberText(float number) { return fractionText(double(number), floatDigits); }

std::string formatList(std::string_view pattern, const Values& arguments) {
  return fill(pattern, arguments).text;
}

Opt<std::string> tryFormatList(std::string_view pattern, const Values& arguments) {
  Filled filled = fill(pattern, arguments);
  return filled.complete ? Opt<std::string>(std::move(filled.text)) : Opt<std::string>();
}

template <class Number>
Opt<Number> parseNumber(std::string_view text) {
  text = trimmed(text);
  bool plus = text.starts_with('+');
  if (plus) text.remove_prefix(1);
  size_t firstDigit = !plus && text.starts_with('-') ? 1 : 0;
  // The first digit or dot must come right after the sign, which also refuses "+-5" and "- 5".
  if (text.find_first_of("0123456789.") != firstDigit) return {};  // "inf" and "nan" too
  Number number{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // Leftover characters refuse the text, as in "12px", and so does a number out of range.
  if (error != std::errc() || end != text.data() + text.size()) return {};
  return number;
}

template <class Number>
Opt<List<Number>> parseNumbers(std::string_view text, std::string_view separator) {
  List<Number> numbers;
  // split gives one empty item for an empty text, which parseNumber would refuse, so blank input
  // leaves early.
  if (trimmed(text).empty()) return numbers;
  for (const std::string& item : split(text, separator)) {
    auto number = parseNumber<Number>(item);
    if (!number) return {};
    numbers.add(*number);
  }
  return numbers;
}

// The header only declares these templates, so each usable type must be instantiated here; another
// type fails at link time.
#define ENGINE_PARSES(Number)                              \
  template Opt<Number> parseNumber(std::string_view text); \
  template Opt<List<Number>> parseNumbers(std::string_view text, std::string_view separator);
ENGINE_PARSES(short)
ENGINE_PARSES(unsigned short)
ENGINE_PARSES(int)
ENGINE_PARSES(unsigned)
ENGINE_PARSES(long)
ENGINE_PARSES(unsigned long)
ENGINE_PARSES(long long)
ENGINE_PARSES(unsigned long long)
ENGINE_PARSES(float)
ENGINE_PARSES(double)
#undef ENGINE_PARSES

List<std::string> split(std::string_view text, std::string_view separator) {
  List<std::string> items;
  // An empty separator skips the loop and gives the whole text as one item.
  while (!separator.empty()) {
    size_t end = text.find(separator);
    if (end == std::string_view::npos) break;
    items.add(std::string(text.substr(0, end)));
    text.remove_prefix(end + separator.size());
  }
  items.add(std::string(text));
  return items;
}

std::string join(const List<std::string>& items, std::string_view separator) {
  std::string out;
  for (int i = 0; i < items.size(); ++i) {
    if (i > 0) out += separator;
    out += items[i];
  }
  return out;
}

// Matches are taken from the left without overlap: "aa" by "b" turns "aaa" into "ba". An empty
// part changes nothing.
std::string replaced(std::string_view text, std::string_view part, std::string_view by) {
  return join(split(text, part), by);
}

std::string_view trimmed(std::string_view text) {
  while (!text.empty()) {
    std::string_view rest = text;
    if (!isSpace(takeCharacter(rest))) break;
    text = rest;
  }
  // Steps back over continuation bytes to where the last character starts. If that character does
  // not reach the end, damaged bytes follow it, and trimming stops rather than cutting them off
  // with a space.
  while (!text.empty()) {
    size_t start = text.size() - 1;
    while (start > 0 && (uint8_t(text[start]) & 0xC0) == 0x80) --start;
    std::string_view last = text.substr(start);
    if (!isSpace(takeCharacter(last)) || !last.empty()) break;
    text.remove_suffix(text.size() - start);
  }
  return text;
}

bool sameText(std::string_view a, std::string_view b, Case letters) {
  return letters == Case::Match ? a == b : compareText(a, b, letters) == 0;
}

int compareText(std::string_view a, std::string_view b, Case letters) {
  if (letters == Case::Match) return a.compare(b);
  return compareBy(a, b, [](char32_t character) { return lowerCase(character); });
}

int compareNames(std::string_view a, std::string_view b) {
  int order = compareBy(a, b, nameWeight);
  // Names of equal weight, such as "Zoe" and "zoë", are ordered by their bytes, so 0 means
  // identical texts.
  return order ? order : a.compare(b);
}

// ---- colours

namespace {

Color fromBytes(uint32_t rgba) {
  return Color(rgba >> 24 & 255, rgba >> 16 & 255, rgba >> 8 & 255, rgba & 255) / 255.0f;
}

/// Workers read files with colours too.
struct ColorNames {
  struct Ink {
    Color asked, shown, onBright;
  };
  std::mutex mutex;
  // std::less<> allows a lookup by string_view without building a string.
  std::map<std::string, Color, std::less<>> colors;
  std::vector<Ink> inks;
};
ColorNames& ownNames() {
  // Never deleted, so the table stays usable for threads and destructors that run while the
  // program exits.
  static auto& names = *new ColorNames;
  return names;
}

}  // namespace

void nameColor(std::string name, const Color& color) {
  std::lock_guard lock(ownNames().mutex);
  ownNames().colors[std::move(name)] = color;
}

Opt<Color> parseColor(std::string_view text) {
  if (text.size() >= 2 && (text[0] == '"' || text[0] == '\'') && text.back() == text[0])
    text = text.substr(1, text.size() - 2);
  static const std::unordered_map<std::string_view, uint32_t> named{
      {"black", 0x000000ff}, {"white", 0xffffffff},  {"red", 0xff0000ff},    {"green", 0x008000ff},
      {"blue", 0x0000ffff},  {"yellow", 0xffff00ff}, {"orange", 0xffa500ff}, {"purple", 0x800080ff},
      {"grey", 0x808080ff},  {"gray", 0x808080ff},   {"cyan", 0x00ffffff},   {"magenta", 0xff00ffff},
      {"brown", 0xa52a2aff}, {"lime", 0x00ff00ff},   {"silver", 0xc0c0c0ff}};
  // Built-in names come first, so nameColor can't change what "red" means. Case counts.
  if (auto known = named.find(text); known != named.end()) return fromBytes(known->second);
  if (text.empty() || text[0] != '#') {
    std::lock_guard lock(ownNames().mutex);
    auto own = ownNames().colors.find(text);
    return own == ownNames().colors.end() ? Opt<Color>() : own->second;
  }
  if (text.size() != 7 && text.size() != 9) return {};
  uint32_t number = 0;
  for (char c : text.substr(1)) {
    // Setting bit 32 turns A to F into a to f.
    int digit =
        c >= '0' && c <= '9' ? c - '0'
        : (c | 32) >= 'a' && (c | 32) <= 'f'
            ? (c | 32) - 'a' + 10
            : -1;
    if (digit < 0) return {};
    number = number << 4 | uint32_t(digit);
  }
  // Six digits get full alpha: "#ff8000" becomes 0xff8000ff.
  return fromBytes(text.size() == 7 ? number << 8 | 255 : number);
}

void replaceInk(const Color& asked, const Color& shown, const Opt<Color>& onBright) {
  std::lock_guard lock(ownNames().mutex);
  // Removing the old entry keeps at most one per asked colour, so the latest call wins.
  std::erase_if(ownNames().inks, [&](const auto& ink) { return ink.asked == asked; });
  ownNames().inks.push_back({asked, shown, onBright.orElse(shown)});
}

// Replaces one step only: the ink found is not looked up again, and a colour without an entry
// comes back as it is.
Color inkOf(const Color& asked, bool isOnBright) {
  std::lock_guard lock(ownNames().mutex);
  for (const auto& ink : ownNames().inks)
    if (ink.asked == asked) return isOnBright ? ink.onBright : ink.shown;
  return asked;
}

}  // namespace engine
