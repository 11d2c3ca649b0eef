// Inside of the module: one websocket connection, without anything of the main thread.
#pragma once
#include <functional>
#include <memory>
#include <string>

namespace engine::net {

/// What a websocket connection tells, in order: opened, any number of messages, one end.
struct SocketEvent {
  enum class Kind { Opened, Text, Binary, Pong, Closed, Failed };
  Kind kind;
  std::string text{};             // message, reason or what went wrong
  int code = 0;                   // close code, or the status with which the server answered the upgrade
  std::shared_ptr<void> waits{};  // a message counts as unheard for as long as this lives
};

/// What is to be sent, one after another.
struct SocketMessage {
  enum class Kind { Text, Binary, Ping, Close };
  Kind kind;
  std::string bytes{};
};

class SocketLine {
 public:
  /// `tell` runs on the network thread.
  static std::shared_ptr<SocketLine> open(std::string url, std::function<void(SocketEvent)> tell);

  virtual ~SocketLine() = default;

  /// From any thread. After a close nothing more is sent or told.
  virtual void send(SocketMessage message) = 0;
};

/// Opens the lines to this address by a function instead of the network, until it is given none. For tests.
using OpenLine = std::function<std::shared_ptr<SocketLine>(std::function<void(SocketEvent)> tell)>;
void answerSockets(std::string address, OpenLine open);

}  // namespace engine::net
