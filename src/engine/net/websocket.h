#pragma once
#include "engine/core.h"

namespace engine::net {
class SocketLine;
struct SocketEvent;
}  // namespace engine::net

namespace engine {

/// A websocket. Exactly one of `closed` and `failed` ends it; after the caller's own `close`, or once the
/// last reference is dropped, no signal comes. Signals come with the frames, never inside a call.
class WebSocket : public Object {
 public:
  explicit WebSocket(const std::string& url);
  ~WebSocket() override;

  Signal<> opened;
  Signal<const std::string&> text;
  Signal<const std::string&> binary;
  Signal<> pong;
  Signal<int, const std::string&> closed;  // by the server: code and reason
  /// What went wrong, and the status of the server's answer to the upgrade: 101 when the socket had been
  /// open.
  Signal<const std::string&, int> failed;

  /// What is sent while the socket isn't open is lost.
  void sendText(std::string message);
  void sendBytes(std::string message);
  void ping();
  bool isOpen() const { return open_; }
  void close();

 private:
  static void hear(int64_t number, const net::SocketEvent& event);
  void tell(const net::SocketEvent& event);

  std::shared_ptr<net::SocketLine> line_;
  std::string name_;
  int64_t number_ = 0;
  bool open_ = false;
};

inline Ref<WebSocket> connect(const std::string& url) { return make<WebSocket>(url); }

}  // namespace engine
