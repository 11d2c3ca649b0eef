#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Stands on a grid that is filled up with empty rows: those that end a begun line show faintly, the lines
/// below them stay free, and nobody scrolls there.
class EmptyPlaces : public Component {
 public:
  Ref<Rect> hint;  ///< below the last line: it says where more comes from, while there is room for it

 protected:
  void onLateFrame() override;
};

}  // namespace Kiv::UI
