#pragma once
#include "net/NetworkModel.h"
#include "net/records/Items.h"

namespace Kiv::Models {

/// Sends what players want to do with their equipment, as messages ask for it. What comes of it arrives with
/// the changes of the equipment, before whoever asked gets the answer.
class ArmoryModel : public NetworkModel {
 public:
  /// The server turns the lock: `isLock` says what the caller expects.
  void RequestEquipLock(const Ref<DAOEquipment>& equip, bool isLock, Action<const JsonValue&> callback);

 protected:
  void OnRegistered() override;

 private:
  void RequestChangeEquipment(NotifyArg& arg);
  void RequestEquipUpgrade(NotifyArg& arg);
  void RequestRecalibrate(NotifyArg& arg);
  void RequestRecalibrateConfirm(NotifyArg& arg);
  void RequestAddSlot(NotifyArg& arg);
  void RequestAddRune(NotifyArg& arg);
  void RequestResetSlot(NotifyArg& arg);
  void RequestRuneChange(NotifyArg& arg);
  void RequestEnhance(NotifyArg& arg);
  void OnEnhanced(const JsonValue& reply, const NotifyCallback& callback);
};

}  // namespace Kiv::Models
