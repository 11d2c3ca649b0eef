#include "framework/ServerClock.h"

#include "engine/loop.h"

#include <optional>

namespace Kiv::Game {

namespace {

constexpr int64_t ticksPerMilli = 10'000;
constexpr int64_t endOfCalendar = 253'402'300'800'000;  // year 10000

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

/// A time that is missing or beyond the calendar leaves the clock as it is.
void SyncServerTime(int64_t serverMills) {
  if (serverMills <= 0 || serverMills >= endOfCalendar) return;
  heard = Heard{{serverMills, engine::utcNow()}, engine::steadyNow()};
}

ServerSync LastServerSync() { return heard ? heard->sync : ServerSync(); }

}  // namespace Kiv::Game
