#pragma once
#include "net/records/Account.h"

namespace Kiv::UI {

/// What other features do with the bar at the top of the home base. It is found among the open views.
class IHomePanel {
 public:
  virtual ~IHomePanel() = default;
  virtual void SetGameAccount(const Ref<DAOGameAccount>& account) = 0;
};

}  // namespace Kiv::UI
