#pragma once
#include "framework/Prelude.h"

namespace Kiv::Networking {

struct WebsocketConfig {
  static constexpr int WEBSOCKET_CONNECT_TIMEOUT = 5;  // seconds for one attempt
  static constexpr int WEBSOCKET_CONNECT_TIMES = 3;
  static constexpr int WEBSOCKET_HEARTBEAT_LIMIT = 3;         // unanswered pings that are no error yet
  static constexpr int WEBSOCKET_HEARTBEAT_FREQUENCY = 5000;  // milliseconds
};

/// Pings the battle room, and ends the connection when too many pings stay unanswered.
class WebsocketHeartBeat : public Object {
 public:
  static constexpr int LeastFrequency = 100;

  double PingFrequnecy = 0;  ///< seconds between two pings
  int HeartBeatCount = 0;    ///< pings less pongs

  /// Begins to ping every `frequency` milliseconds. Less than `LeastFrequency` throws.
  void Register(int frequency);
  void UnRegister() { ticking_.stop(); }
  void ReceivePong() { --HeartBeatCount; }

 private:
  void tick();

  TimerHandle ticking_;
  double lastPing_ = 0;  // by the steady clock, which also counts a sleep of the device
  int heartBeatCountLimit_ = WebsocketConfig::WEBSOCKET_HEARTBEAT_LIMIT;
};

}  // namespace Kiv::Networking
