/*
 * Resizes a picture in each late frame so that it covers its parent.
 */
#include "startup/Cover.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::UI::Cover, (), ())

namespace Kiv::UI {

void Cover::onLateFrame() {
  Rect& rect = Rect::of(node());
  auto image = node().component<Image>();
  if (!image->sprite() || !rect.parentRect()) return;
  Vec2 room = rect.parentRect()->size(), picture = image->sprite()->size();
  // The larger ratio wins: a picture of 100 by 50 in a room of 200 by 200 grows by 4 to 400 by
  // 200.
  Vec2 size = picture * std::max(room.x / picture.x, room.y / picture.y);
  if (rect.size() != size) rect.setSize(size);
}

}  // namespace Kiv::UI
