/*
 * Gives models their ways to send requests, all of which end in Http()->Send. Posts that take data
 * callbacks pass through request and handOver, which shows the takers successful replies only.
 * Relay fills a form from a notification, and Report sends a state again while no answer comes.
 * Report and CountOf share unanswered_, which holds the ids whose last word from the server is
 * still due.
 */
#include "net/NetworkModel.h"
#include "framework/Languages.h"
#include "framework/messages/GameNotifyIds.h"

namespace Kiv::Models {

namespace {

constexpr int unusable = -1;     // a success that its taker cannot use ends as a refusal
constexpr float tellAgain = 30;  // seconds

}  // namespace

void NetworkModel::Post(
    int protocol, KivForm form, Action<const JsonValue&> onData, Action<RequestEnd> onFinish) {
  request(protocol, form, {onData}, std::move(onFinish));
}

void NetworkModel::Post(int protocol, KivForm form, List<Action<const JsonValue&>> callbacks) {
  request(protocol, form, callbacks);
}

void NetworkModel::Post(
    int protocol, Action<HttpResponse&> onReply, std::string contentType, KivForm form,
    Action<RequestEnd> onFinish) {
  Http()->Send(protocol, form, std::move(onReply), std::move(contentType), std::move(onFinish));
}

void NetworkModel::Post(
    int protocol, KivForm form, Action<const JsonValue&> callback, bool, bool, std::string contentType) {
  request(protocol, form, {callback}, {}, std::move(contentType));
}

void NetworkModel::Post(int protocol, KivForm form, bool, bool, List<Action<const JsonValue&>> callbacks) {
  request(protocol, form, callbacks);
}

void NetworkModel::request(
    int protocol, const KivForm& form, const List<Action<const JsonValue&>>& takers,
    Action<RequestEnd> onFinish, std::string contentType) {
  // The takers are captured by value, since the reply comes after this call has returned.
  Action<HttpResponse&> callback{
      this, [this, takers](HttpResponse& response) { handOver(response, takers); }};
  Http()->Send(protocol, form, std::move(callback), std::move(contentType), std::move(onFinish));
}

void NetworkModel::handOver(HttpResponse& response, const List<Action<const JsonValue&>>& takers) {
  if (response.End() != RequestEnd::Success) return;
  std::string label = ProtocolText(response.Protocol) + "回调函数错误执行";
  bool isUsed = true;
  // The &= does not stop at a failure, so the remaining takers still get the data.
  for (const Action<const JsonValue&>& taker : takers)
    isUsed &= guard(this, label, [&] { taker(response.Body->data); });
  if (isUsed) return;
  response.Body->code = unusable;
  notifier->SendNotify(GameNotifyIds::SHOW_POPUP_MSG, ToLang("net_error_200"));
}

void NetworkModel::Relay(
    const NotifyArg& wish, int protocol, const std::vector<IntentField>& fields,
    Action<const JsonValue&> onData) {
  KivForm form;
  for (size_t i = 0; i < fields.size(); ++i) {
    // A single field takes the whole of Params; several take theirs by position, so [7, 3] for
    // "id" and "count" gives id=7 and count=3.
    Value value = fields.size() == 1 ? wish.Params : wish.As<Value>(i);
    if (fields[i].whole) value.as<int>();
    form.AddField(fields[i].name, value);
  }
  Post(protocol, std::move(form), onData ? onData : wish.Callback);
}

void NetworkModel::Relay(
    const NotifyArg& wish, int protocol, const std::vector<IntentField>& fields, NotifyId done) {
  auto tell = [this, done, callback = wish.Callback](const JsonValue& reply) {
    // Listeners hear of the success before the wish's own callback runs.
    notifier->SendNotify(done);
    callback(reply);
  };
  Relay(wish, protocol, fields, {this, tell});
}

void NetworkModel::Report(int protocol, int id, std::function<KivForm()> state) {
  auto again = [this, protocol, id, state] {
    // Must go before the new attempt, or its failure would find the id still here and plan no
    // further one.
    untold_.remove(id);
    Report(protocol, id, state);
  };
  auto ended = [this, id, again](RequestEnd end) {
    // Any answer settles the id, a refusal too.
    if (end != RequestEnd::NoAnswer) unanswered_.remove(id);
    // One retry at a time for an id: if two reports of 7 stay unanswered, only the first plans
    // one.
    if (end != RequestEnd::NoAnswer || untold_.contains(id)) return;
    untold_.add(id);
    mvc->runner->Delay({this, again}, tellAgain);
  };
  if (!unanswered_.contains(id)) unanswered_.add(id);
  // Calling state() on each attempt sends the state of that moment, not that of the first try.
  Post(protocol, state(), {}, {this, ended});
}

int NetworkModel::CountOf(int id, int own, int sent) const {
  // With own 5 and sent 3 the count is 5 while a report is unanswered, and 3 otherwise.
  return unanswered_.contains(id) ? std::max(own, sent) : sent;
}

Action<RequestEnd> NetworkModel::IfRefused(Action<> askAgain) {
  return {this, [askAgain](RequestEnd end) {
            // Success and silence do not ask again.
            if (end == RequestEnd::Refused) askAgain();
          }};
}

}  // namespace Kiv::Models
