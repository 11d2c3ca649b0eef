#include "framework/ServerClock.h"

#include "engine/loop.h"

#include <optional>

namespace Kiv::Game {

namespace {

struct Heard {
  int64_t serverMills;
  double at;
};
std::optional<Heard> heard;

}  // namespace

int64_t ServerTimeMills() {
  if (!heard) return engine::utcNow();
  return heard->serverMills + int64_t((engine::steadyNow() - heard->at) * 1000);
}

void SyncServerTime(int64_t serverMills) { heard = Heard{serverMills, engine::steadyNow()}; }

}  // namespace Kiv::Game
