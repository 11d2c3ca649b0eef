/*
 * Lays the items out in a column, the first at height 0 and each next one cellHeight plus space
 * higher.
 */
#include "ui/for_scripts/DropScroller.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::IDropScrollerItem, (engine::Component), ())

namespace Kiv::UI {

void DropScroller::SetPosition() {
  float y = 0;
  for (const Ref<IDropScrollerItem>& item : items) {
    item->node().setLocalPosition({0, y, 0});
    y += cellHeight + space;
  }
}

}  // namespace Kiv::UI
