#pragma once
#include <deque>

#include "engine/net.h"
#include "framework/Singlton.h"

namespace Kiv::Networking {

struct WebsocketConfig {
  static constexpr int WEBSOCKET_CONNECT_TIMEOUT = 5;  // seconds for one attempt
  static constexpr int WEBSOCKET_CONNECT_TIMES = 3;
  static constexpr int WEBSOCKET_HEARTBEAT_LIMIT = 3;         // unanswered pings that are no error yet
  static constexpr int WEBSOCKET_HEARTBEAT_FREQUENCY = 5000;  // milliseconds
};

/// Holds the one connection to the battle room. A frame delivers and sends at most one message each.
class WebsocketManager : public Singlton<WebsocketManager> {
 public:
  WebsocketManager();

  bool ServerConnect() const { return connected_; }
  int HeartBeatCount() const { return unanswered_; }

  /// Tries `times` times, `timeOut` seconds each. Without a frequency (milliseconds) the line isn't pinged.
  void Connect(const std::string& address, int heartbeatFrequency, int timeOut, int times);
  /// Says so even when there was no connection. Messages that wait stay for the next one.
  void Stop();
  /// The same for good: no attempt follows, and what waits is dropped, so that the next match starts clean.
  void EndMatch();

  /// Sent in one of the next frames; lost when there is no connection.
  void Request(std::string message);

 private:
  Task<> keepTrying(std::string address, int heartbeatFrequency, int timeOut, int times);
  void open(const std::string& address, int heartbeatFrequency);
  void hangUp();
  bool isOpen() const { return connected_ && socket_ && socket_->isOpen(); }

  void onOpen();
  void onFailed(const std::string& error, int upgradeStatus);
  void onFrame();
  void beat();

  Ref<WebSocket> socket_;  // replaced ones are closed and tell nothing more
  TaskHandle connecting_;
  bool connected_ = false;
  std::deque<std::string> received_, outgoing_;

  double pingEvery_ = 0;  // seconds, 0 without heartbeat
  double pingedAt_ = 0;
  int unanswered_ = 0;
};

}  // namespace Kiv::Networking
