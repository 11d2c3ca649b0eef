/*
 * Sizes a picture in each late frame so that it covers its parent, or the whole root canvas if
 * `screen` is set. Proportions are kept and the excess hangs over. Without a sprite or a parent
 * rect nothing changes.
 */
#include "ui/widgets/Cover.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::Cover, (), (screen))

namespace Kiv::UI {

namespace {
// The larger ratio wins: a picture of 100 by 100 in a room of 200 by 100 becomes 200 by 200.
Vec2 covering(Vec2 room, Vec2 picture) { return picture * std::max(room.x / picture.x, room.y / picture.y); }
}  // namespace

void Cover::onLateFrame() {
  Rect& rect = Rect::of(node());
  auto image = node().component<Image>();
  if (!image->sprite() || !rect.parentRect()) return;
  Vec2 picture = image->sprite()->size();
  if (screen) return fillScreen(rect, picture);
  Vec2 size = covering(rect.parentRect()->size(), picture);
  if (rect.size() != size) rect.setSize(size);
}

void Cover::fillScreen(Rect& rect, Vec2 picture) {
  if (!rect.canvas()) return;
  const Rect& all = Rect::of(rect.canvas()->root().node());
  auto here = [&](Vec2 corner) {
    return Vec2(node().parent()->toLocal(all.node().toWorld(Vec3(corner, 0))));
  };
  Vec2 low = here(all.min()), high = here(all.max());
  Vec2 size = covering(high - low, picture), middle = (low + high) / 2.f;
  // Smaller differences, such as rounding in the conversions above, are not worth a new layout.
  constexpr float noticed = 0.5f;
  if (glm::distance(rect.size(), size) > noticed) rect.setSize(size);
  if (glm::distance(Vec2(node().localPosition()), middle) > noticed) node().setLocalPosition(Vec3(middle, 0));
}

}  // namespace Kiv::UI
