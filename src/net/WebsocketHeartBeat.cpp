/*
 * Pings on a repeating timer, counts the pings still unanswered and, past the limit, reports an
 * error and has WebsocketManager stop the connection.
 */
#include "net/WebsocketHeartBeat.h"

#include "net/WebsocketManager.h"
#include "net/WebsocketResponse.h"

namespace Kiv::Networking {

void WebsocketHeartBeat::Register(int frequency) {
  if (frequency < LeastFrequency) throw Failure("frequency must be at least 100 milliseconds!");
  UnRegister();
  HeartBeatCount = 0;
  PingFrequnecy = frequency / 1000.0;
  lastPing_ = steadyNow();
  ticking_ = timer(this, 0, {this, &WebsocketHeartBeat::tick}, {.count = -1, .clock = TimeKind::Real});
}

void WebsocketHeartBeat::tick() {
  if (steadyNow() - lastPing_ < PingFrequnecy) return;
  lastPing_ = steadyNow();
  WebsocketManager::Instance()->Request({.kind = WebsocketFrame::Ping});
  // With a limit of 3, the count reaches 4 on the fourth unanswered ping, and that ends the
  // connection.
  if (++HeartBeatCount <= heartBeatCountLimit_) return;
  WebsocketResponse::OnHeartbeatError();
  WebsocketManager::Instance()->Stop();
}

}  // namespace Kiv::Networking
