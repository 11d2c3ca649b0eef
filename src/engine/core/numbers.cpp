/*
 * Does the angle, rotation, spring and noise math on top of glm. Vector directions pass through
 * `unit`, which answers zero for a vector too short to have one, so callers test for zero and fall
 * back to no rotation or an angle of 0. Angles are wrapped by `positive`, and `euler` and
 * `eulerAngles` rely on one shared turning order. Nothing is remembered between calls: the
 * spring's velocity stays with the caller and the noise reads a fixed table.
 */
#include "engine/core/numbers.h"
#include "engine/core/failure.h"

#include <array>
#include <cstdint>
#include <glm/geometric.hpp>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/trigonometric.hpp>
#include <utility>

namespace engine {

void failDivision() { fail("division by zero", {}); }

namespace {

constexpr float tiny = 1e-12f;  // squared length below which a vector has no direction

template <class V>
V unit(const V& v) {
  // Compares squares, so the limit of 1e-12 means a length of 1e-6. A NaN fails the comparison too
  // and gives zero.
  float squared = glm::dot(v, v);
  return squared > tiny ? v / std::sqrt(squared) : V(0);
}

template <class V>
float between(const V& a, const V& b) {
  // For unit vectors at angle d the two lengths are 2 sin(d/2) and 2 cos(d/2), so atan2 gives half
  // the angle. At a right angle both are 1.414, which gives 45, doubled to 90.
  V from = unit(a), to = unit(b);
  if (from == V(0) || to == V(0)) return 0;
  // the half chord is exact for small angles, where the cosine is not
  return glm::degrees(2 * std::atan2(glm::length(from - to), glm::length(from + to)));
}

float positive(float degrees) {
  // fmod keeps the sign of its input: -450 becomes -90, then 270.
  float turned = std::fmod(degrees, 360.0f);
  if (turned < 0) turned += 360;
  // A tiny negative plus 360 rounds to exactly 360 in a float; this keeps the result below 360.
  return turned >= 360 ? 0 : turned;
}

// `sizeOf` and `product` have a plain number form so that `damp` serves floats and vectors alike.
float sizeOf(float x) { return std::abs(x); }
template <class V>
float sizeOf(const V& v) {
  return glm::length(v);
}

float product(float a, float b) { return a * b; }
template <class V>
float product(const V& a, const V& b) {
  return glm::dot(a, b);
}

// A critically damped spring, solved exactly, so that the result doesn't depend on the frame rate.
template <class V>
V damp(const V& current, const V& target, V& velocity, float smoothTime, float seconds, float maxSpeed) {
  if (seconds <= 0) return current;
  smoothTime = std::max(smoothTime, 0.0001f);
  V offset = current - target;
  // Caps the distance the spring feels, and with it the speed: with `maxSpeed` 10 and `smoothTime`
  // 0.5 it aims at most 5 units ahead. An infinite speed never cuts.
  float reach = maxSpeed * smoothTime;
  if (float size = sizeOf(offset); size > reach) offset *= reach / size;
  V aim = current - offset;

  float stiffness = 2 / smoothTime;
  float decay = std::exp(-stiffness * seconds);
  V drift = velocity + offset * stiffness;
  V next = aim + (offset + drift * seconds) * decay;
  // `drift` was taken from the old velocity, so the velocity may be replaced only after it.
  velocity = (velocity - drift * (stiffness * seconds)) * decay;

  // Positive when the step ends beyond the real target: from 0 towards 10, landing on 10.5 gives
  // 10 * 0.5. It then stops dead on the target.
  bool passed = product(target - current, next - target) > 0;
  if (!passed) return next;
  velocity = V(0);
  return target;
}

// Each byte value once, in an order fixed by the starting state. That state must not be 0, or the
// shifts would yield only zeros.
constexpr std::array<uint8_t, 256> shuffledBytes() {
  std::array<uint8_t, 256> bytes{};
  for (size_t i = 0; i < bytes.size(); ++i) bytes[i] = uint8_t(i);
  uint32_t state = 2463534242u;
  for (size_t i = bytes.size() - 1; i > 0; --i) {
    state ^= state << 13;
    state ^= state >> 17;
    state ^= state << 5;
    std::swap(bytes[i], bytes[state % (i + 1)]);
  }
  return bytes;
}

// how much the corner (x, y) of the noise's grid adds at a distance
float cornerPull(int x, int y, float dx, float dy) {
  static constexpr auto shuffled = shuffledBytes();
  static constexpr float diagonal = 0.70710678f;
  static constexpr float directions[8][2] = {
      {1, 0},  {diagonal, diagonal},   {0, 1},  {-diagonal, diagonal},
      {-1, 0}, {-diagonal, -diagonal}, {0, -1}, {diagonal, -diagonal}};
  // The masks also wrap negative corners, -1 to 255, so the pattern repeats every 256 cells.
  auto& direction = directions[shuffled[(shuffled[x & 255] + y) & 255] & 7];
  return direction[0] * dx + direction[1] * dy;
}

// Flat at both ends in slope and curvature, so neighbouring cells join without a crease.
float ease(float t) { return t * t * t * (t * (t * 6 - 15) + 10); }

float mix(float a, float b, float t) { return a + (b - a) * t; }

}  // namespace

float deltaAngle(float a, float b) {
  // From 350 to 10 the difference -340 wraps to 20; from 10 to 350 it is 340, hence -20.
  float turn = positive(b - a);
  return turn > 180 ? turn - 360 : turn;
}

// Not wrapped: from 350 to 10 at 1 the answer is 370.
float lerpAngle(float a, float b, float t) { return a + deltaAngle(a, b) * clamp01(t); }

Vec2 normalized(const Vec2& v) { return unit(v); }
Vec3 normalized(const Vec3& v) { return unit(v); }

Quat normalized(const Quat& q) {
  float length = glm::length(q);
  return length > 1e-6f ? q / length : Quat(1, 0, 0, 0);
}

Quat angleAxis(float degrees, const Vec3& axis) {
  Vec3 about = unit(axis);
  return about == Vec3(0) ? Quat(1, 0, 0, 0) : glm::angleAxis(glm::radians(degrees), about);
}

Quat euler(const Vec3& degrees) {
  // The rightmost factor turns first. `eulerAngles` reads its matrix by this order, so both must
  // change together.
  return angleAxis(degrees.y, {0, 1, 0}) * angleAxis(degrees.x, {1, 0, 0}) * angleAxis(degrees.z, {0, 0, 1});
}

Vec3 eulerAngles(const Quat& q) {
  glm::mat3 m = glm::mat3_cast(normalized(q));
  // glm indexes column first; this entry is minus the sine of x. Rounding may push it past 1,
  // where asin gives NaN.
  float sine = std::clamp(-m[2][1], -1.0f, 1.0f);
  Vec3 radians(std::asin(sine), 0, 0);
  if (std::abs(sine) > 0.999999f) {  // looking straight up or down, turns about y and z are the same
    // z stays 0 and y takes the whole remaining turn.
    radians.y = std::atan2(-m[0][2], m[0][0]);
  } else {
    radians.y = std::atan2(m[2][0], m[2][2]);
    radians.z = std::atan2(m[0][1], m[1][1]);
  }
  Vec3 degrees = glm::degrees(radians);
  return {positive(degrees.x), positive(degrees.y), positive(degrees.z)};
}

Quat lerp(const Quat& a, const Quat& b, float t) {
  return normalized(glm::slerp(normalized(a), normalized(b), clamp01(t)));
}

Quat lookRotation(const Vec3& forward, const Vec3& up) {
  Vec3 ahead = unit(forward);
  if (ahead == Vec3(0)) return Quat(1, 0, 0, 0);
  // With y up and z ahead this gives x.
  Vec3 right = unit(glm::cross(unit(up), ahead));
  if (right == Vec3(0)) {  // `up` says nothing here: keep x where it is, or as near as can be
    right = unit(Vec3(1, 0, 0) - ahead * ahead.x);
    // Here `forward` lies along x itself; the choice matches a quarter turn about y.
    if (right == Vec3(0)) right = Vec3(0, 0, ahead.x > 0 ? -1 : 1);
  }
  return glm::quat_cast(glm::mat3(right, glm::cross(ahead, right), ahead));
}

float angle(const Vec2& a, const Vec2& b) { return between(a, b); }
float angle(const Vec3& a, const Vec3& b) { return between(a, b); }

float angle(const Quat& a, const Quat& b) {
  Quat turn = normalized(b) * glm::conjugate(normalized(a));
  // q and -q are the same rotation, so the sign of w is dropped, which keeps the angle within 180.
  return glm::degrees(2 * std::atan2(glm::length(Vec3(turn.x, turn.y, turn.z)), std::abs(turn.w)));
}

float smoothDamp(
    float current, float target, float& velocity, float smoothTime, float seconds, float maxSpeed) {
  return damp(current, target, velocity, smoothTime, seconds, maxSpeed);
}

Vec2 smoothDamp(const Vec2& current, const Vec2& target, Vec2& velocity, float smoothTime, float seconds,
                float maxSpeed) {
  return damp(current, target, velocity, smoothTime, seconds, maxSpeed);
}

Vec3 smoothDamp(const Vec3& current, const Vec3& target, Vec3& velocity, float smoothTime, float seconds,
                float maxSpeed) {
  return damp(current, target, velocity, smoothTime, seconds, maxSpeed);
}

float perlinNoise(float x, float y) {
  if (!std::isfinite(x) || !std::isfinite(y)) return 0.5f;
  float left = std::floor(x), bottom = std::floor(y);
  // Reduced before the conversion, since a far coordinate would not fit an int; the pattern
  // repeats every 256 cells anyway.
  int column = int(std::fmod(left, 256.0f)), row = int(std::fmod(bottom, 256.0f));
  float dx = x - left, dy = y - bottom;
  float low = mix(cornerPull(column, row, dx, dy), cornerPull(column + 1, row, dx - 1, dy), ease(dx));
  float high =
      mix(cornerPull(column, row + 1, dx, dy - 1), cornerPull(column + 1, row + 1, dx - 1, dy - 1), ease(dx));
  // Four diagonals pointing to a cell's middle pull 0.7071 each, which the factor makes 0.5, so
  // the result is 1. On a grid corner it is 0.5.
  return clamp01(0.5f + mix(low, high, ease(dy)) * 0.70710678f);
}

}  // namespace engine
