#pragma once
#include "framework/messages/NotifyId.h"
#include "framework/Prelude.h"

namespace Kiv::Networking {

/// Turns what happens to the battle room's connection into messages.
class WebsocketResponse {
 public:
  static void OnPush(const std::string& msg);
  static void OnConnectSuccess();
  static void OnConnectTimeOut();
  static void OnServerClose();
  static void OnClientClose();
  static void OnHeartbeatError();
  /// The first of the two texts that is not empty is logged.
  static void OnError(const std::string& errorMsg, const std::string& exStr);

 private:
  static void SendNotify(NotifyId id, Value args = Values());
};

}  // namespace Kiv::Networking
