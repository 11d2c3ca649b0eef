/*
 * Ties a WebSocket object of the main thread to its line on the network thread. Events cross over
 * through toMain with the socket's number; hear looks that up, and tell turns the event into a
 * signal. Being listed is what lets a socket hear: close takes it off the list, so events still on
 * their way are dropped.
 */
#include "engine/net/websocket.h"

#include "engine/loop.h"
#include "engine/net/socket_line.h"
#include "engine/net/url.h"

namespace engine {
namespace {

// The network thread knows a socket by its number only; one that isn't listed hears nothing more.
std::unordered_map<int64_t, WebSocket*>& listening() {
  static auto& all = *new std::unordered_map<int64_t, WebSocket*>;
  return all;
}

}  // namespace

WebSocket::WebSocket(const std::string& url) {
  static int64_t last = 0;
  number_ = ++last;
  listening()[number_] = this;
  auto parsed = Url::parse(url);
  name_ = parsed ? parsed->withoutQuery() : "a broken address";
  line_ = net::SocketLine::open(url, [number = number_](net::SocketEvent event) {
    // Holding the event until hear has run also holds its `waits`, so the message counts as
    // unheard until then.
    auto carried = std::make_shared<net::SocketEvent>(std::move(event));
    toMain([number, carried] { hear(number, *carried); });
  });
}

WebSocket::~WebSocket() { close(); }

void WebSocket::hear(int64_t number, const net::SocketEvent& event) {
  auto found = listening().find(number);
  if (found == listening().end()) return;
  Ref<WebSocket> socket = found->second;  // a handler may drop the last reference
  socket->tell(event);
}

void WebSocket::tell(const net::SocketEvent& event) {
  using Kind = net::SocketEvent::Kind;
  switch (event.kind) {
    case Kind::Opened:
      open_ = true;
      return opened();
    case Kind::Text:
      return text(event.text);
    case Kind::Binary:
      return binary(event.text);
    case Kind::Pong:
      return pong();
    case Kind::Closed:
      // Closing comes before the signal, so a handler finds the socket no longer open and can call
      // close again without effect.
      close();
      return closed(event.code, event.text);
    case Kind::Failed:
      logWarning("websocket to " + name_ + ": " + event.text);
      close();
      return failed(event.text, event.code);
  }
}

void WebSocket::sendText(std::string message) {
  if (open_) line_->send({net::SocketMessage::Kind::Text, std::move(message)});
}

void WebSocket::sendBytes(std::string message) {
  if (open_) line_->send({net::SocketMessage::Kind::Binary, std::move(message)});
}

void WebSocket::ping() {
  if (open_) line_->send({net::SocketMessage::Kind::Ping});
}

void WebSocket::close() {
  open_ = false;
  // Later calls, the destructor's included, find nothing to erase, so the line gets Close at most
  // once.
  if (!listening().erase(number_)) return;
  line_->send({net::SocketMessage::Kind::Close});
}

}  // namespace engine
