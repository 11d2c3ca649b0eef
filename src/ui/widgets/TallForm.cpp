/*
 * Moves a widget between its own place and a second one as the height of the canvas by its width
 * crosses tallFrom. This is checked in each late frame. The first place is saved just before the
 * widget leaves it and dropped on return, so having one saved also marks the widget as moved.
 */
#include "ui/widgets/TallForm.h"

#include "engine/core/class_tables.h"
#include "ui/widgets/ButtonEx.h"
#include "ui/widgets/TallScreens.h"
#include "ui/widgets/UIScroller.h"

ENGINE_CLASS(Kiv::UI::TallForm, (engine::Component), (at, from, size, scale, columns, fills, anchors, edges))

namespace Kiv::UI {

namespace {
constexpr float margin = 40;
}  // namespace

void TallForm::onLateFrame() {
  Canvas* canvas = Rect::of(node()).canvas();
  if (!canvas || isLifted()) return;
  Vec2 screen = canvas->root().size();
  if (screen.y > tallFrom * screen.x) {
    // A filling widget goes on, since its growth follows the size of the screen.
    if (wide && !fills) return;  // it has its place
    if (!wide) wide = currentPlace();
    take(tallPlace(screen));
  } else if (wide) {
    take(*wide);
    wide.reset();
  }
}

/// By a guide, which puts it back as it was. Its old parent keeps the gap.
bool TallForm::isLifted() {
  Ref<Node> parent = node().parentOrNull(), before = parent_.lock();
  if (parent == before) return false;
  auto isItsGap = [this](const Ref<Node>& each) { return each->standsFor.lock().raw() == &node(); };
  // While the gap is there the move is a loan; without it the new parent counts as home.
  if (before && before->children().any(isItsGap)) return true;
  parent_ = parent;
  return false;
}

TallForm::Place TallForm::currentPlace() const {
  Rect& rect = Rect::of(node());
  int shown = columns > 0 ? node().component<LumoSDK::UI::UIScroller>()->ColCount : 0;
  auto button = node().component<LumoSDK::UI::ButtonEx>();  // a press may shrink it now
  Vec3 scale = button ? button->normalScale : node().localScale();
  return {rect.anchors(), rect.sizeDelta(), rect.anchoredPosition(), scale, shown};
}

TallForm::Place TallForm::tallPlace(Vec2 screen) const {
  Vec2 pivot = Rect::of(node()).pivot();
  if (fills) {
    Vec2 room = (screen - margin) / size;
    // With 800 x 600 on a screen of 1000 x 1500, room is 1.2 by 2.43, so it grows by 1.2 to a
    // width of 960, 20 from either side.
    float growth = std::min(room.x, room.y);
    return {Vec4(0.5f), size, (pivot - 0.5f) * size * growth, Vec3(growth), columns};
  }
  if (anchors != Vec4(0)) {
    // Edges of 10, 20, 30, 40 with the pivot in the middle give a size delta of -40, -60 and a
    // position of -10, -10.
    Vec2 low(edges), high(edges.z, edges.w), grown = -low - high;
    return {anchors, grown, low + pivot * grown, Vec3(scale), columns};
  }
  Vec2 shown = size * scale, place{at.x + pivot.x * shown.x, -at.y - (1 - pivot.y) * shown.y};
  return {{from, from}, size, place, Vec3(scale), columns};
}

void TallForm::take(const Place& place) {
  if (place == currentPlace()) return;
  Rect& rect = Rect::of(node());
  rect.setAnchors(place.anchors);
  rect.setSizeDelta(place.sizeDelta);
  rect.setAnchoredPosition(place.position);
  node().setLocalScale(place.scale);
  if (auto button = node().component<LumoSDK::UI::ButtonEx>()) button->normalScale = place.scale;
  // With columns at 0 both sides are 0, so a widget without a UIScroller stops here.
  if (place.columns == currentPlace().columns) return;
  auto grid = node().component<LumoSDK::UI::UIScroller>();
  grid->ColCount = place.columns;
  grid->FollowWindow();
}

}  // namespace Kiv::UI
