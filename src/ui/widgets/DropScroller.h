#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// An item of a DropScroller.
class IDropScrollerItem : public Component {};

/// Stacks items upwards.
class DropScroller : public Object {
 public:
  float cellHeight = 0, space = 0;
  List<Ref<IDropScrollerItem>> items;

  void SetPosition();
  void SetSelected(int) {}  ///< a place for scripts
};

}  // namespace Kiv::UI
