/*
 * Passes the wishes to forge, combine and take apart on to the server. OnRegistered ties each
 * message to a method that sends one request, mostly through Relay with the field names;
 * EquipResolve is called directly by CombineController. Nothing is stored here, so results reach
 * the asker only through callbacks or by other ways than this class.
 */
#include "features/equipment/CombineModel.h"

#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

void CombineModel::OnRegistered() {
  NetworkModel::OnRegistered();
  using namespace GameNotifyIds;
  notifier->AddNotify(C2S_FORGE_START, {this, &CombineModel::RequestStartForge});
  notifier->AddNotify(C2S_FORGE_CLAIM, {this, &CombineModel::RequestStopForge});
  notifier->AddNotify(C2S_FORGE_CANCEL, {this, &CombineModel::RequestCancelForge});
  notifier->AddNotify(C2S_ITEM_COMBINE, {this, &CombineModel::RequestItemCombine});
  notifier->AddNotify(C2S_SPEED_COMBINE, {this, &CombineModel::RequestSpeedCombine});
  notifier->AddNotify(C2S_CLAIM_COMBINE, {this, &CombineModel::RequestClaimCombine});
  notifier->AddNotify(C2S_ITEM_COMBINE_QUICK, {this, &CombineModel::RequestItemCombineQuick});
}

void CombineModel::RequestStartForge(NotifyArg& arg) { Relay(arg, ProtocolIds::FORGE_START, {whole("id")}); }

void CombineModel::RequestStopForge(NotifyArg& arg) {
  Post(ProtocolIds::FORGE_CLAIM, {"id", arg.As<std::string>()}, arg.Callback);
}

void CombineModel::RequestCancelForge(NotifyArg& arg) {
  Post(ProtocolIds::FORGE_CANCEL, {"id", arg.As<std::string>()});  // nobody is told
}

void CombineModel::RequestItemCombine(NotifyArg& arg) {
  Relay(arg, ProtocolIds::COMBINE_START, {"id", "order", "num"});
}

void CombineModel::RequestSpeedCombine(NotifyArg& arg) {
  Relay(arg, ProtocolIds::COMBINE_SPEED, {"id", "order", "type", "itemId"});
}

// The empty list means that a claim names no fields.
void CombineModel::RequestClaimCombine(NotifyArg& arg) { Relay(arg, ProtocolIds::COMBINE_CLAIM, {}); }

void CombineModel::RequestItemCombineQuick(NotifyArg& arg) {
  // CombineController::OnCombine sends its arguments in this same order, so the two have to change
  // together.
  Relay(arg, ProtocolIds::COMBINE_QUICK, {"id", "order", "num"});
}

void CombineModel::EquipResolve(const List<std::string>& ids, Action<const JsonValue&> callback) {
  // The whole list goes out under the single key "id", in one request for all pieces.
  Post(ProtocolIds::RESOLVE_EQUIP_BATCH, {"id", ids}, std::move(callback));
}

}  // namespace Kiv::Models
