/*
 * Turns pointer input into gestures: sideways swipes anywhere on the screen, and taps, long
 * presses and drags on one model. The swipe part polls the input each frame and stays in Dragging
 * until the movement is far enough, too late or released. The other part is driven by pointer
 * events and a timer. Its flag waitDrag_ means that a press is still undecided, and whichever
 * comes first, the timer or the release, clears the flag and so settles whether it was a drag or a
 * click.
 */
#include "battle/hud/BattleFinger.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Battle3::BattleFinger, (engine::Component), (swapTimeout, swapDistance))
ENGINE_CLASS(Kiv::Battle::BattlePopUpPointer, (engine::Component), ())

namespace Kiv::Battle3 {

void BattleFinger::onFrame() {
  if (state_ == InputState::Dragging) return follow();
  if (!input().pressed()) return;
  state_ = InputState::Dragging;
  startPos_ = input().position();
  startTime_ = clock().time;
}

void BattleFinger::follow() {
  bool isLate = clock().time - startTime_ >= swapTimeout;
  if (input().released() || isLate) {
    state_ = InputState::None;
    return;
  }
  auto canvas = Rect::of(node()).canvas();
  // Dividing by the canvas scale turns screen pixels into canvas units, so swapDistance means the
  // same at each resolution: 120 pixels at scale 2 are 60 units.
  Vec2 way = (input().position() - startPos_) / (canvas ? canvas->scale() : 1);
  // The sideways part must exceed both the vertical part and swapDistance. With a distance of 50,
  // (60, 20) is a swipe, (60, 70) and (50, 0) are not.
  if (std::abs(way.x) <= std::max(std::abs(way.y), swapDistance)) return;
  state_ = InputState::None;
  onSwap(way.x > 0 ? Direction::Right : Direction::Left);
}

}  // namespace Kiv::Battle3

namespace Kiv::Battle {

void BattlePopUpPointer::onStart() {
  collider_ = node().add<BoxCollider>();
  // Two units high with its centre one unit up, the box reaches from the node's origin to a height
  // of 2.
  collider_->size = {1, 2, 1};
  collider_->center = {0, 1, 0};
}

void BattlePopUpPointer::onDestroy() {
  if (collider_) destroy(collider_);
}

void BattlePopUpPointer::onPointer(const PointerEvent& event) {
  Ref<Node> self = &node();
  if (event.kind == Pointer::Down) return press(event);
  if (event.kind == Pointer::Drag) return OnDragUpdate(self, event);
  waiting_.stop();
  if (std::exchange(waitDrag_, false)) return OnClick(self);
  OnDragEnd(self, event);
}

void BattlePopUpPointer::press(const PointerEvent& event) {
  // Without a camera, or when the ray misses the box, the node's own position stands in for the
  // pressed place.
  Vec3 place = node().position();
  if (event.camera && collider_) {
    Ray ray = event.camera->ray(event.position);
    if (auto distance = collider_->hit(ray)) place = ray.origin + ray.direction * *distance;
  }
  waitDrag_ = true;
  waiting_ = timer(this, PRESS_TIME, {this, [this, place] { beginDrag(place); }});
}

void BattlePopUpPointer::beginDrag(Vec3 place) {
  if (std::exchange(waitDrag_, false)) OnDragBegin(&node(), place);
}

}  // namespace Kiv::Battle
