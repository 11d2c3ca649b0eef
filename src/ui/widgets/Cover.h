#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Makes the picture beside it as large as it must be to fill its parent, and keeps its proportions.
class Cover : public Component {
 public:
  bool screen = false;  ///< fills the screen, whatever size and place the parent has there

 protected:
  void onLateFrame() override;

 private:
  void fillScreen(Rect& rect, Vec2 picture);
};

}  // namespace Kiv::UI
