#pragma once
#include <deque>

#include "engine/net.h"
#include "framework/Singlton.h"
#include "net/WebsocketHeartBeat.h"

namespace Kiv::Networking {

/// What goes over a websocket.
struct WebsocketFrame {
  enum Kind { Text, Bytes, Ping };
  Kind kind = Text;
  std::string data{};
};

/// Holds the one connection to the battle room. A frame of the game delivers and sends at most one message
/// each; a room that says far more than that is given up.
class WebsocketManager : public Singlton<WebsocketManager> {
 public:
  Ref<WebsocketHeartBeat> Heartbeat;  ///< none while the line is not pinged

  WebsocketManager();

  bool ServerConnect() const { return connected_; }

  /// Tries `times` times, `timeOut` seconds each. Without a frequency (milliseconds) the line isn't pinged.
  void Connect(const std::string& address, int heartbeatFrequency, int timeOut, int times);
  /// Says so even when there was no connection. Messages that wait stay for the next one.
  void Stop();
  /// The same for good: no attempt follows, and what waits is dropped, so that the next match starts clean.
  void EndMatch();
  /// Ends the attempts and the connection without a word.
  void Dispose();

  /// Sent in one of the next frames, a ping at once; lost when there is no connection.
  void Request(WebsocketFrame frame);
  void Request(std::string msg) { Request({WebsocketFrame::Text, std::move(msg)}); }

 private:
  Task<> ConnectTimer(std::string address, int heartbeatFrequency, int timeOut, int times);
  void OnConnect(const std::string& address, int heartbeatFrequency);
  void OnStop();
  void Update();

  void OnOpen();
  void OnMessage(const std::string& text);
  void OnBinary(const std::string& bytes);
  void OnPong();
  void OnClosed(int code, const std::string& message);
  void OnError(const std::string& error, int upgradeStatus);

  void receive(WebsocketFrame frame);
  bool isOpen() const { return connected_ && socket_ && socket_->isOpen(); }
  void send(WebsocketFrame frame);

  Ref<WebSocket> socket_;  // replaced ones are closed and tell nothing more
  TaskHandle connecting_;
  bool connected_ = false;
  int heartbeatFrequency_ = 0;
  std::deque<WebsocketFrame> serverMsgQueue_, clientMsgQueue_;
};

}  // namespace Kiv::Networking
