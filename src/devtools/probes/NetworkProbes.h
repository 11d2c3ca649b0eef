// Probes of the network and of outside services. Their addresses have no default: a scene file gives them.
#pragma once
#include "devtools/probes/Probe.h"
#include "engine/net.h"

/// A request for a page, for a task to wait for: `co_await request->Begin(address)`.
class MyYield : public engine::Object {
 public:
  using Request = engine::Operation<engine::Ref<engine::WebResponse>>;
  Request www = Request::failed("not begun");

  Request Begin(const std::string& address);
};

/// Sends a long message to an echo service again and again, and shows the end of what comes back.
class WebSocketSample : public ProbeWithWidgets {
 public:
  std::string address;
  std::string msgToSend = std::string(9590, 'x');
  std::string Text;  ///< all that has happened

  void AutoSend();

 protected:
  void onStart() override;
  void onFrame() override;
  void onDestroy() override { forget(); }

 private:
  void Open();
  void StartSending();
  void Close();
  void OnMessageReceived(const std::string& message);
  void OnClosed(int code, const std::string& reason);
  void OnError(const std::string& error, int status);
  engine::Task<> keepSending();
  void forget();

  engine::Ref<engine::WebSocket> webSocket;
  int id = 0;
  engine::TaskHandle sending_;
  engine::Ref<engine::InputField> address_;
  engine::Ref<engine::Button> open_, send_, close_;
  engine::Ref<engine::Text> log_;
};

/// Reports a made-up purchase to the attribution service.
class AppsFlyerTest : public ProbeWithWidgets {
 protected:
  void onStart() override;

 private:
  void SendPurchase();
};

namespace a {

/// Talks to a battle room by hand.
class WebsocketTest : public ProbeWithWidgets {
 public:
  std::string host;  ///< of a developer's server

 protected:
  void onStart() override;

 private:
  void Connect(bool heartbeat);
};

}  // namespace a
