/*
 * Lays a view out smaller than its parent and scales it up by the same factor, which brings it
 * back to full size, less the lift.
 */
#include "ui/widgets/TallFrame.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::TallFrame, (engine::Component), (most, lift))

namespace Kiv::UI {

void TallFrame::onLateFrame() {
  Rect& rect = Rect::of(node());
  Rect* parent = rect.parentRect();
  if (!parent || parent->width() <= 0) return;
  float growth = std::clamp(parent->height() / parent->width(), 1.0f, most);
  float raised = growth > 1 ? lift : 0;
  // Counts on stretched anchors: at a growth of 1.25 a fifth is cut off, and 0.8 * 1.25 is the
  // whole again.
  Vec2 delta = parent->size() * (1 / growth - 1) - Vec2(0, raised);
  if (rect.sizeDelta() == delta && node().localScale().x == growth) return;
  rect.setSizeDelta(delta);
  rect.setAnchoredPosition({0, raised * growth / 2});
  node().setLocalScale(Vec3(growth));
}

}  // namespace Kiv::UI
