#pragma once
#include "net/NetworkModel.h"

namespace Kiv::Models {

/// Buys what players want.
class ShopModel : public NetworkModel {
 protected:
  void OnRegistered() override;

 private:
  void RequestObtainBuy(NotifyArg& arg);
};

}  // namespace Kiv::Models
