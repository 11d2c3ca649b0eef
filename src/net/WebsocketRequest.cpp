/*
 * Wraps each message in a JSON frame with a signed header and gives the text to WebsocketManager,
 * which queues it for a later frame of the game. The other calls pass straight on to that manager,
 * with the limits from WebsocketConfig.
 */
#include "net/WebsocketRequest.h"

#include <boost/json.hpp>

#include "net/KivGameHttp.h"
#include "net/NetworkLog.h"
#include "net/WebsocketManager.h"

namespace Kiv::Networking {
namespace {

constexpr int routeId = 1001;

// Starts from the time of the first call and then grows by one per call, so no number repeats
// within a run.
int64_t nextSerial() {
  static int64_t serial = KivGameHttp::GetTimeStamp();
  return ++serial;
}

boost::json::object frameOf(int protocol, const JsonValue& message) {
  auto http = KivGameHttp::Instance();
  std::string time = std::to_string(KivGameHttp::GetTimeStamp());
  // Each frame uses up two numbers, taken in this order: after 500, the header carries 501, the
  // sign is made with 502, and the next frame starts at 503.
  int64_t serial = nextSerial(),
          signedSerial = nextSerial();  // the server checks the sign with the next serial
  return {
      {"header",
       {{"token", http->Token()},
        {"routeId", routeId},
        {"serial", std::to_string(serial)},
        {"time", time},
        {"sign", http->GetSignhash(protocol, time, signedSerial)},
        {"service", "/api"}}},
      {"body", {{"data", writeJson(message)}}}};
}

/// The frame without what opens the account.
std::string forLog(boost::json::object frame, const JsonValue& message) {
  // The frame came by value, so the one to be sent keeps its token.
  frame["header"].as_object().erase("token");
  JsonValue shown = message;
  if (shown.is_object()) shown.as_object().erase("id");
  // The old body holds the message as finished text, id included, so it is replaced whole.
  frame["body"] = std::move(shown);
  return writeJson(frame);
}

}  // namespace

void WebsocketRequest::Connect(const std::string& address, bool startPing) {
  logNetwork("开始连接websocket服务器，地址：" + address);
  WebsocketManager::Instance()->Connect(
      address, startPing ? WebsocketConfig::WEBSOCKET_HEARTBEAT_FREQUENCY : 0,
      WebsocketConfig::WEBSOCKET_CONNECT_TIMEOUT, WebsocketConfig::WEBSOCKET_CONNECT_TIMES);
}

void WebsocketRequest::Request(int protocol, const JsonValue& message) {
  // Built before the check, so a request refused for want of a connection also advances the
  // serial.
  boost::json::object frame = frameOf(protocol, message);
  if (!IsConnect()) {
    logNetwork("检测到连接断开，请求发送失败：" + std::to_string(protocol));
    return;
  }
  if (GameSettingInstance::PrintNetworkLog()) logInfo("发送websocket请求：" + forLog(frame, message));
  WebsocketManager::Instance()->Request(writeJson(frame));
}

void WebsocketRequest::Stop() { WebsocketManager::Instance()->EndMatch(); }

bool WebsocketRequest::IsConnect() { return WebsocketManager::Instance()->ServerConnect(); }

int WebsocketRequest::HearbeatCount() {
  auto heartbeat = WebsocketManager::Instance()->Heartbeat;
  return heartbeat ? heartbeat->HeartBeatCount : 0;
}

}  // namespace Kiv::Networking
