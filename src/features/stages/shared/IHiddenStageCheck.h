#pragma once
#include "config/Stages.h"

namespace Kiv::Controllers {

/// Whoever shows the map also lets the player into its hidden stages. He is found in the context.
class IHiddenStageCheck {
 public:
  virtual ~IHiddenStageCheck() = default;

  /// Tells what keeps the player out: map fragments, the key or energy.
  virtual bool CheckHideLevelWar(const Ref<ConfigQuestHidden>& config) = 0;
};

}  // namespace Kiv::Controllers
