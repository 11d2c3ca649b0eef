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
};

}  // namespace Kiv::Models
