/*
 * Keeps a status for the configured functions and moves it on as they open, are announced and are
 * visited. LoginResetComplete builds the map from the stored record and the conditions; afterwards
 * OnConditionUpdate turns locked functions into new ones, and the Mark methods take them further.
 * These later moves go through change, which stores the record if something moved. Listeners are
 * told last, when the map already holds the new statuses.
 */
#include "features/unlocks/LockedFunctionsModel.h"

#include "config/GameConfigMgr.h"
#include "core/AccountPrefs.h"
#include "core/TaskService.h"
#include "engine/core/class_tables.h"
#include "framework/messages/GameNotifyIds.h"

ENGINE_ENUM(Kiv::Models::NewFunctionStatus, (Locked, Unlocked, New, Prompted))

namespace Kiv::Models {

using enum NewFunctionStatus;

constexpr const char* storedFunctions = "new_unlocked_functions";

void LockedFunctionsModel::OnRegistered() {
  functionStatus.clear();
  notifier->AddNotify(GameNotifyIds::Refresh_Tasks, {this, &LockedFunctionsModel::OnConditionUpdate});
}

const Map<int, Ref<ConfigConditionFunction>>& LockedFunctionsModel::configFunctions() const {
  return GameConfigMgr::Instance()->conditionFunctions();
}

bool LockedFunctionsModel::IsFunctionLocked(const Ref<ConfigConditionFunction>& row) const {
  return !TaskService::Instance()->IsConditonMeet(row->condition);
}

void LockedFunctionsModel::LoginResetComplete() {
  // Statuses from an earlier login must not carry over into this one. The record is read before
  // the rows are walked, so that the walk can see which functions are still New.
  functionStatus.clear();
  LoadNewFunctionRecord();
  for (const auto& [id, row] : configFunctions()) {
    if (!row || statusOf(int(row->id)) == New) continue;
    functionStatus.set(row->id, IsFunctionLocked(row) ? Locked : Unlocked);
  }
}

/// A part of the game has changed: opens what has waited for it.
void LockedFunctionsModel::OnConditionUpdate(NotifyArg& arg) {
  auto module = arg.As<TaskModulesType>();
  auto tasks = TaskService::Instance();
  List<FunctionID> opened;
  for (const auto& [function, status] : functionStatus) {
    // Functions that aren't Locked are passed over, so a repeated refresh doesn't open the same
    // one twice.
    auto row = status == Locked ? configFunctions().find(int(function)) : nullptr;
    if (!row) continue;
    auto condition = GameConfigMgr::Instance()->FindGameCondition(row->condition);
    // The condition is evaluated only if it concerns the changed module. A row whose condition
    // isn't in the tables opens at the next refresh, whatever the module.
    if (!condition || (tasks->CheckModules(condition->condition, module) && !IsFunctionLocked(row)))
      opened.add(function);
  }
  if (opened.empty()) return;
  // Done after the loop, so that functions opening together cause one save and one notification.
  // The filter lets all through because the loop has already picked the locked ones.
  change(opened, New, [](NewFunctionStatus) { return true; });
  notifier->SendNotify(GameNotifyIds::C2C_FUNCTIONS_UNLOCKED);
}

void LockedFunctionsModel::MarkFunctionUnLocked(const List<FunctionID>& functions) {
  // Locked counts too, so a feature can open a function whose condition isn't met. That isn't
  // stored: the next login goes by the condition again.
  change(functions, Unlocked, [](NewFunctionStatus status) { return status != Unlocked; });
}

void LockedFunctionsModel::MarkFunctionPrompted(const List<FunctionID>& functions) {
  // Only New moves on, so a late call can't turn a function that is already Unlocked back into a
  // Prompted one.
  change(functions, Prompted, [](NewFunctionStatus status) { return status == New; });
}

/// Functions that the tables don't know are left out.
void LockedFunctionsModel::change(
    const List<FunctionID>& functions, NewFunctionStatus to,
    const std::function<bool(NewFunctionStatus)>& from) {
  bool changed = false;
  for (FunctionID function : functions) {
    auto status = functionStatus.find(function);
    if (!status || !from(*status)) continue;
    *status = to;
    changed = true;
  }
  if (changed) SaveNewFunctionRecord();
}

List<FunctionID> LockedFunctionsModel::GetNewFunctions() const {
  return functionStatus.keys().where([this](FunctionID function) { return IsFunctionNew(function); });
}

List<FunctionID> LockedFunctionsModel::GetUnpromptedNewFunction() const {
  // Narrower than GetNewFunctions, which returns the Prompted ones as well.
  return functionStatus.keys().where([this](FunctionID function) { return functionStatus[function] == New; });
}

bool LockedFunctionsModel::IsFunctionNewAndVeryFirst(int function) const {
  auto row = configFunctions().find(function);
  if (!row || !IsFunctionNew(function)) return false;
  // If 9 and 14 are both new and share a uperId, the answer is true for 9 and false for 14.
  // Prompted ones take part as well.
  return !GetNewFunctions().any([&](FunctionID other) {
    auto otherRow = configFunctions().find(int(other));
    return otherRow && otherRow->uperId == row->uperId && otherRow->id < row->id;
  });
}

// Stored as "function;status;function;status"

void LockedFunctionsModel::SaveNewFunctionRecord() {
  List<std::string> numbers;
  // Locked and Unlocked are left out, as login works them out from the conditions. Function 9 New
  // and function 14 Prompted are stored as 9;2 and 14;3.
  for (FunctionID function : GetNewFunctions()) {
    numbers.add(numberText(int64_t(function)));
    numbers.add(numberText(int64_t(functionStatus[function])));
  }
  AccountPrefs::SetString(storedFunctions, join(numbers, ";"));
  AccountPrefs::Save();
}

void LockedFunctionsModel::LoadNewFunctionRecord() {
  auto pieces = split(AccountPrefs::GetString(storedFunctions), ";");
  // A last number without a partner is ignored: "9;2;14" sets only function 9. Statuses other than
  // 2 and 3 are dropped below.
  for (int i = 0; i + 1 < pieces.size(); i += 2) {
    auto function = parseNumber(pieces[i]), status = parseNumber(pieces[i + 1]);
    if (function && status && isNew(NewFunctionStatus(*status)))
      functionStatus.set(FunctionID(*function), NewFunctionStatus(*status));
  }
}

}  // namespace Kiv::Models
