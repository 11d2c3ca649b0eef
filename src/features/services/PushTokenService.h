#pragma once
#include "core/IPushTokenSource.h"
#include "features/services/shared/ThirdSDK.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::Models {

/// Lets the account ask the outside services for the push token.
class PushTokenService : public MVCService, public IPushTokenSource {
 public:
  std::string PushToken() const override {
    auto service = NSThirdSDK::ThirdSDK::Instance()->GetSDK<NSThirdSDK::IPushMessage>();
    return service ? service->pushToken() : std::string();
  }
};

}  // namespace Kiv::Models
