#include "net/NetworkModel.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Models {

namespace {

constexpr int unusable = -1;  // a success that its taker cannot use ends as a refusal

std::string failedCallback(int protocol) { return ProtocolText(protocol) + "回调函数错误执行"; }

}  // namespace

void NetworkModel::Post(
    int protocol, KivForm form, Action<const JsonValue&> onData, Action<RequestEnd> onFinish,
    std::string contentType) {
  Action<HttpResponse&> callback{
      this, [this, onData](HttpResponse& response) { handOver(response, onData); }};
  Http()->Send(protocol, form, std::move(callback), std::move(contentType), std::move(onFinish));
}

void NetworkModel::Post(int protocol, KivForm form, List<Action<const JsonValue&>> callbacks) {
  auto tellAll = [this, protocol, callbacks](const JsonValue& data) {
    for (const auto& callback : callbacks) guard(this, failedCallback(protocol), [&] { callback(data); });
  };
  Post(protocol, std::move(form), {this, tellAll});
}

void NetworkModel::handOver(HttpResponse& response, const Action<const JsonValue&>& onData) {
  if (response.End() != RequestEnd::Success) return;
  if (guard(this, failedCallback(response.Protocol), [&] { onData(response.Body->data); })) return;
  response.Body->code = unusable;
  notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, ToLang("net_error_200"));
}

void NetworkModel::PostRaw(
    int protocol, KivForm form, Action<HttpResponse&> onReply, Action<RequestEnd> onFinish) {
  Http()->Send(protocol, form, std::move(onReply), {}, std::move(onFinish));
}

void NetworkModel::Relay(
    const NotifyArg& wish, int protocol, const std::vector<IntentField>& fields,
    Action<const JsonValue&> onData) {
  KivForm form;
  for (size_t i = 0; i < fields.size(); ++i) {
    Value value = fields.size() == 1 ? wish.Params : wish.As<Value>(i);
    if (fields[i].whole) value.as<int>();
    form.AddField(fields[i].name, value);
  }
  Post(protocol, std::move(form), onData ? onData : wish.Callback);
}

void NetworkModel::Relay(
    const NotifyArg& wish, int protocol, const std::vector<IntentField>& fields, NotifyId done) {
  auto tell = [this, done, callback = wish.Callback](const JsonValue& reply) {
    notifier->SendNotify(done);
    callback(reply);
  };
  Relay(wish, protocol, fields, {this, tell});
}

}  // namespace Kiv::Models
