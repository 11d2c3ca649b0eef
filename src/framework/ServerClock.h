#pragma once
#include <cstdint>

namespace Kiv::Game {

/// The server's time in milliseconds since 1970: as last heard, plus what has passed since. The device's own
/// time until the server has been heard.
int64_t ServerTimeMills();
/// The same in steps of 100 ns.
int64_t ServerTimeTicks();
void SyncServerTime(int64_t serverMills);

/// When the server was heard last, by its own clock and by the device's; both 0 before that.
struct ServerSync {
  int64_t serverMills = 0, deviceMills = 0;
};
ServerSync LastServerSync();

}  // namespace Kiv::Game
