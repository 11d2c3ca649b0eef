#include "net/ProtocolValue.h"

#include <boost/json.hpp>

namespace Kiv::Networking::Impl {

Ref<ProtocolValue> ProtocolValue::Read(JsonValue json) {
  auto reply = make<ProtocolValue>();
  reply->code = read<int>(member(json, "code"));
  if (auto serial = find(json, "serial")) reply->serial = textOf(*serial);
  member(json, "data");
  auto& members = json.as_object();
  reply->data = std::move(members["data"]);
  auto extend = members.find("extend");
  if (extend == members.end() || extend->value().is_null()) return reply;
  for (JsonValue& chunk : extend->value().as_array()) {
    reply->extend.add(
        {ChunkType(read<int>(member(chunk, "chunk"))), ChunkOp(read<int>(member(chunk, "op"))), {}});
    reply->extend.last().data = std::move(chunk.as_object()["data"]);
  }
  return reply;
}

}  // namespace Kiv::Networking::Impl
