/*
 * Produces the random numbers, either from a sequence of one's own or from the common one, which
 * is made on first use. Each number takes one step of the 64-bit state.
 */
#include "engine/core/random.h"

#include <algorithm>
#include <random>

namespace engine {

namespace {

Random& common() {
  static Random sequence([] {
    std::random_device device;
    return uint64_t(device()) << 32 | device();
  }());
  return sequence;
}

}  // namespace

uint64_t Random::next() {  // splitmix64
  uint64_t mixed = state_ += 0x9e3779b97f4a7c15;
  mixed = (mixed ^ mixed >> 30) * 0xbf58476d1ce4e5b9;
  mixed = (mixed ^ mixed >> 27) * 0x94d049bb133111eb;
  return mixed ^ mixed >> 31;
}

int Random::between(int from, int below) {
  if (below <= from) return from;
  // Counted in 64 bits, as the span of two ints can exceed an int.
  uint64_t count = uint64_t(int64_t(below) - from);
  // Scales the upper 32 bits: half of their range with a count of 10 gives 5.
  return int(from + int64_t((next() >> 32) * count >> 32));
}

float Random::between(float from, float to) {
  constexpr double steps = (1 << 24) - 1;
  // Dividing by the highest 24-bit value lets the part reach exactly 1.
  double part = double(next() >> 40) / steps;
  float number = float(from + (double(to) - from) * part);
  // Accepts ends in either order.
  return std::clamp(number, std::min(from, to), std::max(from, to));
}

void seedRandom(uint64_t seed) { common() = Random(seed); }
int randomInt(int from, int below) { return common().between(from, below); }
float randomFloat(float from, float to) { return common().between(from, to); }

}  // namespace engine
