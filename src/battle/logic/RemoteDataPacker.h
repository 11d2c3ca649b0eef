#pragma once
#include "engine/data/json.h"
#include "framework/Prelude.h"

namespace Kiv::Battle3::DataProvider {

struct RemoteDataMsgId {
  static constexpr int PROTOCOL_ROOM_CREATE = 1000;
  static constexpr int PROTOCOL_ROOM_JOIN = 1001;
  static constexpr int PROTOCOL_ROOM_INIT = 1002;
  static constexpr int PROTOCOL_ROOM_DATA_TRANSLATE = 1003;
  static constexpr int PROTOCOL_ROOM_RECONNECT = 1004;
};

/// Writes what the client says to a battle room. Each message holds its own number as "protocol".
struct RemoteDataPacker {
  /// Begins the match.
  static JsonValue RoomInitData(int64_t battleId, int64_t roomId);
  /// Carries a command.
  static JsonValue DataTranslate(int64_t battleId, int64_t roomId, const std::string& data);
  static JsonValue RequestSnapshot(int64_t battleId, int64_t roomId);

  static JsonValue NetMsgPack(int protocol, int64_t battleId, int64_t roomId, const std::string& data);
};

}  // namespace Kiv::Battle3::DataProvider
