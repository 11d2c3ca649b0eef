#pragma once
#include "engine/data.h"
#include "framework/Prelude.h"

namespace Kiv::Networking {

/// Talks to the battle room in the frames that its server expects.
struct WebsocketRequest {
  /// The address begins with ws:// or wss://.
  static void Connect(const std::string& address, bool startPing);
  static void Request(int protocol, const JsonValue& message);
  static void Stop();  ///< ends the match

  static bool IsConnect();

  // For scripts
  static int HearbeatCount();  ///< pings without an answer
};

}  // namespace Kiv::Networking
