#pragma once
#include "net/ProtocolValue.h"

namespace Kiv::Networking::Impl {

/// Some answers come late: others have passed them, or they repeat what nobody heard the first time. What has
/// come since they were first asked for is newer than their records.
class RecordOrder {
 public:
  using Changes = List<Model::Domain::ChunkNode>;

  /// Takes the outdated ones out of the changes, and answers them.
  Changes TakeOutdated(Changes& changes, double askedAt);

 private:
  Map<std::string, double> cameAt_;  // by record
};

}  // namespace Kiv::Networking::Impl
