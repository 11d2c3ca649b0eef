/*
 * Connects the client's web socket to a demo server by plain calls: a Line is the socket for the
 * one and the room line for the other.
 */
#include "tests/support/client/RoomLines.h"

#include "engine/net/socket_line.h"

namespace {

using engine::net::SocketEvent;
using engine::net::SocketMessage;

/// Both ends of a line.
class Line
    : public engine::net::SocketLine,
      public demo::RoomLine,
      public std::enable_shared_from_this<Line> {
 public:
  Line(demo::Protocol& server, std::function<void(SocketEvent)> tell)
      : server_(server), tell_(std::move(tell)) {
    tell_({SocketEvent::Kind::Opened});
  }

  void send(SocketMessage message) override {
    constexpr int againstTheRules = 1008;
    if (message.kind == SocketMessage::Kind::Ping) tell_({SocketEvent::Kind::Pong});
    // 1008 is the web socket code for a broken policy; the client sees it when the server refuses
    // a text.
    if (message.kind == SocketMessage::Kind::Text && !server_.hear(message.bytes, shared_from_this()))
      tell_({SocketEvent::Kind::Closed, "", againstTheRules});
  }

  void push(std::string text) override { tell_({SocketEvent::Kind::Text, std::move(text)}); }

 private:
  demo::Protocol& server_;
  std::function<void(SocketEvent)> tell_;
};

}  // namespace

void serveRoomsBy(demo::Protocol* server) {
  if (!server) return engine::net::answerSockets({}, {});
  // The server is held by a bare pointer, so it must outlive its lines and this registration.
  engine::net::answerSockets("ws://127.0.0.1:80", [server](auto tell) {
    return std::make_shared<Line>(*server, std::move(tell));
  });
}
