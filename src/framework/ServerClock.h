#pragma once
#include <cstdint>

namespace Kiv::Game {

/// The server's time in milliseconds since 1970: as last heard, plus what has passed since. The device's own
/// time until the server has been heard.
int64_t ServerTimeMills();
void SyncServerTime(int64_t serverMills);

}  // namespace Kiv::Game
