#pragma once
#include "net/HttpMessages.h"

namespace Kiv::Networking::Impl {

/// Writes the bodies of requests and reads those of replies. Both throw when they cannot.
class KivRequestObjectSerialization : public Object {
 public:
  std::string Serialize(int protocol, const HttpRequest& request) const;
  /// The text of the reply has been parsed already, away from the main thread.
  Ref<ProtocolValue> Deserialize(int protocol, JsonValue reply) const;
};

}  // namespace Kiv::Networking::Impl
