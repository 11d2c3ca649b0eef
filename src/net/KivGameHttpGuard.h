#pragma once
#include "net/GameHttpBase.h"
#include "net/RecordOrder.h"

namespace Kiv::Networking::Impl {

using ProtocolHandler = Action<ProtocolValue&>;

/// Locks the screen while a request is out, hands its changes to the models and sends each outcome its way.
class KivGameHttpGuard : public Object, public INetGuard {
 public:
  void RegisterErrorHandler(int protocol, ProtocolHandler handler) {
    put(logicErrorHandlers_, protocol, handler);
  }
  void RemoveErrorHandler(int protocol, const ProtocolHandler& handler) {
    drop(logicErrorHandlers_, protocol, handler);
  }
  void RegisterSuccessHandler(int protocol, ProtocolHandler handler) {
    put(logicSuccessHandlers_, protocol, handler);
  }
  void RemoveSuccessHandler(int protocol, const ProtocolHandler& handler) {
    drop(logicSuccessHandlers_, protocol, handler);
  }

  void OnSend(HttpRequest& request) override;
  void OnFinish(HttpRequest& request) override;
  void OnError(HttpResponse& response) override;
  void OnReceive(HttpResponse& response) override;

  /// While the player is asked, no request closes the screen above the question.
  void AskPlayer(bool isAsked);

 private:
  using Handlers = Map<int, ProtocolHandler>;
  void put(Handlers& handlers, int protocol, const ProtocolHandler& handler);
  void drop(Handlers& handlers, int protocol, const ProtocolHandler& handler);

  void sync(HttpResponse& response);
  void OnLogicSuccess(HttpResponse& response);
  void OnLogicError(HttpResponse& response);

  Handlers logicErrorHandlers_, logicSuccessHandlers_;
  RecordOrder records_;
  List<Ref<HttpRequest>> awaited_;  // those that are out
  bool isPlayerAsked_ = false;
};

}  // namespace Kiv::Networking::Impl
