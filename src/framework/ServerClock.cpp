#include "framework/ServerClock.h"

#include "engine/loop.h"

#include <optional>

namespace Kiv::Game {

namespace {

constexpr int64_t ticksPerMilli = 10'000;

struct Heard {
  ServerSync sync;
  double at;  // by the steady clock, which the player cannot set
};
std::optional<Heard> heard;

}  // namespace

int64_t ServerTimeTicks() {
  if (!heard) return engine::utcNow() * ticksPerMilli;
  return heard->sync.serverMills * ticksPerMilli + int64_t((engine::steadyNow() - heard->at) * 1e7);
}

int64_t ServerTimeMills() { return ServerTimeTicks() / ticksPerMilli; }

void SyncServerTime(int64_t serverMills) {
  heard = Heard{{serverMills, engine::utcNow()}, engine::steadyNow()};
}

ServerSync LastServerSync() { return heard ? heard->sync : ServerSync(); }

}  // namespace Kiv::Game
