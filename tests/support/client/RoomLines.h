#pragma once
#include "demo/server/protocol.h"

/// Lets the battle room of the tests' web config lead to this server in the same thread. None: to the real
/// network again.
void serveRoomsBy(demo::Protocol* server);
