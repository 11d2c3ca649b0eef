#pragma once
#include "engine/data.h"
#include "engine/scene.h"
#include "framework/Prelude.h"

// Bits, copies, colours, versions.

namespace LumoSDK::Utils {

/// The bytes of an integer, lowest first unless `bigEdian`.
class Bits : public Object {
 public:
  Bits() = default;
  explicit Bits(int32_t source, bool bigEdian = false) { Update(source, bigEdian); }
  explicit Bits(int64_t source, bool bigEdian = false) { Update(source, bigEdian); }
  void Update(int32_t source, bool bigEdian = false) { take(uint32_t(source), sizeof source, bigEdian); }
  void Update(int64_t source, bool bigEdian = false) { take(uint64_t(source), sizeof source, bigEdian); }

  /// 0 beyond the last byte, where setting changes nothing. A place before the first throws.
  int GetByte(int position) const { return position < bytes_.size() ? bytes_[position] : 0; }
  int GetBit(int bytePos, int bitPos) const;
  int GetBit(int position) const { return GetBit(position / 8, position % 8); }
  void SetBit(int bytePos, int bitPos, int value);

 private:
  void take(uint64_t source, int size, bool bigEdian);

  List<uint8_t> bytes_;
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
  /// The same as a `type`, which the source is or derives from.
  static Ref<Object> Clone(Object& source, const ClassInfo& type);
  /// Records are cloned as `childType`; numbers and texts stay as they are.
  static List<Value> CloneArray(const List<Value>& source, const ClassInfo& childType);
  /// Copies one listed member.
  static void SetPropertie(Object& source, Object& target, std::string_view propertie);

  /// Adds the first component of this kind of the root and of each node below it, depth first.
  static void GetComponents(const Node& root, const ClassInfo& kind, List<Ref<Component>>& components);
  /// Destroys the first one of this kind at once. The answer is gone, or none.
  static Ref<Component> RemoveComponent(const Node& obj, const ClassInfo& kind);

  static int64_t TotalMillseconds() { return utcNow(); }
  /// The place of a file inside of the application's package, as phones write it.
  static std::string GetStreamingPath(std::string_view path);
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
