#pragma once
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Who knows whether the player has come far enough for the back key to offer leaving the game: a model that
/// is found in the context.
class IExitRule {
 public:
  virtual ~IExitRule() = default;
  virtual bool OffersExit() = 0;
};

}  // namespace Kiv::UI
