/*
 * Hands a C2S_OBTAIN_BUY notice on as OBTAIN_BUY with its ids, orders and counts, once the model
 * is registered.
 */
#include "features/shop/ShopModel.h"

#include "framework/messages/GameNotifyIds.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

void ShopModel::OnRegistered() {
  NetworkModel::OnRegistered();
  notifier->AddNotify(GameNotifyIds::C2S_OBTAIN_BUY, {this, &ShopModel::RequestObtainBuy});
}

void ShopModel::RequestObtainBuy(NotifyArg& arg) {
  Relay(arg, ProtocolIds::OBTAIN_BUY, {"ids", "orders", "counts"});
}

}  // namespace Kiv::Models
