/*
 * Writes the install id and the preferences, and keeps trying by timer until one call has stored
 * both.
 */
#include "core/DeviceStorage.h"

#include "engine/app/device.h"
#include "engine/data/preferences.h"
#include "framework/TimerManager.h"

namespace Kiv {

bool DeviceStorage::Save() {
  constexpr float pause = 10;
  auto timers = TimerManager::Instance();
  timers->RemoveTimer({this, &DeviceStorage::Save});
  bool isSaved = device().storeInstallId();
  // Plain &= still runs save() when the id could not be stored.
  isSaved &= preferences().save();
  if (!isSaved) timers->SetTimeout({this, &DeviceStorage::Save}, pause);
  return isSaved;
}

}  // namespace Kiv
