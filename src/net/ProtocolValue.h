#pragma once
#include "engine/data.h"
#include "framework/Prelude.h"
#include "net/ChunkTypes.h"

namespace Kiv::Model::Domain {

/// One change of the server's records. The model that accepts the type reads the data.
struct ChunkNode {
  ChunkType chunk{};
  ChunkOp op{};
  JsonValue data;
};

}  // namespace Kiv::Model::Domain

namespace Kiv::Networking::Impl {

/// A reply of the game server.
struct ProtocolValue : Object {
  int code = 0;  ///< 0 is success
  std::string serial;
  JsonValue data;
  List<ChunkNode> extend;

  /// Throws without a code or data. A change that cannot be read is left out.
  static Ref<ProtocolValue> Read(JsonValue json);
};

}  // namespace Kiv::Networking::Impl

namespace Kiv::Models {

/// A model that keeps server records, and takes the changes that come with any reply.
class ISyncModel {
 public:
  virtual ~ISyncModel() = default;
  virtual bool Syncable(ChunkType type) = 0;
  virtual void Sync(const ChunkNode& chunk) = 0;
  /// The change came so late that the model has a newer record. It may not be the newest: where a request
  /// brings that, the model asks.
  virtual void Renew(const ChunkNode& outdated) {}
};

}  // namespace Kiv::Models
