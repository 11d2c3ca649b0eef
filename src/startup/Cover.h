#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Makes the picture beside it as large as it must be to fill its parent, and keeps its proportions.
class Cover : public Component {
 protected:
  void onLateFrame() override;
};

}  // namespace Kiv::UI
