#pragma once
#include "config/Missions.h"

namespace Kiv::Controllers {

/// Who knows the way to every screen that the tables name: a controller that is found in the context.
class IJumpController {
 public:
  virtual ~IJumpController() = default;
  /// Without asking whether the player may go there.
  virtual void Jump(const Ref<ConfigJumpPoint>& target) = 0;
};

}  // namespace Kiv::Controllers
