#pragma once
#include "net/NetworkModel.h"

namespace Kiv::Models {

/// Keeps the clock and the online times in step with the server while the player is logged in.
class HeartbeatModel : public NetworkModel {
 public:
  static constexpr float HEATBEAT_TIME = 30;

  void OnTimeTick();

 protected:
  void OnRegistered() override;
  void OnRemoved() override;

 private:
  void takeTimes(const JsonValue& data);

  bool isIdle_ = true;
};

}  // namespace Kiv::Models
