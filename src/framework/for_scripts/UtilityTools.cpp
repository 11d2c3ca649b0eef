/*
 * Offers scripts bit and byte access, copying of records, component searches, and parsing of
 * colours and versions. Records are copied through the engine's member lists, and `asClass` first
 * turns the object into the pointer that belongs to the class, or fails. Bits leaves the
 * arithmetic on a single byte to UtilityTools. Vector rounds positions for the scene layouts.
 */
#include "framework/for_scripts/UtilityTools.h"

#include "framework/for_scripts/DataExtentions.h"

ENGINE_CLASS(LumoSDK::Utils::Bits, (engine::Object), ())

namespace LumoSDK::Utils {

namespace {

void* asClass(Object& object, const ClassInfo& type) {
  void* part = type.fromObject ? type.fromObject(&object) : nullptr;
  if (!part) fail(className(object) + " is no such record", type.name);
  return part;
}

}  // namespace

void Bits::take(uint64_t source, int size, bool bigEdian) {
  bytes_.clear();
  // Lowest byte first: 0x1234 in 2 bytes gives 34 12, and 12 34 once reversed. `size` may be 8 at
  // most, as a shift by 64 is undefined.
  for (int i = 0; i < size; ++i) bytes_.add(uint8_t(source >> 8 * i));
  if (bigEdian) bytes_.reverse();
}

int Bits::GetBit(int bytePos, int bitPos) const {
  return UtilityTools::GetByteBit(uint8_t(GetByte(bytePos)), bitPos);
}

void Bits::SetBit(int bytePos, int bitPos, int value) {
  if (bytePos < bytes_.size()) bytes_[bytePos] = UtilityTools::SetByteBit(bytes_[bytePos], bitPos, value);
}

uint8_t UtilityTools::SetByteBit(uint8_t source, int position, int value) {
  // The mask keeps the shift defined. Position 3 gives 8; positions 8 to 31 give a bit that the
  // cast to a byte drops, so the source comes back unchanged.
  uint32_t bit = 1u << (position & 31);
  return uint8_t(value > 0 ? source | bit : source & ~bit);
}

Ref<Object> UtilityTools::Clone(Object& source, const ClassInfo& type) {
  Ref<Object> copy = create(type);
  copyMembers(type, asClass(*copy, type), asClass(source, type));
  return copy;
}

List<Value> UtilityTools::CloneArray(const List<Value>& source, const ClassInfo& childType) {
  return source.map([&](const Value& element) {
    // Objects are cloned as `childType`, and one of another class fails; plain values are passed
    // on as they are.
    return element.object() ? Value(Clone(*element.object(), childType)) : element;
  });
}

void UtilityTools::SetPropertie(Object& source, Object& target, std::string_view propertie) {
  const ClassInfo* type = classOf(target);
  if (!type) fail("it lists no members", className(target));
  // The member list comes from the target's class, so the source has to be of that class as well.
  copyMembers(*type, asClass(target, *type), asClass(source, *type), {propertie});
}

void UtilityTools::GetComponents(const Node& root, const ClassInfo& kind, List<Ref<Component>>& components) {
  if (auto own = root.component(kind)) components.add(own);
  // Goes on below a match, unlike FindComponentsByLoop, and adds to what the caller's list already
  // holds.
  for (const Ref<Node>& child : root.children()) GetComponents(*child, kind, components);
}

Ref<Component> UtilityTools::RemoveComponent(const Node& obj, const ClassInfo& kind) {
  auto component = obj.component(kind);
  if (component) destroyNow(component);
  return component;
}

std::string UtilityTools::GetStreamingPath(std::string_view path) {
  return Extentions::ObjectExtentions::Combine(packaged().root() + "!assets", path);
}

Color UtilityTools::HexToColor(std::string_view hex) {
  bool marked = hex.starts_with('#');
  // `marked` counts as 1 and skips the '#'. "#FF8000" gives 1, about 0.5 and 0 with full alpha;
  // the nine characters of "#FF800080" also give an alpha of about 0.5.
  Decoded parts = fromHex(hex.substr(marked, hex.size() >= 9 ? 8 : 6));
  if (!parts || parts.bytes.size() < 3) throw Failure("no colour: " + std::string(hex));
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
  List<int> left = numbers(a), right = numbers(b);
  for (int i = 0; i < std::max(left.size(), right.size()); ++i) {
    // Missing parts count as 0, so "1.2" equals "1.2.0". Parts compare as numbers, which puts
    // "1.10" after "1.9".
    int one = left.hasIndex(i) ? left[i] : 0, other = right.hasIndex(i) ? right[i] : 0;
    if (one != other) return one > other ? 1 : -1;
  }
  return 0;
}

}  // namespace LumoSDK::Utils

namespace LumoSDK::Domain {

namespace {

// Widened before rounding, so 1.234f becomes the double nearest to 1.23 without the float's stray
// digits.
double hundredths(float number) { return std::nearbyint(double(number) * 100) / 100; }

}  // namespace

Vector::Vector(const Vec3& position)
    : x(hundredths(position.x)), y(hundredths(position.y)), z(hundredths(position.z)) {}

}  // namespace LumoSDK::Domain
