#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Makes a dialog as high as the list in it needs. More than its parent has room for is scrolled.
class GrowsWithList : public Component {
 public:
  Ref<ScrollView> list;

 protected:
  void onLateFrame() override;
};

}  // namespace Kiv::UI
