#pragma once
#include <cstdint>

namespace engine {

/// A sequence of random numbers; the same seed gives the same sequence on every device.
class Random {
 public:
  explicit Random(uint64_t seed) : state_(seed) {}

  /// From `from` up to, but without, `below`; `from` when nothing lies between.
  int between(int from, int below);
  /// Both ends are possible.
  float between(float from, float to);

 private:
  uint64_t next();

  uint64_t state_;
};

/// The game's common sequence. It starts differently each time unless it is seeded.
void seedRandom(uint64_t seed);
int randomInt(int from, int below);
float randomFloat(float from = 0, float to = 1);

}  // namespace engine
