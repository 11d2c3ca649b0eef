#pragma once
#include "net/NetworkModel.h"

namespace Kiv::Models {

/// Sends what players want to have combined, forged or taken apart.
class CombineModel : public NetworkModel {
 public:
  /// Takes several pieces of equipment apart.
  void EquipResolve(const List<std::string>& ids, Action<const JsonValue&> callback);

 protected:
  void OnRegistered() override;

 private:
  void RequestStartForge(NotifyArg& arg);
  void RequestStopForge(NotifyArg& arg);
  void RequestCancelForge(NotifyArg& arg);
  void RequestItemCombine(NotifyArg& arg);
  void RequestSpeedCombine(NotifyArg& arg);
  void RequestClaimCombine(NotifyArg& arg);
  void RequestItemCombineQuick(NotifyArg& arg);
};

}  // namespace Kiv::Models
