// Appends JSON tokens to a text. Only the writers of this folder use it.
#pragma once
#include <charconv>
#include <cmath>
#include <string>
#include <string_view>

namespace engine {

class JsonWriter {
 public:
  std::string out;

  void integer(int64_t number) { append(number); }
  void unsignedInteger(uint64_t number) { append(number); }
  /// The shortest text that reads back as the same number; what JSON cannot say becomes null.
  template <class Number>
  void floating(Number number) {
    if (!std::isfinite(number)) {
      out += "null";
      return;
    }
    size_t from = out.size();
    append(number);
    if (out.find_first_of(".e", from) == out.npos) out += ".0";
  }
  void flag(bool value) { out += value ? "true" : "false"; }
  void null() { out += "null"; }

  void text(std::string_view text) {
    out += '"';
    size_t done = 0;
    for (size_t i = 0; i < text.size(); ++i) {
      char c = text[i];
      if (uint8_t(c) >= ' ' && c != '"' && c != '\\') continue;
      out.append(text, done, i - done);
      done = i + 1;
      escape(c);
    }
    out.append(text, done);
    out += '"';
  }
  void name(std::string_view name) {
    text(name);
    out += ':';
  }

  /// Puts the commas of an array or object: `auto comma = separator(); each: comma();`
  auto separator() {
    return [this, first = true]() mutable {
      if (!first) out += ',';
      first = false;
    };
  }

 private:
  template <class Number>
  void append(Number number) {
    char digits[40];
    auto end = std::to_chars(digits, digits + sizeof digits, number).ptr;
    out.append(digits, end);
  }
  void escape(char c) {
    constexpr std::string_view From = "\"\\\n\r\t\b\f", To = "\"\\nrtbf";
    out += '\\';
    if (size_t at = From.find(c); at != From.npos) {
      out += To[at];
    } else {
      constexpr std::string_view Digits = "0123456789abcdef";
      out += "u00";
      out += Digits[uint8_t(c) >> 4];
      out += Digits[uint8_t(c) & 15];
    }
  }
};

}  // namespace engine
