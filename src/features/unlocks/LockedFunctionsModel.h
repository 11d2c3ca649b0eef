#pragma once
#include "config/Missions.h"
#include "core/AccountModel.h"
#include "core/IFunctionLocks.h"

namespace Kiv::Models {

/// Whether a function of the game can be used, and whether the player knows. Tables and stored settings use
/// these numbers.
enum class NewFunctionStatus : int {
  Locked = 0,
  Unlocked = 1,
  New = 2,       // opened while playing, not announced yet
  Prompted = 3,  // announced, not visited yet
};

/// Which functions of the game are open. What opened while playing is remembered until the player has seen
/// it, also across restarts. A function that the tables don't know is open.
class LockedFunctionsModel : public MVCModel, public ILoginReset, public IFunctionLocks {
 public:
  Map<FunctionID, NewFunctionStatus> functionStatus;  ///< to be read only

  int GetFunctionStatus(int function) const { return int(statusOf(function)); }
  bool IsFunctionLocked(int function) const { return statusOf(function) == NewFunctionStatus::Locked; }
  bool IsFunctionLocked(FunctionID function) const override { return IsFunctionLocked(int(function)); }
  /// By its condition, as it is now.
  bool IsFunctionLocked(const Ref<ConfigConditionFunction>& row) const;
  bool IsFunctionnUnlocked(int function) const { return !IsFunctionLocked(function); }
  bool IsFunctionnUnlocked(FunctionID function) const { return !IsFunctionLocked(function); }
  bool IsFunctionNew(int function) const { return isNew(statusOf(function)); }
  bool IsFunctionNew(FunctionID function) const override { return IsFunctionNew(int(function)); }
  List<FunctionID> GetNewFunctions() const;
  List<FunctionID> GetUnpromptedNewFunction() const;
  const Map<int, Ref<ConfigConditionFunction>>& configFunctions() const;

  /// The player has seen these, or their feature is open.
  void MarkFunctionUnLocked(const List<FunctionID>& functions) override;
  /// The player has been told of these.
  void MarkFunctionPrompted(const List<FunctionID>& functions);

  void SaveNewFunctionRecord();
  void LoadNewFunctionRecord();

  void LoginReset(const Ref<DAOGameAccount>&) override {}
  void LoginResetComplete() override;

  // For scripts
  /// Of the new functions behind one entry, the one with the smallest number.
  bool IsFunctionNewAndVeryFirst(int function) const;

 protected:
  void OnRegistered() override;

 private:
  static bool isNew(NewFunctionStatus status) {
    return status == NewFunctionStatus::New || status == NewFunctionStatus::Prompted;
  }
  NewFunctionStatus statusOf(int function) const {
    return functionStatus.orElse(FunctionID(function), NewFunctionStatus::Unlocked);
  }
  void OnConditionUpdate(NotifyArg& arg);
  void change(const List<FunctionID>& functions, NewFunctionStatus to,
              const std::function<bool(NewFunctionStatus)>& from);
};

}  // namespace Kiv::Models
