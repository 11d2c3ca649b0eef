#pragma once
#include "features/activities/shared/ActivityPanel.h"

namespace Kiv::Controllers {

/// What the home base asks of the controller of the activities.
class IActivityCentre {
 public:
  virtual ~IActivityCentre() = default;
  /// Opens the panel while today's check-in of the first week waits.
  virtual void CheckCheckInPanel() = 0;
  /// None while it is closed.
  virtual Ref<UI::ActivityPanel> GetActivityPanel() const = 0;
};

}  // namespace Kiv::Controllers
