/*
 * Ties messages to requests: each SendOn registers a handler on the model's notifier, which builds
 * a form from the message and posts it through that model.
 */
#include "net/Intents.h"

namespace Kiv::Models {
namespace {

KivForm formOf(const NotifyArg& wish, const std::vector<IntentField>& fields) {
  KivForm form;
  for (size_t i = 0; i < fields.size(); ++i) {
    // A lone field takes the parameters as they are; with several, field i takes parameter i.
    Value value = fields.size() == 1 ? wish.Params : wish.As<Value>(i);
    // The result is dropped: the conversion is there to fail on an unfit value before anything is
    // posted.
    if (fields[i].whole) value.as<int>();
    form.AddField(fields[i].name, value);
  }
  return form;
}

}  // namespace

void SendOn(NetworkModel& model, NotifyId wish, int protocol, std::vector<IntentField> fields,
            Action<const JsonValue&> onData) {
  NetworkModel* sender = &model;
  model.notifier->AddNotify(
      wish, {sender, [=](NotifyArg& arg) {
               sender->Post(protocol, formOf(arg, fields), onData ? onData : arg.Callback);
             }});
}

void SendOn(NetworkModel& model, NotifyId wish, int protocol, std::vector<IntentField> fields,
            NotifyId done) {
  NetworkModel* sender = &model;
  model.notifier->AddNotify(
      wish, {sender, [=](NotifyArg& arg) {
               // The callback is copied into the reply handler, since the message is only a
               // reference and may be gone when the reply comes.
               sender->Post(
                   protocol, formOf(arg, fields),
                   {sender, [=, callback = arg.Callback](const JsonValue& reply) {
                      sender->notifier->SendNotify(done);
                      callback(reply);
                    }});
             }});
}

}  // namespace Kiv::Models
