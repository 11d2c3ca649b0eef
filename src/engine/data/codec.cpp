/*
 * Turns bytes into hex, base64 and form text and back, and computes digests and a checksum. The
 * hex and base64 decoders are strict: at the first fault they drop what they have and return the
 * reason in a Decoded. Form decoding can't fail, since it keeps what it doesn't understand. The
 * digests pass their raw result through hex(). The functions share only constant tables, so they
 * can be called in any order.
 */
#include "engine/data/codec.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <array>
#include <span>

namespace engine {
namespace {

constexpr std::string_view LowerDigits = "0123456789abcdef", UpperDigits = "0123456789ABCDEF";
constexpr std::string_view Base64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

int hexValue(char c) {
  if (c >= '0' && c <= '9') return c - '0';
  // Setting this bit turns 'A' (0x41) into 'a' (0x61), so one range test covers both cases.
  c |= 0x20;
  return c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
}

std::string digest(const EVP_MD* kind, std::string_view bytes, bool upper) {
  unsigned char out[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  // A failed digest gives an empty string, which can't be mistaken for a real one.
  if (!EVP_Digest(bytes.data(), bytes.size(), out, &size, kind, nullptr)) return {};
  return hex({reinterpret_cast<char*>(out), size}, upper);
}

// Built at compile time as the inverse of Base64Digits, with -1 for characters outside the
// alphabet. Index it through uint8_t, because a plain char may be negative.
constexpr std::array<int8_t, 256> Base64Values = [] {
  std::array<int8_t, 256> values{};
  values.fill(-1);
  for (size_t i = 0; i < Base64Digits.size(); ++i) values[uint8_t(Base64Digits[i])] = int8_t(i);
  return values;
}();

bool isSpace(char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; }

bool staysInForms(char c) {
  return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '*' || c == '-' ||
         c == '.' || c == '_';
}

}  // namespace

std::string hex(std::string_view bytes, bool upper) {
  std::string_view digits = upper ? UpperDigits : LowerDigits;
  std::string out;
  out.reserve(bytes.size() * 2);
  // The unsigned type keeps bytes from 0x80 up positive; otherwise the shift could give a negative
  // index.
  for (unsigned char c : bytes) {
    out += digits[c >> 4];
    out += digits[c & 15];
  }
  return out;
}

Decoded fromHex(std::string_view text) {
  if (text.size() % 2) return undecodable("hex text of odd length");
  Decoded out;
  out.bytes.reserve(text.size() / 2);
  for (size_t i = 0; i < text.size(); i += 2) {
    int high = hexValue(text[i]), low = hexValue(text[i + 1]);
    // The position is that of the pair: "0g" reports 0 although the second character is wrong.
    if (high < 0 || low < 0) return undecodable("no hex digit at " + std::to_string(i));
    out.bytes += char(high << 4 | low);
  }
  return out;
}

std::string md5(std::string_view bytes) { return digest(EVP_md5(), bytes, true); }
std::string sha256(std::string_view bytes) { return digest(EVP_sha256(), bytes, false); }

uint32_t crc32(std::string_view bytes, uint32_t before) {
  return uint32_t(::crc32_z(before, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size()));
}

std::string toBase64(std::string_view bytes) {
  std::string out;
  // Each started group of three bytes takes four digits, so 4 bytes need 8.
  out.reserve((bytes.size() + 2) / 3 * 4);
  for (size_t i = 0; i < bytes.size(); i += 3) {
    size_t left = std::min<size_t>(3, bytes.size() - i);
    // Missing bytes count as zero bits. The single byte 0x4D gives the group 0x4D0000, whose upper
    // digits are 19 and 16, and so the text "TQ==".
    uint32_t group = uint32_t(uint8_t(bytes[i])) << 16;
    if (left > 1) group |= uint32_t(uint8_t(bytes[i + 1])) << 8;
    if (left > 2) group |= uint8_t(bytes[i + 2]);
    out += Base64Digits[group >> 18];
    out += Base64Digits[group >> 12 & 63];
    out += left > 1 ? Base64Digits[group >> 6 & 63] : '=';
    out += left > 2 ? Base64Digits[group & 63] : '=';
  }
  return out;
}

Decoded fromBase64(std::string_view text) {
  Decoded out;
  out.bytes.reserve(text.size() / 4 * 3);
  uint32_t group = 0;
  int digits = 0, padding = 0;
  for (char c : text) {
    if (isSpace(c)) continue;
    int8_t value = Base64Values[uint8_t(c)];
    if (c == '=') {
      // Padding fills its place in the group with zero bits. Once it has been seen, only more
      // padding or white space is accepted.
      value = 0;
      ++padding;
    } else if (value < 0 || padding) {
      return undecodable("not base64");
    }
    group = group << 6 | uint32_t(value);
    if (++digits < 4) continue;
    // Two "=" leave one byte and one leaves two. Three would leave a single digit, too few bits
    // for a byte, so "A===" is refused.
    if (padding > 2) return undecodable("not base64");
    for (int i = 0; i < 3 - padding; ++i) out.bytes += char(group >> (16 - 8 * i));
    group = 0, digits = 0;
    if (padding) padding = 3;  // nothing may follow
  }
  // Groups must be complete, so text whose final "=" were left off is refused too.
  if (digits) return undecodable("base64 text is cut off");
  return out;
}

std::string percentEncode(std::string_view text) {
  std::string out;
  out.reserve(text.size() + text.size() / 4);
  for (char c : text) {
    if (staysInForms(c)) {
      out += c;
    } else if (c == ' ') {
      out += '+';
    } else {
      out += '%';
      out += UpperDigits[uint8_t(c) >> 4];
      out += UpperDigits[uint8_t(c) & 15];
    }
  }
  return out;
}

std::string percentDecode(std::string_view text) {
  std::string out;
  out.reserve(text.size());
  for (size_t i = 0; i < text.size(); ++i) {
    if (text[i] == '+') {
      // Both digits must exist before they are read. In "a%2" the escape is incomplete, so "%" is
      // copied and "2" follows as an ordinary character.
      out += ' ';
    } else if (text[i] == '%' && i + 2 < text.size() && hexValue(text[i + 1]) >= 0 &&
               hexValue(text[i + 2]) >= 0) {
      out += char(hexValue(text[i + 1]) << 4 | hexValue(text[i + 2]));
      i += 2;
    } else {
      out += text[i];
    }
  }
  return out;
}

}  // namespace engine
