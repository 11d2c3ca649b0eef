/*
 * Keeps one websocket at a time. A coroutine makes the attempts, the socket's events set the state
 * and fill the incoming queue, and Update moves at most one message each way per frame. Each
 * ending goes through OnStop, which drops the socket and the heartbeat but leaves both queues as
 * they are.
 */
#include "net/WebsocketManager.h"

#include "net/NetworkLog.h"
#include "net/WebsocketResponse.h"

namespace Kiv::Networking {

namespace {

constexpr int upgraded = 101;
// Either limit is enough to end the connection: more than 1000 frames, or more than 4 << 20 =
// 4194304 bytes of data.
constexpr size_t mostWaiting = 1000, mostWaitingBytes = 4 << 20;

size_t bytesIn(const std::deque<WebsocketFrame>& queue) {
  size_t sum = 0;
  for (const WebsocketFrame& frame : queue) sum += frame.data.size();
  return sum;
}

WebsocketFrame takeOldest(std::deque<WebsocketFrame>& queue) {
  WebsocketFrame oldest = std::move(queue.front());
  queue.pop_front();
  return oldest;
}

}  // namespace

WebsocketManager::WebsocketManager() { stage(Stage::Frame).add({this, &WebsocketManager::Update}); }

// Connecting

void WebsocketManager::Connect(const std::string& address, int heartbeatFrequency, int timeOut, int times) {
  logNetwork("开启协程，尝试连接！");
  // Two running coroutines would keep closing each other's socket, so the older one ends first.
  connecting_.stop();
  connecting_ = start(ConnectTimer(address, heartbeatFrequency, timeOut, times), EndWith{this});
}

Task<> WebsocketManager::ConnectTimer(std::string address, int heartbeatFrequency, int timeOut, int times) {
  OnStop();
  co_await realSeconds(0.1);
  // Each wait runs in full, even when the attempt fails or succeeds early. With 3 tries of 5
  // seconds the timeout is told after about 15.1 seconds. A line that opens and drops within its
  // wait gets another attempt too.
  for (int attempt = 1; attempt <= times && !connected_; ++attempt) {
    OnConnect(address, heartbeatFrequency);
    logNetwork(format("websocket尝试连接{0}次, 等待时间{1}秒", attempt, timeOut));
    co_await realSeconds(timeOut);
  }
  if (connected_) co_return;
  WebsocketResponse::OnConnectTimeOut();
  OnStop();
}

void WebsocketManager::OnConnect(const std::string& address, int heartbeatFrequency) {
  OnStop();
  heartbeatFrequency_ = heartbeatFrequency;
  socket_ = connect(address);
  socket_->opened.add({this, &WebsocketManager::OnOpen});
  socket_->text.add({this, &WebsocketManager::OnMessage});
  socket_->binary.add({this, &WebsocketManager::OnBinary});
  socket_->pong.add({this, &WebsocketManager::OnPong});
  socket_->closed.add({this, &WebsocketManager::OnClosed});
  socket_->failed.add({this, &WebsocketManager::OnError});
}

void WebsocketManager::OnOpen() {
  // Set before the message goes out, so that ServerConnect() already answers true to whoever hears
  // of the success.
  connected_ = true;
  WebsocketResponse::OnConnectSuccess();
  // A frequency of 100 or less, such as the 0 for no pings, leaves Heartbeat null, so Register has
  // no cause to throw here.
  if (heartbeatFrequency_ <= WebsocketHeartBeat::LeastFrequency) return;
  Heartbeat = make<WebsocketHeartBeat>();
  Heartbeat->Register(heartbeatFrequency_);
}

// Talking

void WebsocketManager::OnMessage(const std::string& text) { receive({WebsocketFrame::Text, text}); }
void WebsocketManager::OnBinary(const std::string& bytes) { receive({WebsocketFrame::Bytes, bytes}); }

void WebsocketManager::receive(WebsocketFrame frame) {
  serverMsgQueue_.push_back(std::move(frame));
  if (serverMsgQueue_.size() <= mostWaiting && bytesIn(serverMsgQueue_) <= mostWaitingBytes) return;
  serverMsgQueue_.clear();
  // Passing 101 makes OnError report this; any other status would end the connection without an
  // error message.
  OnError("more messages than the game can take", upgraded);
}

void WebsocketManager::OnPong() {
  if (Heartbeat) Heartbeat->ReceivePong();
}

void WebsocketManager::Request(WebsocketFrame frame) {
  if (!isOpen()) return;
  if (frame.kind == WebsocketFrame::Ping) return socket_->ping();
  clientMsgQueue_.push_back(std::move(frame));
}

void WebsocketManager::Update() {
  if (isOpen() && !serverMsgQueue_.empty()) {
    // Taken off the queue before delivery, so a listener that ends the match can clear the queue
    // without touching this text.
    WebsocketFrame received = takeOldest(serverMsgQueue_);
    if (received.kind == WebsocketFrame::Text)
      WebsocketResponse::OnPush(received.data);  // nobody reads bytes
  }
  // Asked anew, in case a listener ended the connection while the push was delivered.
  if (isOpen() && !clientMsgQueue_.empty()) send(takeOldest(clientMsgQueue_));
}

void WebsocketManager::send(WebsocketFrame frame) {
  if (frame.kind == WebsocketFrame::Text)
    socket_->sendText(std::move(frame.data));
  else
    socket_->sendBytes(std::move(frame.data));
}

// Ending

void WebsocketManager::OnClosed(int, const std::string&) {
  OnStop();
  WebsocketResponse::OnServerClose();
}

/// An upgrade that failed is no error yet: the next attempt follows.
void WebsocketManager::OnError(const std::string& error, int upgradeStatus) {
  if (upgradeStatus == upgraded)
    WebsocketResponse::OnError(
        format("服务器异常, Status Code from Server: {0} and Message: {1}", upgradeStatus, error), error);
  Stop();
}

void WebsocketManager::Stop() {
  WebsocketResponse::OnClientClose();
  OnStop();
}

void WebsocketManager::EndMatch() {
  // Stop alone leaves the coroutine running, and its next attempt would open a new connection.
  connecting_.stop();
  Stop();
  serverMsgQueue_.clear();
  clientMsgQueue_.clear();
}

void WebsocketManager::Dispose() {
  connecting_.stop();
  OnStop();
}

void WebsocketManager::OnStop() {
  if (socket_) socket_->close();
  socket_ = nullptr;
  connected_ = false;
  // Heartbeat is null before the timer stops, so a second call finds nothing left to end.
  if (auto ended = std::exchange(Heartbeat, nullptr)) ended->UnRegister();
}

}  // namespace Kiv::Networking
