#include "features/shop/ShopModel.h"

#include "framework/messages/GameNotifyIds.h"
#include "net/Intents.h"
#include "net/ProtocolIds.h"

namespace Kiv::Models {

void ShopModel::OnRegistered() {
  NetworkModel::OnRegistered();
  SendOn(*this, GameNotifyIds::C2S_OBTAIN_BUY, ProtocolIds::OBTAIN_BUY, {"ids", "orders", "counts"});
}

}  // namespace Kiv::Models
