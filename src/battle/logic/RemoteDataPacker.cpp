/*
 * Builds the messages a client sends to a battle room. The three entry points differ only in
 * protocol number and data text, and NetMsgPack puts both into one common envelope.
 */
#include "battle/logic/RemoteDataPacker.h"

#include <boost/json.hpp>

#include "core/AccountModel.h"
#include "core/GameContext.h"

namespace Kiv::Battle3::DataProvider {

JsonValue RemoteDataPacker::RoomInitData(int64_t battleId, int64_t roomId) {
  return NetMsgPack(RemoteDataMsgId::PROTOCOL_ROOM_INIT, battleId, roomId, "");
}

JsonValue RemoteDataPacker::DataTranslate(int64_t battleId, int64_t roomId, const std::string& data) {
  return NetMsgPack(RemoteDataMsgId::PROTOCOL_ROOM_DATA_TRANSLATE, battleId, roomId, data);
}

JsonValue RemoteDataPacker::RequestSnapshot(int64_t battleId, int64_t roomId) {
  return NetMsgPack(
      RemoteDataMsgId::PROTOCOL_ROOM_RECONNECT, battleId, roomId, R"([{"type":205,"caster":123}])");
}

// The account id is read anew for each message, so the account must be loaded before anything is
// packed. `data` goes in as a string value, not as nested JSON.
JsonValue RemoteDataPacker::NetMsgPack(
    int protocol, int64_t battleId, int64_t roomId, const std::string& data) {
  return boost::json::object{
      {"protocol", protocol}, {"id", GameContext::Instance()->Account()->GameAccount->accountId},
      {"battleId", battleId}, {"type", 0},
      {"serial", 0},          {"roomId", roomId},
      {"data", data}};
}

}  // namespace Kiv::Battle3::DataProvider
