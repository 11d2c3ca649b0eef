#pragma once
#include "demo/server/protocol.h"

/// Lets the client's websockets lead to this server in the same thread. None: to the real network again.
void serveRoomsBy(demo::Protocol* server);
