/*
 * Tries out network services by hand, with buttons that are made when each component starts.
 * WebSocketSample opens a socket, sends numbered messages and writes each event into Text, whose
 * end is shown every frame; each way of closing leads through forget(). The other components start
 * an attribution library and send it a purchase, or connect to a battle room with or without a
 * heartbeat.
 */
#include "devtools/probes/NetworkProbes.h"

#include "core/AppConfig.h"
#include "engine/app/device.h"
#include "features/services/shared/AppsFlyerSDK.h"
#include "net/WebsocketRequest.h"

ENGINE_CLASS(MyYield, (), ())
ENGINE_CLASS(WebSocketSample, (engine::Component), (address, msgToSend, Text))
ENGINE_CLASS(AppsFlyerTest, (engine::Component), ())
ENGINE_CLASS(a::WebsocketTest, (engine::Component), (host))

using namespace Kiv;

// The request is kept in `www` as well as returned, so it can still be reached through the object.
MyYield::Request MyYield::Begin(const std::string& address) { return www = send({.url = address}); }

// The echo

void WebSocketSample::onStart() {
  address_ = addWidget<InputField>("Address");
  address_->setText(address);
  open_ = addButton("Open Web Socket", {this, &WebSocketSample::Open});
  send_ = addButton("Send", {this, &WebSocketSample::StartSending});
  close_ = addButton("Close", {this, &WebSocketSample::Close});
  log_ = &addText(*addPlace("Log", {900, 440}), "");
  log_->setAlign(Align::UpperLeft);
  log_->setPlain(true);
}

void WebSocketSample::onFrame() {
  constexpr size_t shownBytes = 500;
  bool isOpen = webSocket && webSocket->isOpen();
  // While a socket is still connecting it exists but is not open, so none of the three buttons
  // shows and no second one can be opened.
  open_->node().setActive(!webSocket);
  send_->node().setActive(isOpen);
  close_->node().setActive(isOpen);
  // Shows about the last 500 bytes, from the start of a line. With 800 bytes the search begins at
  // 300 and the text after the next line break is shown. If there is none, npos + 1 wraps to 0 and
  // the whole text appears.
  log_->setText(
      Text.size() <= shownBytes ? Text : Text.substr(Text.find('\n', Text.size() - shownBytes) + 1));
}

void WebSocketSample::Open() {
  address = address_->text();
  webSocket = connect(address);
  webSocket->opened.add({this, [this] { Text += "-WebSocket Open!\n"; }});
  webSocket->text.add({this, &WebSocketSample::OnMessageReceived});
  webSocket->closed.add({this, &WebSocketSample::OnClosed});
  webSocket->failed.add({this, &WebSocketSample::OnError});
  Text += "Opening Web Socket...\n";
}

void WebSocketSample::StartSending() {
  // A second tap restarts the loop instead of adding another, which would double the rate.
  sending_.stop();
  sending_ = start(keepSending(), EndWith{this});
}

Task<> WebSocketSample::keepSending() {
  // One second of quiet, then ten messages a second until the task is stopped.
  for (co_await seconds(1);; co_await seconds(0.1f)) AutoSend();
}

void WebSocketSample::AutoSend() {
  // The number is raised before use, and the message below carries the same one, so log and echo
  // can be matched.
  Text += format("Sending message...{0}\n", ++id);
  webSocket->sendText(msgToSend + std::string(10, ' ') + std::to_string(id));
}

// Does not wait for the server: it reports the closing itself, with 1000, the code for a normal
// closure.
void WebSocketSample::Close() { OnClosed(1000, "Bye!"); }

void WebSocketSample::OnMessageReceived(const std::string& message) {
  constexpr size_t leastLength = 9000, shownFrom = 9580;
  if (message.size() < leastLength) logError(format("包长度不足{0}", message.size()));
  // Only the tail is logged: a message of 9600 bytes adds its last 20, and one of 9200 adds
  // nothing.
  if (message.size() >= shownFrom) Text += format("-Message received: {0}\n", message.substr(shownFrom));
}

void WebSocketSample::OnClosed(int code, const std::string& reason) {
  Text += format("-WebSocket closed! Code: {0} Message: {1}\n", code, reason);
  forget();
}

void WebSocketSample::OnError(const std::string& error, int status) {
  constexpr int upgraded = 101;
  // 101 is the answer that accepts the upgrade to a web socket. Another positive status, such as
  // 403, is a refusal by the server and is named in the text; otherwise the error stands alone.
  bool isRefused = status > 0 && status != upgraded;
  Text += format(
      "-An error occured: {0}\n",
      isRefused ? format("Unknown Error Status Code from Server: {0} and Message: {1}", status, error)
                : error);
  forget();
}

void WebSocketSample::forget() {
  sending_.stop();
  // webSocket is emptied before close() is called. If closing leads back to OnClosed, the second
  // forget() finds no socket and stops there.
  if (auto socket = std::exchange(webSocket, {})) socket->close();
}

// Attribution

void AppsFlyerTest::onStart() {
  addButton("发送数据", {this, &AppsFlyerTest::SendPurchase});
  auto config = AppConfig::Instance();
  // Without a key the button stays, but the library is not started.
  if (!config || config->attributionKey.empty()) return;
  auto& library = *NSThirdSDK::Libraries::Current().attribution;
  library.SetKey(config->attributionKey);
  library.SetAppId(device().packageId());
  library.Start(config->attributionKey, NSThirdSDK::AppsFlyerSDK::CallbackReceiver);
}

void AppsFlyerTest::SendPurchase() {
  logInfo("send success!");
  NSThirdSDK::Libraries::Current().attribution->trackRichEvent(
      "af_purchase", {{"af_currency", "USD"}, {"af_revenue", "0.99"}, {"af_quantity", "1"}});
}

// The battle room

void a::WebsocketTest::onStart() {
  addButton("测试连接 + 心跳", {this, [this] { Connect(true); }});
  addButton("测试连接", {this, [this] { Connect(false); }});
  addButton("发送测试数据", [] { WebsocketRequest::Request(1, JsonValue("232323123")); });
  addButton("主动关闭连接", [] { WebsocketRequest::Stop(); });
}

void a::WebsocketTest::Connect(bool heartbeat) {
  // An empty host makes the tap do nothing. Otherwise only the host varies, as the scheme and port
  // are fixed.
  if (!host.empty()) WebsocketRequest::Connect(format("ws://{0}:30080", host), heartbeat);
}
