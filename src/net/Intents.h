#pragma once
#include "net/NetworkModel.h"

namespace Kiv::Models {

/// A field of a request that a message asks for.
struct IntentField {
  const char* name;
  bool whole = false;  ///< takes whole numbers only

  IntentField(const char* name, bool whole = false) : name(name), whole(whole) {}
};
inline IntentField whole(const char* name) { return {name, true}; }

/// Sends a request whenever a message asks for it. The message's parameters become the fields, in their
/// order:
///
///   SendOn(*this, GameNotifyIds::C2S_BUY_ITEM, ProtocolIds::SHOP_BUY_ITEM, {"id", whole("count")});
///
/// Without `onData` the reply goes to whoever posted the message. A message that does not fit fails, and
/// nothing is sent.
void SendOn(NetworkModel& model, NotifyId wish, int protocol, std::vector<IntentField> fields,
            Action<const JsonValue&> onData = {});
/// The same for answers that others listen to, too: `done` is posted, then whoever asked gets the reply.
void SendOn(NetworkModel& model, NotifyId wish, int protocol, std::vector<IntentField> fields, NotifyId done);

}  // namespace Kiv::Models
