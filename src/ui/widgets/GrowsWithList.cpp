/*
 * Sets the dialog's height from the list's content, both when it is arranged and in each late
 * frame.
 */
#include "ui/widgets/GrowsWithList.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::GrowsWithList, (engine::Layouting), (list))

namespace Kiv::UI {

void GrowsWithList::arrange(int axis) {
  if (axis == 0) return;
  // The content comes first, since grow reads its height.
  rebuildNow(*list->content);
  grow();
}

void GrowsWithList::grow() {
  constexpr float margin = 24;
  Rect& rect = Rect::of(node());
  const Rect& window = list->viewport ? *list->viewport : Rect::of(list->node());
  // What the dialog needs besides the window: at 500 with a window of 300 it is 200, so content of
  // 450 asks for 650.
  float rest = rect.height() - window.height();
  float room = (rect.parentRect()->height() - 2 * margin) / node().localScale().y;
  // Whole, or the last digits would never come to rest.
  rect.setHeight(std::round(std::min(rest + list->content->height(), room)));
}

}  // namespace Kiv::UI
