#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Stands on the root of a view that fills the screen. On tall screens, where everything on the canvas gets
/// small, it enlarges all of the view and keeps its edges at those of the screen.
class TallFrame : public Component {
 public:
  float most = 1.35f;
  float lift = 0;  ///< on tall screens, of the lower edge: buttons of the screen stay free

 protected:
  void onEnable() override { onLateFrame(); }  // lists that are filled at once know their width
  void onLateFrame() override;
};

}  // namespace Kiv::UI
