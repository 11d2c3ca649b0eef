#pragma once
#include "demo/server/feature.h"

/// Sends a request in the name of somebody who has no client here. A refusal is thrown.
inline demo::json::value askAs(
    demo::World& world, demo::Account& who, int protocol, demo::json::object fields = {}) {
  demo::Call call(world, &who, std::move(fields));
  return call.answer(protocol);
}
