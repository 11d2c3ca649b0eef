#pragma once
#include "core/Rewards.h"

namespace Kiv::Controllers {

/// What other features ask of the one who runs the guide. It is found in the context.
class INewbieGuideController {
 public:
  virtual ~INewbieGuideController() = default;

  /// What a lesson has given just before a victory. The victory screen shows it behind its own rewards.
  List<Ref<AwardInfo>> AddAward;
  List<Ref<AwardInfo>> TakeAwards() { return std::exchange(AddAward, {}); }

  /// Frees the screen, unless a lesson is running.
  virtual void CancelMask() = 0;
};

}  // namespace Kiv::Controllers
