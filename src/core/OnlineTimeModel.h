#pragma once
#include "core/AccountModel.h"

namespace Kiv::Models {

/// How long the player has been online, and on how many days. The server counts; between two heartbeats the
/// time that has passed since the last one is added.
class OnlineTimeModel : public MVCModel {
 public:
  int64_t serverTime() const;
  int64_t onlineTime() const;  ///< in milliseconds; 0 while nobody is logged in
  int onlineDay() const;

  /// The account has just got the server's total, which holds all that was counted here.
  void ResetStrartPoint();
  /// The time from a pause to its end counts only when the server has told of it.
  void Pause();

  // For scripts
  void Resume() { startedTime = serverTime(); }

 protected:
  void OnRegistered() override { ResetStrartPoint(); }

 private:
  Ref<AccountModel> accountModel() const { return mvc->Find<AccountModel>(); }
  Ref<GameAccountFlags> flags() const;

  int64_t startedTime = 0;  // of the running period
  int64_t deltaTime = 0;    // of earlier ones that the server's total lacks
};

}  // namespace Kiv::Models
