/*
 * Logs what happens to the connection and passes it to NotifyCenter under the matching id.
 * WebsocketManager and WebsocketHeartBeat call these methods; only a push carries data along.
 */
#include "net/WebsocketResponse.h"

#include "framework/messages/NotifyCenter.h"
#include "net/NetworkLog.h"
#include "net/WebsocketMsgIds.h"

namespace Kiv::Networking {

using namespace WebsocketMsgIds;

void WebsocketResponse::OnPush(const std::string& msg) {
  if (GameSettingInstance::PrintNetworkLog())
    logInfo(format("websocket服务器推送,长度:{0},内容->{1}", msg.size(), msg));
  SendNotify(WEBSOCKET_ONPUSH, msg);
}

void WebsocketResponse::OnConnectSuccess() {
  logNetwork("连接成功");
  SendNotify(WEBSOCKET_ONCONNECTSUCCESS);
}

void WebsocketResponse::OnConnectTimeOut() {
  logNetwork("连接超时");
  SendNotify(WEBSOCKET_ONCONNECTTIMEOUT);
}

void WebsocketResponse::OnServerClose() {
  logNetwork("服务器关闭连接");
  SendNotify(WEBSOCKET_ONCLOSE);
}

// Failed attempts end here as well, so listeners can get WEBSOCKET_ONCLOSE before any success.
void WebsocketResponse::OnClientClose() {
  logNetwork("客户端关闭连接");
  SendNotify(WEBSOCKET_ONCLOSE);
}

void WebsocketResponse::OnHeartbeatError() {
  logNetwork("心跳异常");
  SendNotify(WEBSOCKET_ONHEARTBEATERROR);
}

void WebsocketResponse::OnError(const std::string& errorMsg, const std::string& exStr) {
  // Both sides are const strings, so the reference binds to one of them without a copy. When both
  // are empty nothing is logged, but the message still goes out.
  const std::string& reason = errorMsg.empty() ? exStr : errorMsg;
  if (!reason.empty()) logError(reason);
  SendNotify(WEBSOCKET_ONERROR);
}

void WebsocketResponse::SendNotify(NotifyId id, Value args) {
  NotifyCenter::Instance()->Send(id, make<NotifyArg>(std::move(args)));
}

}  // namespace Kiv::Networking
