/*
 * Pins down the number and geometry helpers at their edges: rounding clamps to the integer type,
 * division by zero throws, and vectors without length give neutral results. Rotations are judged
 * by where they carry an axis, within a tolerance, because different angles can describe the same
 * turn. Damping, noise and random numbers run over many steps, since their promises concern a
 * whole course and not one result.
 */
#include "engine/core/numbers.h"

#include <gtest/gtest.h>

#include "engine/core/random.h"

namespace engine {
namespace {

void expectNear(const Vec3& actual, const Vec3& expected, float tolerance = 1e-4f) {
  EXPECT_LT(glm::length(actual - expected), tolerance)
      << actual.x << " " << actual.y << " " << actual.z << " is not " << expected.x << " " << expected.y
      << " " << expected.z;
}

TEST(Numbers, RoundsByTheAskedRule) {
  struct Case {
    double number;
    int cut, even, away;
  };
  // A half shows the rule: 2.5 goes to its even neighbour 2 or away from zero to 3, while 3.5
  // gives 4 both ways. Numbers too large stop at the limits and NaN becomes 0.
  for (auto c :
       {Case{2.5, 2, 2, 3},
        {3.5, 3, 4, 4},
        {-2.5, -2, -2, -3},
        {-0.7, 0, -1, -1},
        {1e300, INT32_MAX, INT32_MAX, INT32_MAX},
        {-1e300, INT32_MIN, INT32_MIN, INT32_MIN},
        {NAN, 0, 0, 0}}) {
    EXPECT_EQ(truncate(c.number), c.cut) << c.number;
    EXPECT_EQ(roundEven(c.number), c.even) << c.number;
    EXPECT_EQ(roundAway(c.number), c.away) << c.number;
  }
  // 9.3e18 lies just above the largest int64_t, about 9.22e18, where a plain cast is undefined.
  EXPECT_EQ(truncate<int64_t>(9.3e18), INT64_MAX);
}

TEST(Numbers, DividesOrThrows) {
  // The quotient is cut toward zero and the remainder takes the sign of the dividend: -3 * 2 - 1 =
  // -7.
  EXPECT_EQ(divide(-7, 2), -3);
  EXPECT_EQ(modulo(-7, 2), -1);
  EXPECT_THROW(divide(7, 0), Failure);
  EXPECT_THROW(modulo(7u, 0), Failure);
  // The true quotient, 2147483648, does not fit an int, and the plain operator traps on some
  // processors; here it wraps.
  EXPECT_EQ(divide(INT32_MIN, -1), INT32_MIN) << "ends no process";
  EXPECT_EQ(modulo(INT64_MIN, -1), 0);
}

TEST(Numbers, LerpNeverLeavesItsEnds) {
  EXPECT_EQ(lerp(10.0f, 20.0f, 1.5f), 20);
  EXPECT_EQ(lerp(10.0f, 20.0f, -1.0f), 10);
  EXPECT_EQ(lerp(Vec3(0), Vec3(2, 4, 6), 0.5f), Vec3(1, 2, 3));
  // The short way from 350 to 10 is +20, and half of it gives 360, which is not wrapped to 0.
  EXPECT_FLOAT_EQ(lerpAngle(350, 10, 0.5f), 360);
  EXPECT_FLOAT_EQ(deltaAngle(10, 350), -20);
}

TEST(Numbers, WhatHasNoLengthStaysHarmless) {
  EXPECT_EQ(normalized(Vec3(0)), Vec3(0));
  // Quat takes w first, so (1, 0, 0, 0) is the turn that changes nothing.
  EXPECT_EQ(normalized(Quat(0, 0, 0, 0)), Quat(1, 0, 0, 0));
  EXPECT_EQ(lookRotation(Vec3(0)), Quat(1, 0, 0, 0));
  EXPECT_EQ(angle(Vec3(0), Vec3(1, 0, 0)), 0);
  EXPECT_FLOAT_EQ(angle(Vec3(3, 0, 0), Vec3(0, 0.1f, 0)), 90);
  EXPECT_FLOAT_EQ(angle(Vec2(1, 0), Vec2(-5, 0)), 180);
}

TEST(Numbers, EulerTurnsAboutZThenXThenY) {
  expectNear(euler(0, 90, 0) * Vec3(0, 0, 1), {1, 0, 0});  // forward turns to the right
  expectNear(euler(90, 0, 0) * Vec3(0, 0, 1), {0, -1, 0});
  // The order shows here: the x turn leaves (1, 0, 0) alone and the y turn then carries it to (0,
  // 0, -1). With y first the result would be (0, 1, 0).
  expectNear(euler(90, 90, 0) * Vec3(1, 0, 0), {0, 0, -1});
  expectNear(euler(90, 0, 90) * Vec3(1, 0, 0), {0, 0, 1});
}

TEST(Numbers, AnglesComeBackFromRotations) {
  for (Vec3 degrees : {Vec3(10, 20, 30), Vec3(350, 200, 5), Vec3(80, 300, 190), Vec3(0, 180, 0)})
    expectNear(eulerAngles(euler(degrees)), degrees, 0.01f);
  // At 90 degrees about x the other two turns share an axis, and 120 has a twin below 90, so the
  // turns are compared and not their angles.
  for (Vec3 degrees :
       {Vec3(90, 20, 50), Vec3(-90, 70, 10), Vec3(120, 20, 30)})  // another triple, the same turn
    EXPECT_LT(angle(euler(eulerAngles(euler(degrees))), euler(degrees)), 0.1f);
}

TEST(Numbers, LookRotationFacesItsTarget) {
  for (Vec3 forward :
       {Vec3(0, 0, 2), Vec3(1, 0, 0), Vec3(1, 2, -3), Vec3(0, 5, 0), Vec3(0, -1, 0), Vec3(0, 0, -1)}) {
    Quat turn = lookRotation(forward);
    expectNear(turn * Vec3(0, 0, 1), normalized(forward));
    // The upper side must never face down. Straight up and straight down are among the cases
    // because there the y axis cannot settle the roll.
    EXPECT_GE((turn * Vec3(0, 1, 0)).y, -1e-4f);
  }
  expectNear(lookRotation({0, 0, 1}, {1, 0, 0}) * Vec3(0, 1, 0), {1, 0, 0});
}

TEST(Numbers, SmoothDampArrivesWithoutSwingingPast) {
  // The longest step exceeds the smoothing time of 0.3, where a careless formula would shoot past
  // 10. speed carries the motion from call to call, so each run starts it at 0.
  for (float step : {0.005f, 0.033f, 0.5f}) {
    float at = 0, speed = 0;
    for (float time = 0; time < 3; time += step) {
      float next = smoothDamp(at, 10, speed, 0.3f, step);
      EXPECT_GE(next, at);
      EXPECT_LE(next, 10);
      at = next;
    }
    EXPECT_NEAR(at, 10, 0.01);
  }
  float speed = 0;
  // A top speed of 50 allows at most 5 in 0.1 seconds.
  EXPECT_LE(smoothDamp(0, 1000, speed, 0.1f, 0.1f, 50), 5);
  EXPECT_EQ(smoothDamp(3, 10, speed, 0.1f, 0), 3);
}

TEST(Numbers, NoiseIsSmoothAndVaried) {
  float lowest = 1, highest = 0;
  for (int i = 0; i < 4000; ++i) {
    // x runs from -40 to about 108 and y from -20 to 24, so cells on both sides of zero are
    // crossed.
    float x = float(i) * 0.037f - 40, y = float(i) * 0.011f - 20;
    float here = perlinNoise(x, y);
    EXPECT_NEAR(perlinNoise(x + 0.001f, y), here, 0.01);
    lowest = std::min(lowest, here);
    highest = std::max(highest, here);
  }
  EXPECT_LT(lowest, 0.25f);
  EXPECT_GT(highest, 0.75f);
  // These coordinates exceed 64-bit integers; NaN would not equal itself and so would fail here.
  EXPECT_EQ(perlinNoise(1e30f, -1e30f), perlinNoise(1e30f, -1e30f));
}

TEST(Random, KeepsToItsRangeAndSeed) {
  Random a(7), b(7), c(8);
  bool low = false, high = false, differs = false;
  for (int i = 0; i < 1000; ++i) {
    int number = a.between(-2, 3);
    EXPECT_EQ(number, b.between(-2, 3));
    differs |= number != c.between(-2, 3);
    ASSERT_TRUE(number >= -2 && number < 3);
    // Whole numbers leave out the upper end, so 2 is the highest; fractions may reach theirs.
    low |= number == -2;
    high |= number == 2;
    float fraction = a.between(1.5f, 2.5f);
    ASSERT_TRUE(fraction >= 1.5f && fraction <= 2.5f);
    // b and c draw a fraction too, so that all three generators have made the same draws before
    // the next comparison.
    b.between(0.0f, 1.0f);
    c.between(0.0f, 1.0f);
  }
  EXPECT_TRUE(low && high && differs);
  EXPECT_EQ(a.between(5, 5), 5);
  EXPECT_EQ(a.between(5, 1), 5);
  // The width of this range, 4294967295, does not fit an int and must not overflow.
  int whole = a.between(INT32_MIN, INT32_MAX);
  EXPECT_LT(whole, INT32_MAX);
}

}  // namespace
}  // namespace engine
