// Walks over JSON text token by token. Only the readers of this folder use it.
#pragma once
#include <bit>
#include <cstdint>
#include <cstring>
#include <exception>
#include <string>
#include <string_view>

namespace engine {

/// What a damaged text throws inside the readers; `parseJson` turns it into an answer.
class JsonDamage : public std::exception {
 public:
  explicit JsonDamage(std::string text) : text_(std::move(text)) {}
  const char* what() const noexcept override { return text_.c_str(); }

 private:
  std::string text_;
};

struct JsonNumber {
  bool whole;
  int64_t integer;  // of a whole one
  double value;     // of any other
};

/// The text must be followed by a NUL, as that of a std::string is: it ends every token, so that only loops
/// over several characters at once compare with the end. Comments and both kinds of quotes are taken.
class JsonText {
 public:
  static constexpr int MaxDepth = 200;
  static constexpr size_t MaxSize = size_t(1) << 30;

  explicit JsonText(const std::string& text)
      : at_(text.data()), begin_(text.data()), end_(text.data() + text.size()) {
    if (text.size() > MaxSize) throw JsonDamage("JSON text is too long");
    if (text.starts_with("\xEF\xBB\xBF")) at_ += 3;
  }

  /// The first character of the next token; it stays unread.
  char peek() {
    if (uint8_t(*at_) <= ' ' || *at_ == '/') [[unlikely]]
      skipBlanks();
    return *at_;
  }
  bool take(char c) {
    if (peek() != c) return false;
    ++at_;
    return true;
  }
  void expect(char c) {
    if (!take(c)) [[unlikely]]
      unexpected(c);
  }
  bool atQuote() {
    char c = peek();
    return c == '"' || c == '\'';
  }

  /// Calls `item()` in front of each element of an array.
  template <class Item>
  void eachItem(Item&& item) {
    expect('[');
    enter();
    if (!take(']')) {
      do {
        item();
      } while (take(','));
      expect(']');
    }
    --depth_;
  }
  /// Calls `member()` in front of the name of each member of an object.
  template <class Member>
  void eachMember(Member&& member) {
    expect('{');
    enter();
    if (!take('}')) {
      do {
        member();
      } while (take(','));
      expect('}');
    }
    --depth_;
  }

  /// Reads a quoted text. The view ends with the next call, or with the document when nothing was escaped.
  std::string_view text() {
    char quote = peek();
    if (quote != '"' && quote != '\'') [[unlikely]]
      damaged("a text is missing");
    const char* from = ++at_;
    const char* to = findTextEnd(from, quote);
    if (*to != quote) [[unlikely]]
      return escapedText(from, to, quote);
    at_ = to + 1;
    return {from, size_t(to - from)};
  }
  /// Reads the quoted text `key` with its colon when exactly that comes next, else nothing. The key stands in
  /// words of eight bytes with its closing quote, `length` in all; `mask` covers the last word.
  bool takeKey(const uint64_t* words, size_t count, uint64_t mask, size_t length) {
    const char* at = at_;
    if (*at != '"' || size_t(end_ - at) < 8 * count + 2) return false;
    ++at;
    uint64_t difference = 0;
    for (size_t i = 0; i + 1 < count; ++i) difference |= word(at + 8 * i) ^ words[i];
    difference |= (word(at + 8 * (count - 1)) ^ words[count - 1]) & mask;
    if (difference) return false;
    at_ = at + length;
    expect(':');
    return true;
  }
  std::string_view name() {
    std::string_view text = this->text();
    expect(':');
    return text;
  }

  bool atNumber() {
    char c = peek();
    return isDigit(c) || c == '-';
  }
  /// Reads a whole number of up to 18 digits; anything else stays unread.
  bool takeInteger(int64_t& out) {
    const char* at = at_ + (peek() == '-');
    const char* digits = at;
    uint64_t value = 0;
    while (isDigit(*at)) value = value * 10 + uint64_t(*at++ - '0');
    if (at == digits || at - digits > 18 || *at == '.' || (*at | 0x20) == 'e') [[unlikely]]
      return false;
    out = *at_ == '-' ? -int64_t(value) : int64_t(value);
    at_ = at;
    return true;
  }
  JsonNumber number();
  float floating();

  /// true, false and null.
  bool takeWord(std::string_view word) {
    if (peek() != word[0] || std::string_view(at_, strnlen(at_, word.size())) != word) return false;
    at_ += word.size();
    return true;
  }

  /// Passes over a whole value.
  void skip();
  /// Only blanks and comments may be left.
  void finish() {
    if (peek() || at_ != end_) damaged("more text after the end");
  }

  const char* place() const { return at_; }
  void returnTo(const char* place) { at_ = place; }

  [[noreturn, gnu::cold]] void damaged(std::string_view what) const;
  [[noreturn, gnu::cold]] void unexpected(char wanted) const;

 private:
  static bool isDigit(char c) { return uint8_t(c - '0') < 10; }
  static uint64_t word(const char* at) {
    uint64_t w;
    std::memcpy(&w, at, 8);
    return w;
  }
  void enter() {
    if (++depth_ > MaxDepth) [[unlikely]]
      damaged("nested too deeply");
  }

  /// The first quote, backslash or NUL.
  const char* findTextEnd(const char* at, char quote) const {
    constexpr uint64_t Ones = 0x0101010101010101, Highs = Ones << 7;
    const uint64_t quotes = Ones * uint8_t(quote), slashes = Ones * uint8_t('\\');
    auto zeros = [](uint64_t w) { return (w - Ones) & ~w & Highs; };  // right up to the first zero byte
    if constexpr (std::endian::native == std::endian::little) {
      while (end_ - at >= 8) {
        uint64_t w = word(at);
        if (uint64_t found = zeros(w ^ quotes) | zeros(w ^ slashes) | zeros(w))
          return at + std::countr_zero(found) / 8;
        at += 8;
      }
    }
    while (*at && *at != quote && *at != '\\') ++at;
    return at;
  }
  std::string_view escapedText(const char* from, const char* at, char quote);
  uint32_t escapedUnit(const char*& at) const;
  void skipBlanks();
  const char* scanNumber() const;

  const char* at_;
  const char* begin_;
  const char* end_;
  int depth_ = 0;
  std::string buffer_;
};

}  // namespace engine
