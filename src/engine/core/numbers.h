#pragma once
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <algorithm>
#include <cmath>
#include <concepts>
#include <limits>
#include <type_traits>

namespace engine {

// x points right, y up, z forward; angles are degrees.
using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Quat = glm::quat;
using Mat4 = glm::mat4;
using Color = glm::vec4;  // red, green, blue, alpha from 0 to 1

/// The nearest value that `Int` can hold; what is no number gives 0.
template <std::integral Int = int>
Int saturated(double number) {
  if (std::isnan(number)) return 0;
  if (number >= double(std::numeric_limits<Int>::max())) return std::numeric_limits<Int>::max();
  if (number <= double(std::numeric_limits<Int>::min())) return std::numeric_limits<Int>::min();
  return Int(number);
}

/// Cuts the fraction off.
template <std::integral Int = int>
Int truncate(double number) {
  return saturated<Int>(number);
}

/// Rounds to the nearest; halves go to the even neighbour.
template <std::integral Int = int>
Int roundEven(double number) {
  return saturated<Int>(std::nearbyint(number));
}

/// Rounds to the nearest; halves go away from zero.
template <std::integral Int = int>
Int roundAway(double number) {
  return saturated<Int>(std::round(number));
}

/// A share, for bars and progress: 0 unless there is something to have a share of.
inline float ratio(double part, double whole) { return whole > 0 ? float(part / whole) : 0; }

[[noreturn]] void failDivision();
/// Whole division and its rest; a zero divisor throws. The least number by -1, which no processor divides,
/// stays itself.
template <std::integral Int>
Int divide(Int a, std::type_identity_t<Int> b) {
  if (b == 0) failDivision();
  if (std::signed_integral<Int> && b == Int(-1)) return Int(0 - std::make_unsigned_t<Int>(a));
  return Int(a / b);
}
template <std::integral Int>
Int modulo(Int a, std::type_identity_t<Int> b) {
  if (b == 0) failDivision();
  return std::signed_integral<Int> && b == Int(-1) ? Int(0) : Int(a % b);
}

inline float clamp01(float x) { return std::isnan(x) ? 0.0f : std::clamp(x, 0.0f, 1.0f); }

/// From `a` at 0 to `b` at 1, never beyond.
template <class T>
T lerp(const T& a, const T& b, float t) {
  return a + (b - a) * clamp01(t);
}

/// Along the shorter way round, for angles in degrees.
float lerpAngle(float a, float b, float t);

/// The shortest turn from `a` to `b`, in (-180, 180].
float deltaAngle(float a, float b);

/// A vector without length stays as it is.
Vec2 normalized(const Vec2& v);
Vec3 normalized(const Vec3& v);
/// An all-zero quaternion means no rotation.
Quat normalized(const Quat& q);

/// Turns about z, then x, then y.
Quat euler(const Vec3& degrees);
inline Quat euler(float x, float y, float z) { return euler(Vec3(x, y, z)); }

/// The angles, each in [0, 360), that `euler` turns back into `q`.
Vec3 eulerAngles(const Quat& q);

Quat angleAxis(float degrees, const Vec3& axis);

/// Between two rotations, along the shorter way.
Quat lerp(const Quat& a, const Quat& b, float t);

/// Turns z towards `forward` and y as near to `up` as that allows; none when `forward` has no length.
Quat lookRotation(const Vec3& forward, const Vec3& up = Vec3(0, 1, 0));

/// From 0 to 180; 0 when one of them has no length.
float angle(const Vec2& a, const Vec2& b);
float angle(const Vec3& a, const Vec3& b);
float angle(const Quat& a, const Quat& b);

/// Follows `target` like a spring that never swings past it; `velocity` is kept by the caller.
/// It needs about `smoothTime` seconds to catch up.
float smoothDamp(float current, float target, float& velocity, float smoothTime, float seconds,
                 float maxSpeed = std::numeric_limits<float>::infinity());
Vec2 smoothDamp(const Vec2& current, const Vec2& target, Vec2& velocity, float smoothTime, float seconds,
                float maxSpeed = std::numeric_limits<float>::infinity());
Vec3 smoothDamp(const Vec3& current, const Vec3& target, Vec3& velocity, float smoothTime, float seconds,
                float maxSpeed = std::numeric_limits<float>::infinity());

/// Smooth noise from 0 to 1 that always gives the same value at the same place.
float perlinNoise(float x, float y);

}  // namespace engine
