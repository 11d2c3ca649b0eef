#pragma once
#include "framework/Singlton.h"

namespace Kiv {

/// Saves what the device must know at its next start: its id, and in the preferences its player and his open
/// orders.
class DeviceStorage : public Singlton<DeviceStorage> {
 public:
  /// What cannot be written now is written as soon as there is room.
  bool Save();
};

}  // namespace Kiv
