#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Makes a dialog as high as the list in it needs. More than its parent has room for is scrolled.
class GrowsWithList : public Layouting {
 public:
  Ref<ScrollView> list;

  bool arranges() const override { return true; }
  /// Whoever has a new dialog arranged at once finds its buttons where they will stay.
  void arrange(int axis) override;

 protected:
  void onLateFrame() override { grow(); }

 private:
  void grow();
};

}  // namespace Kiv::UI
