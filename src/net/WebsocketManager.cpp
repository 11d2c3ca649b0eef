#include "net/WebsocketManager.h"

#include "framework/GameSetting.h"
#include "net/WebsocketMsgIds.h"

namespace Kiv::Networking {

using namespace WebsocketMsgIds;

WebsocketManager::WebsocketManager() { stage(Stage::Frame).add({this, &WebsocketManager::onFrame}); }

void WebsocketManager::Connect(const std::string& address, int heartbeatFrequency, int timeOut, int times) {
  logInfo("开启协程，尝试连接！");
  connecting_.stop();
  connecting_ = start(keepTrying(address, heartbeatFrequency, timeOut, times), EndWith{this});
}

Task<> WebsocketManager::keepTrying(std::string address, int heartbeatFrequency, int timeOut, int times) {
  hangUp();
  co_await realSeconds(0.1);
  for (int attempt = 1; attempt <= times && !connected_; ++attempt) {
    open(address, heartbeatFrequency);
    logInfo(format("websocket尝试连接{0}次, 等待时间{1}秒", attempt, timeOut));
    co_await realSeconds(timeOut);
  }
  if (connected_) co_return;
  logInfo("连接超时");
  SendNotify(WEBSOCKET_ONCONNECTTIMEOUT);
  hangUp();
}

void WebsocketManager::open(const std::string& address, int heartbeatFrequency) {
  hangUp();
  pingEvery_ = heartbeatFrequency > 100 ? heartbeatFrequency / 1000.0 : 0;
  socket_ = connect(address);
  socket_->opened.add({this, &WebsocketManager::onOpen});
  socket_->text.add({this, [this](const std::string& message) { received_.push_back(message); }});
  socket_->pong.add({this, [this] { --unanswered_; }});
  socket_->closed.add(
      {this, [this] {
         hangUp();
         logInfo("服务器关闭连接");
         SendNotify(WEBSOCKET_ONCLOSE);
       }});
  socket_->failed.add({this, &WebsocketManager::onFailed});
}

void WebsocketManager::onOpen() {
  connected_ = true;
  unanswered_ = 0;
  pingedAt_ = steadyNow();
  logInfo("连接成功");
  SendNotify(WEBSOCKET_ONCONNECTSUCCESS);
}

/// An upgrade that failed is no error yet: the next attempt follows.
void WebsocketManager::onFailed(const std::string& error, int upgradeStatus) {
  if (upgradeStatus == 101) {
    logError(format("服务器异常, Status Code from Server: {0} and Message: {1}", upgradeStatus, error));
    SendNotify(WEBSOCKET_ONERROR);
  }
  Stop();
}

void WebsocketManager::Stop() {
  logInfo("客户端关闭连接");
  SendNotify(WEBSOCKET_ONCLOSE);
  hangUp();
}

void WebsocketManager::hangUp() {
  if (socket_) socket_->close();
  socket_ = nullptr;
  connected_ = false;
  unanswered_ = 0;
}

void WebsocketManager::EndMatch() {
  connecting_.stop();
  Stop();
  received_.clear();
  outgoing_.clear();
}

void WebsocketManager::Request(std::string message) {
  if (isOpen()) outgoing_.push_back(std::move(message));
}

void WebsocketManager::onFrame() {
  if (isOpen() && !received_.empty()) {
    std::string message = std::move(received_.front());
    received_.pop_front();
    if (GameSettingInstance::PrintNetworkLog())
      logInfo(format("websocket服务器推送,长度:{0},内容->{1}", message.size(), message));
    SendNotify(WEBSOCKET_ONPUSH, make<NotifyArg>(Value(std::move(message))));
  }
  if (isOpen() && !outgoing_.empty()) {
    socket_->sendText(std::move(outgoing_.front()));
    outgoing_.pop_front();
  }
  if (isOpen() && pingEvery_ > 0 && steadyNow() - pingedAt_ >= pingEvery_) beat();
}

void WebsocketManager::beat() {
  pingedAt_ = steadyNow();
  socket_->ping();
  if (++unanswered_ <= WebsocketConfig::WEBSOCKET_HEARTBEAT_LIMIT) return;
  logInfo("心跳异常");
  SendNotify(WEBSOCKET_ONHEARTBEATERROR);
  Stop();
}

}  // namespace Kiv::Networking
