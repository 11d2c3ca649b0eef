#pragma once
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Stands on a grid that is shown in places of different width: it has as many columns as fit.
class FittingColumns : public Component {
 protected:
  void onLateFrame() override;
};

}  // namespace Kiv::UI
