// Inside of the module: one request and its answer, without anything of the main thread.
#pragma once
#include <functional>

#include "engine/net/web_message.h"

namespace engine::net {

/// Runs the request's own preparation of an answer; a failure of it becomes the answer.
void prepare(const WebRequest& request, WebAnswer& answer);

/// Both functions run on the network thread; `done` runs exactly once.
void exchange(WebRequest request, std::function<void(float)> progress, std::function<void(WebAnswer)> done);

}  // namespace engine::net
