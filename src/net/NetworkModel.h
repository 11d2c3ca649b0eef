#pragma once
#include "framework/mvc/MVCComponents.h"
#include "net/KivGameHttp.h"

namespace Kiv::Models {

using Networking::HttpResponse;
using Networking::RequestEnd;
using Networking::Impl::KivGameHttp;
using Networking::Impl::ProtocolHandler;
using Networking::Impl::ProtocolValue;

/// A field of a request that a message asks for.
struct IntentField {
  const char* name;
  bool whole = false;  ///< takes whole numbers only

  IntentField(const char* name, bool whole = false) : name(name), whole(whole) {}
};
inline IntentField whole(const char* name) { return {name, true}; }

/// A model that asks the game server.
class NetworkModel : public MVCModel {
 public:
  /// `onData` gets the data of a successful reply, after all models took its changes. `onFinish` is told of
  /// every end, so busy marks are cleared there.
  void Post(int protocol, KivForm form = {}, Action<const JsonValue&> onData = {},
            Action<RequestEnd> onFinish = {});
  /// The same for several takers, each of whom gets the data whatever the others throw.
  void Post(int protocol, KivForm form, List<Action<const JsonValue&>> callbacks);
  /// `onReply` gets every reply that could be read, whatever its code.
  void Post(int protocol, Action<HttpResponse&> onReply, std::string contentType, KivForm form,
            Action<RequestEnd> onFinish = {});

  // As scripts may write them. Every request has the token, and its protocol decides whether the screen is
  // locked.
  void Post(int protocol, KivForm form, Action<const JsonValue&> callback, bool token, bool lockscreen,
            std::string contentType = {});
  void Post(int protocol, KivForm form, bool token, bool lockscreen,
            List<Action<const JsonValue&>> callbacks);

 protected:
  /// Sends the request that a message asks for, so that its handler is one line. The message's parameters
  /// become the fields, in their order:
  ///
  ///   void ShopModel::RequestBuy(NotifyArg& arg) { Relay(arg, ProtocolIds::BUY, {"id", whole("count")}); }
  ///
  /// Without `onData` the reply goes to whoever posted the message. A message that does not fit fails, and
  /// nothing is sent.
  void Relay(const NotifyArg& wish, int protocol, const std::vector<IntentField>& fields,
             Action<const JsonValue&> onData = {});
  /// The same for answers that others listen to, too: `done` is posted, then whoever asked gets the reply.
  void Relay(const NotifyArg& wish, int protocol, const std::vector<IntentField>& fields, NotifyId done);

  /// Tells the server how something stands that only this client counts. Nobody waits for the answer; while
  /// none comes, the server is told again, as things stand by then.
  void Report(int protocol, int id, std::function<KivForm()> state);
  /// A count out of a record that the server has sent: it is out of date while a report of this id is not
  /// answered.
  int CountOf(int id, int own, int sent) const;

  /// For `onFinish`: nobody tells a player what others, or time, have changed. A refusal is the first sign of
  /// it, so the model asks again how things stand.
  Action<RequestEnd> IfRefused(Action<> askAgain);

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

 private:
  void request(int protocol, const KivForm& form, const List<Action<const JsonValue&>>& takers,
               Action<RequestEnd> onFinish = {}, std::string contentType = {});
  void handOver(HttpResponse& response, const List<Action<const JsonValue&>>& takers);

  List<int> unanswered_;  // ids that were reported
  List<int> untold_;      // reports that wait for another try
};

}  // namespace Kiv::Models
