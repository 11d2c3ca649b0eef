/*
 * Converts between compact encodings and values: single bits in a byte, hex colours, dotted
 * versions, rounded positions, integers inside byte strings, and DES text. The helpers keep no
 * state between calls; only a Bits object holds bytes of its own. Malformed text or bytes that end
 * too early raise Failure, while a byte position out of range is quietly ignored.
 */
#include "framework/kits/UtilityTools.h"

namespace LumoSDK::Utils {

int Bits::GetBit(int bytePosition, int bitPosition) const {
  return has(bytePosition) ? UtilityTools::GetByteBit(bytes_[size_t(bytePosition)], bitPosition) : 0;
}

void Bits::SetBit(int bytePosition, int bitPosition, int value) {
  if (!has(bytePosition)) return;
  uint8_t& byte = bytes_[size_t(bytePosition)];
  byte = UtilityTools::SetByteBit(byte, bitPosition, value);
}

uint8_t UtilityTools::SetByteBit(uint8_t source, int position, int value) {
  // The mask keeps the shift defined for every int. Positions 8 to 31 fall outside the byte, so
  // the cast drops them and the source comes back unchanged.
  uint32_t bit = 1u << (position & 31);
  return uint8_t(value > 0 ? source | bit : source & ~bit);
}

Color UtilityTools::HexToColor(std::string_view hex) {
  bool marked = hex.starts_with('#');
  Decoded parts = fromHex(hex.substr(marked, hex.size() >= 9 ? 8 : 6));
  if (!parts || parts.bytes.size() < 3) throw Failure("no colour: " + std::string(hex));
  // Without the uint8_t cast, a signed char of 0xFF would give -1/255 instead of 1.
  auto part = [&](size_t i) { return float(uint8_t(parts.bytes[i])) / 255; };
  return {part(0), part(1), part(2), parts.bytes.size() > 3 ? part(3) : 1};
}

int VersionUtils::Compare(std::string_view a, std::string_view b) {
  auto numbers = [](std::string_view version) {
    List<int> parts;
    for (const std::string& part : split(version, ".")) {
      auto number = parseNumber<int>(part);
      if (!number) throw Failure("no version: " + std::string(version));
      parts.add(*number);
    }
    return parts;
  };
  // Both texts are parsed in full first, so a bad part throws even if an earlier one would decide.
  // Parts compare as numbers: "1.10" beats "1.9", and "1.2" equals "1.2.0".
  List<int> left = numbers(a), right = numbers(b);
  for (int i = 0; i < std::max(left.size(), right.size()); ++i) {
    int one = left.hasIndex(i) ? left[i] : 0, other = right.hasIndex(i) ? right[i] : 0;
    if (one != other) return one > other ? 1 : -1;
  }
  return 0;
}

}  // namespace LumoSDK::Utils

namespace LumoSDK::Domain {

namespace {

// Ties go to the even neighbour in the default rounding mode: 0.125 becomes 12.5, then 12, then
// 0.12.
double hundredths(float number) { return std::nearbyint(double(number) * 100) / 100; }

}  // namespace

Vector::Vector(const Vec3& position)
    : x(hundredths(position.x)), y(hundredths(position.y)), z(hundredths(position.z)) {}

}  // namespace LumoSDK::Domain

namespace LumoSDK::Extentions {

namespace {

template <class Int>
Int readInteger(std::string_view bytes, size_t start, size_t& next) {
  // The first test must come first, since the unsigned subtraction would wrap for a start past the
  // end.
  if (start > bytes.size() || bytes.size() - start < sizeof(Int))
    throw Failure("the bytes end inside a number");
  Int number;
  // Copying avoids an unaligned read, as start may be any offset.
  std::memcpy(&number, bytes.data() + start, sizeof number);
  next = start + sizeof number;
  return number;
}

}  // namespace

int32_t ByteExtentions::ReadInt(std::string_view bytes, size_t start, size_t& next) {
  return readInteger<int32_t>(bytes, start, next);
}
int64_t ByteExtentions::ReadLong(std::string_view bytes, size_t start, size_t& next) {
  return readInteger<int64_t>(bytes, start, next);
}

}  // namespace LumoSDK::Extentions

namespace LumoSDK::Kits {

std::string CryptoTools::Des(
    std::string_view source, std::string_view key, std::string_view vector, DesTypeDenum type) {
  Decoded result =
      type == DesTypeDenum::ENCRYPT ? desEncrypt(source, key, vector) : desDecrypt(source, key, vector);
  if (!result) throw Failure(result.error);
  return result.bytes;
}

}  // namespace LumoSDK::Kits
