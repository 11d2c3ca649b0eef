/*
 * Turns the JSON of a reply into a ProtocolValue, moving the data and each change out of it.
 */
#include "net/ProtocolValue.h"

#include <boost/json.hpp>

namespace Kiv::Networking::Impl {

namespace {

ChunkNode readChunk(JsonValue& json) {
  ChunkNode chunk{ChunkType(read<int>(member(json, "chunk"))), ChunkOp(read<int>(member(json, "op"))), {}};
  chunk.data = std::move(json.as_object()["data"]);
  return chunk;
}

}  // namespace

Ref<ProtocolValue> ProtocolValue::Read(JsonValue json) {
  auto reply = make<ProtocolValue>();
  reply->code = read<int>(member(json, "code"));
  if (auto serial = find(json, "serial")) reply->serial = textOf(*serial);
  // Fails here when the data is missing; the indexing below would quietly insert a null instead.
  member(json, "data");
  auto& members = json.as_object();
  reply->data = std::move(members["data"]);
  auto& extend = members["extend"];
  if (!extend.is_array() && !holdsNothing(extend)) logWarning("the changes in a reply are no list");
  if (!extend.is_array()) return reply;
  // Each change is guarded by itself, so a bad one does not cost the reply its others.
  for (JsonValue& chunk : extend.as_array())
    guard("ProtocolValue", "a change in a reply", [&] { reply->extend.add(readChunk(chunk)); });
  return reply;
}

}  // namespace Kiv::Networking::Impl
