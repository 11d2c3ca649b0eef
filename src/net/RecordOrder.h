#pragma once
#include "net/ProtocolValue.h"

namespace Kiv::Networking::Impl {

/// Some answers come late: others have passed them, or they repeat what nobody heard the first time. What
/// came with the answer to a later request is newer than their records.
class RecordOrder {
 public:
  using Changes = List<Model::Domain::ChunkNode>;

  /// Takes the outdated ones out of the changes, and answers them.
  Changes TakeOutdated(Changes& changes, int64_t turn);

 private:
  Map<std::string, int64_t> turns_;  // of the request that brought it last, by record
};

}  // namespace Kiv::Networking::Impl
