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
  // For scripts: an open item, and what lies below it
  float dropCellHeight = 0, dropSpace = 0;
  List<Ref<IDropScrollerItem>> selectedSubItems;

  void SetPosition();

  // For scripts
  void SetSelected(int) {}
};

}  // namespace Kiv::UI
