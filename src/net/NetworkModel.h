#pragma once
#include "framework/mvc/MVCComponents.h"
#include "net/KivGameHttp.h"

namespace Kiv::Models {

using Networking::HttpResponse;
using Networking::RequestEnd;
using Networking::Impl::KivGameHttp;
using Networking::Impl::ProtocolHandler;
using Networking::Impl::ProtocolValue;

/// A model that asks the game server.
class NetworkModel : public MVCModel {
 public:
  /// `onData` gets the data of a successful reply, after all models took its changes. `onFinish` is told of
  /// every end, so busy marks are cleared there.
  void Post(int protocol, KivForm form = {}, Action<const JsonValue&> onData = {},
            Action<RequestEnd> onFinish = {}, std::string contentType = {});
  /// `onReply` gets every reply that could be read, whatever its code.
  void PostRaw(int protocol, KivForm form, Action<HttpResponse&> onReply, Action<RequestEnd> onFinish = {});

 protected:
  Ref<KivGameHttp> Http() const { return KivGameHttp::Instance(); }

  /// Register in `OnRegistered`, remove in `OnRemoved`. A protocol has one handler of each kind.
  void RegisterErrorHandler(int protocol, ProtocolHandler handler) {
    Http()->RegisterErrorHandler(protocol, handler);
  }
  void RemoveErrorHandler(int protocol, ProtocolHandler handler) {
    Http()->RemoveErrorHandler(protocol, handler);
  }
  void RegisterSuccessHandler(int protocol, ProtocolHandler handler) {
    Http()->RegisterSuccessHandler(protocol, handler);
  }
  void RemoveSuccessHandler(int protocol, ProtocolHandler handler) {
    Http()->RemoveSuccessHandler(protocol, handler);
  }
};

}  // namespace Kiv::Models
