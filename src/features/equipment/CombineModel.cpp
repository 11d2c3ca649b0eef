#include "features/equipment/CombineModel.h"

#include "framework/messages/GameNotifyIds.h"
#include "net/Intents.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

void CombineModel::OnRegistered() {
  NetworkModel::OnRegistered();
  using namespace GameNotifyIds;
  SendOn(*this, C2S_FORGE_START, ProtocolIds::FORGE_START, {whole("id")});
  SendOn(*this, C2S_FORGE_CLAIM, ProtocolIds::FORGE_CLAIM, {"id"});
  SendOn(*this, C2S_FORGE_CANCEL, ProtocolIds::FORGE_CANCEL, {"id"}, {this, [] {}});  // nobody is told
  SendOn(*this, C2S_ITEM_COMBINE, ProtocolIds::COMBINE_START, {"id", "order", "num"});
  SendOn(*this, C2S_SPEED_COMBINE, ProtocolIds::COMBINE_SPEED, {"id", "order", "type", "itemId"});
  SendOn(*this, C2S_CLAIM_COMBINE, ProtocolIds::COMBINE_CLAIM, {});
  SendOn(*this, C2S_ITEM_COMBINE_QUICK, ProtocolIds::COMBINE_QUICK, {"id", "order", "num"});
}

void CombineModel::EquipResolve(const List<std::string>& ids, Action<const JsonValue&> callback) {
  Post(ProtocolIds::RESOLVE_EQUIP_BATCH, {"id", ids}, std::move(callback));
}

}  // namespace Kiv::Models
