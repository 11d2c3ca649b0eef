/*
 * Enlarges dialogs and whole views on a canvas that is taller than wide, by its height over its
 * width up to a limit. Both components check again in each late frame and write only when
 * something differs, so they follow a canvas that is resized.
 */
#include "ui/widgets/TallScreens.h"

#include "engine/anim.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::TallScreen, (engine::Component), (most))
ENGINE_CLASS(Kiv::UI::TallFrame, (engine::Component), (most, lift, needs))

namespace Kiv::UI {

float TallScreen::Growth(const Node& node, float most) {
  auto* rect = Rect::find(node);
  Canvas* canvas = rect ? rect->canvas() : nullptr;
  if (!canvas) return 1;
  Vec2 size = canvas->root().size();
  float growth = std::clamp(size.y / size.x, 1.0f, most);
  // A width of 800 on a canvas of 1000 x 2000 may grow by 1.175, not 1.8; one wider than 94% of
  // the canvas shrinks, down to half at the least.
  float widest = 0.94f * size.x / std::max(rect->width(), 1.0f);
  return std::min(growth, std::max(widest, 0.5f));
}

void TallScreen::onStart() { button_ = node().component<LumoSDK::UI::ButtonEx>(); }

void TallScreen::onLateFrame() {
  Vec3 scale(Growth(node(), most));
  if (button_) {
    if (button_->normalScale == scale) return;  // a press may shrink it now
    button_->normalScale = scale;
  }
  if (node().localScale() != scale) node().setLocalScale(scale);
}

void TallFrame::onLateFrame() {
  Rect& rect = Rect::of(node());
  Rect* parent = rect.parentRect();
  if (!parent || parent->width() <= 0) return;
  float shape = parent->height() / parent->width();
  float growth = std::clamp(shape, 1.0f, most);
  float raised = growth > 1 ? lift : 0;
  // On 1000 x 1300 with needs at 1400 this gives 0.93: the view is laid out 1400 high and shrunk
  // to fit.
  if (needs > 0 && shape > tallFrom) growth = std::min(growth, parent->height() / needs);
  Vec2 delta = parent->size() * (1 / growth - 1) - Vec2(0, raised);
  if (rect.sizeDelta() == delta && node().localScale().x == growth) return;
  rect.setSizeDelta(delta);
  rect.setAnchoredPosition({0, raised * growth / 2});
  node().setLocalScale(Vec3(growth));
}

}  // namespace Kiv::UI
