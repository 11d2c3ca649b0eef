#pragma once
#include "engine/data.h"
#include "framework/Prelude.h"

// Bits, bytes, colours, versions.

namespace LumoSDK::Utils {

/// The bytes of an integer, lowest first unless `bigEdian`.
class Bits {
 public:
  Bits() = default;
  template <std::integral Int>
  explicit Bits(Int source, bool bigEdian = false) {
    Update(source, bigEdian);
  }
  template <std::integral Int>
  void Update(Int source, bool bigEdian = false) {
    bytes_.resize(sizeof source);
    std::memcpy(bytes_.data(), &source, sizeof source);
    if (bigEdian) std::reverse(bytes_.begin(), bytes_.end());
  }

  /// 0 beyond the last byte, where setting changes nothing.
  int GetByte(int position) const { return has(position) ? bytes_[size_t(position)] : 0; }
  int GetBit(int bytePosition, int bitPosition) const;
  int GetBit(int position) const { return GetBit(position / 8, position % 8); }
  void SetBit(int bytePosition, int bitPosition, int value);

 private:
  bool has(int position) const { return position >= 0 && size_t(position) < bytes_.size(); }
  std::vector<uint8_t> bytes_;
};

struct UtilityTools {
  /// Positions count modulo 32; a byte has none beyond 7.
  static int GetByteBit(uint8_t source, int position) { return int(uint32_t(source) >> (position & 31) & 1); }
  static uint8_t SetByteBit(uint8_t source, int position, int value);

  /// A copy with nested records of its own.
  template <class T>
  static Ref<T> Clone(const Ref<T>& source) {
    return copyOf(source);
  }
  static int64_t TotalMillseconds() { return utcNow(); }
  /// "#RRGGBB", "#RRGGBBAA" or "RRGGBB"; alpha counts only behind a "#".
  static Color HexToColor(std::string_view hex);
};

struct VersionUtils {
  /// 1 when `a` is the later of two dotted versions, -1 when `b` is; missing parts count as 0.
  static int Compare(std::string_view a, std::string_view b);
};

}  // namespace LumoSDK::Utils

namespace LumoSDK::Domain {

/// A position as files keep it: rounded to hundredths.
struct Vector {
  double x = 0, y = 0, z = 0;

  Vector() = default;
  Vector(const Vec3& position);
  operator Vec3() const { return {float(x), float(y), float(z)}; }
};

}  // namespace LumoSDK::Domain

namespace LumoSDK::Extentions {

/// Integers with their lowest byte first; `next` becomes the place behind them.
struct ByteExtentions {
  static int32_t ReadInt(std::string_view bytes, size_t start, size_t& next);
  static int64_t ReadLong(std::string_view bytes, size_t start, size_t& next);
};

}  // namespace LumoSDK::Extentions

namespace LumoSDK::Kits {

/// DES-CBC for old data. It protects nothing: do not use it for anything new.
struct CryptoTools {
  enum class DesTypeDenum { ENCRYPT, DECRYPT };
  static std::string Des(
      std::string_view source, std::string_view key, std::string_view vector, DesTypeDenum type);
};

}  // namespace LumoSDK::Kits
