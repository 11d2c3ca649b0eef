// Inside of the module: one request and its answer, without anything of the main thread.
#pragma once
#include <functional>

#include "engine/net/web_message.h"

namespace engine::net {

/// Both functions run on the network thread; `done` runs exactly once.
void exchange(WebRequest request, std::function<void(float)> progress, std::function<void(WebResponse)> done);

}  // namespace engine::net
