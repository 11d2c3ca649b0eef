#pragma once
#include "core/OnlineTimeModel.h"

namespace Kiv::Models {

/// Keeps the clock and the online times in step with the server while the player is logged in.
class HeartbeatModel : public NetworkModel {
 public:
  static constexpr float HEATBEAT_TIME = 30;

  Ref<AccountModel> Account() const { return mvc->Find<AccountModel>(); }
  Ref<OnlineTimeModel> OnlineTime() const { return mvc->Find<OnlineTimeModel>(); }

  void OnTimeTick();
  void OnNetworkError(NotifyArg& arg);

 protected:
  void OnRegistered() override;
  void OnRemoved() override;

 private:
  void takeTimes(const JsonValue& data);

  bool isIdle_ = true;
  double askedAt_ = 0;     // by the steady clock
  bool isBehind_ = false;  // an answer was lost that may have changed the account
};

}  // namespace Kiv::Models
