/*
 * Moves a content rectangle behind a window by dragging, wheel, request and gliding. A drag places
 * the content by how far the finger has gone since it began; onLateFrame() then either measures
 * the speed under the finger or lets glide() carry on and spring back. All these movements go
 * through moveBy(). correction() measures the present place, so a limit is kept by moving first
 * and then moving by the correction.
 */
#include "engine/ui/scroll_view.h"
#include "engine/core/class_tables.h"
#include "engine/loop/clock.h"

ENGINE_ENUM(engine::ScrollView::Movement, (Free, Elastic, Clamped))
ENGINE_CLASS(engine::ScrollView, (engine::Component),
             (content, viewport, horizontal, vertical, movement, inertia))

namespace engine {
namespace {

constexpr float slowing = 0.135f;   // what a second leaves of the speed
constexpr float returnTime = 0.1f;  // roughly, of a content that was pulled over its end
constexpr float wheelStep = 60;

/// How far a pull over the end moves the content: ever less.
float stretched(float beyond, float room) {
  if (room <= 0) return 0;
  // Grows towards room without reaching it: with a room of 400, a pull of 100 gives 1 - 1 / 1.1375
  // of 400, about 48.
  return (1 - 1 / (std::abs(beyond) * 0.55f / room + 1)) * room * (beyond < 0 ? -1.0f : 1.0f);
}

}  // namespace

const Rect& ScrollView::window() const { return viewport ? *viewport : Rect::of(node()); }

// The ends lie in the space of the content's parent, but callers compare them with the window's
// own min and max, so the two spaces must agree.
ScrollView::Span ScrollView::span(int axis) const {
  const Node& node = content->node();
  float scale = node.localScale()[axis], at = node.localPosition()[axis];
  return {at + content->min()[axis] * scale, at + content->max()[axis] * scale};
}

/// How much longer the content is than the window.
float ScrollView::excess(int axis) const {
  Span span = this->span(axis);
  return span.high - span.low - window().size()[axis];
}

/// How far the content must move so that it fills the window, or keeps its place in it when it is smaller.
float ScrollView::correction(int axis) const {
  Span span = this->span(axis);
  float low = window().min()[axis], high = window().max()[axis], spare = -excess(axis);
  // A smaller content rests where its pivot says: 60 long with pivot 1 in a window from 0 to 100,
  // its low end belongs at 40. A longer one can leave a gap at one end at most.
  if (spare >= 0) return low + spare * content->pivot()[axis] - span.low;
  if (span.low > low) return low - span.low;
  return span.high < high ? high - span.high : 0;
}

Vec2 ScrollView::position() const {
  Vec2 position(0, 1);
  if (!content) return position;
  for (int axis = 0; axis < 2; ++axis)
    if (excess(axis) > 0) position[axis] = (window().min()[axis] - span(axis).low) / excess(axis);
  return position;
}

// Reverses position(): with a window from 0 to 100 and a content from -50 to 250 the excess is 200
// and the position 0.25; asking for 1 moves it by -150. Values outside 0 to 1 are not limited
// here.
void ScrollView::setPosition(Vec2 position) {
  if (!content) return;
  Vec2 distance(0);
  for (int axis = 0; axis < 2; ++axis)
    if (excess(axis) > 0)
      distance[axis] = window().min()[axis] - position[axis] * excess(axis) - span(axis).low;
  moveBy(distance);
}

void ScrollView::show(const Rect& part) {
  if (!content) return;
  Vec2 distance(0);
  for (int axis = 0; axis < 2; ++axis) {
    if (!scrolls(axis)) continue;
    const Node& node = window().node();
    float low = node.toLocal(part.node().toWorld(Vec3(part.min(), 0)))[axis];
    float high = node.toLocal(part.node().toWorld(Vec3(part.max(), 0)))[axis];
    if (high > window().max()[axis]) distance[axis] = window().max()[axis] - high;
    // Checked after the shift for the high end, so the low end wins for a part longer than the
    // window: from 50 to 200 in a window from 0 to 100, -100 becomes -50.
    if (low + distance[axis] < window().min()[axis]) distance[axis] = window().min()[axis] - low;
  }
  stop();
  moveBy(distance);
}

void ScrollView::moveBy(Vec2 distance) {
  if (distance != Vec2(0)) content->setAnchoredPosition(content->anchoredPosition() + distance);
}

bool ScrollView::wantsPointer(const PointerEvent& event) const {
  switch (event.kind) {
    case Pointer::DragPossible:
    case Pointer::BeginDrag:
    case Pointer::EndDrag:
    case Pointer::Scroll:
      return bool(content);
    case Pointer::Drag: {
      if (!content || event.button != MouseButton::Left) return false;
      if (event.dragging) return true;
      Vec2 way = glm::abs(event.position - event.pressPosition);
      int axis = way.x > way.y ? 0 : 1;
      if (scrolls(axis)) return true;
      if (!scrolls(1 - axis)) return false;
      // A swipe across is given up only if a running view above scrolls that way, as when a
      // vertical list lies in a horizontal view.
      for (Node* above = node().parentOrNull(); above; above = above->parentOrNull())
        if (auto other = above->component<ScrollView>(); other && other->running() && other->scrolls(axis))
          return false;
      return true;  // better than a click at the end of the swipe
    }
    default:
      return false;
  }
}

void ScrollView::onPointer(const PointerEvent& event) {
  if (!content) return;
  bool ours = finger_ == event.finger;
  switch (event.kind) {
    case Pointer::DragPossible:
      return stop();  // a finger holds what glides
    case Pointer::BeginDrag:
      if (finger_ >= 0) return;
      finger_ = event.finger;
      // Taken from the press, so the content also makes up the way before the drag began.
      grip_ = Canvas::toLocal(event.pressPosition, window()).orElse({});
      startPlace_ = content->anchoredPosition();
      return;
    case Pointer::Drag:
      return ours ? drag(event) : void();
    case Pointer::EndDrag:
      if (ours) finger_ = -1;
      return;
    case Pointer::Scroll: {
      Vec2 distance = Vec2(event.delta.x, -event.delta.y) * wheelStep;
      // Without vertical scrolling the plain wheel moves the content sideways: a delta of 0, 1
      // gives 60 along x.
      if (!vertical) distance.x -= distance.y;
      moveBy(distance * Vec2(horizontal, vertical));
      if (movement != Movement::Free) moveBy(Vec2(correction(0), correction(1)) * Vec2(horizontal, vertical));
      return stop();
    }
    default:
      return;
  }
}

void ScrollView::drag(const PointerEvent& event) {
  auto at = Canvas::toLocal(event.position, window());
  if (!at) return;
  // Reckoned from the start of the drag, so that limits and stretching applied for one event do
  // not add up in the next.
  Vec2 wanted = startPlace_ + (*at - grip_) * Vec2(horizontal, vertical);
  moveBy(wanted - content->anchoredPosition());
  if (movement == Movement::Free) return;
  Vec2 back(0);
  for (int axis = 0; axis < 2; ++axis) {
    if (!scrolls(axis)) continue;
    back[axis] = correction(axis);
    // Pulled 100 over the end of a window of 400, the correction is -100 and the stretch gives
    // back 48, so the content stays 48 over.
    if (movement == Movement::Elastic) back[axis] += stretched(-back[axis], window().size()[axis]);
  }
  moveBy(back);
}

void ScrollView::onStart() {
  if (content) lastPlace_ = content->anchoredPosition();
}

void ScrollView::onDisable() {
  // A finger left here would make onPointer() refuse each later BeginDrag.
  finger_ = -1;
  stop();
}

void ScrollView::onLateFrame() {
  if (!content) return;
  float seconds = clock().realDelta;
  if (seconds > 0 && finger_ >= 0) {
    Vec2 now = (content->anchoredPosition() - lastPlace_) / seconds;
    // Measured while the finger rests too, so a pause before letting go takes the speed away.
    velocity_ = inertia ? lerp(velocity_, now, seconds * 10) : Vec2(0);
  } else if (seconds > 0) {
    glide(seconds);
  }
  Vec2 place = content->anchoredPosition();
  if (std::exchange(lastPlace_, place) != place) moved(position());
}

void ScrollView::glide(float seconds) {
  Vec2 distance(0);
  for (int axis = 0; axis < 2; ++axis) {
    if (!scrolls(axis)) continue;
    float& speed = velocity_[axis];
    float back = movement == Movement::Free ? 0 : correction(axis);
    if (std::abs(back) > 0.01f && movement == Movement::Elastic) {
      // At 60 frames a second this covers about 15 % of the way each time; the last half unit goes
      // in one step, else the approach would not end.
      distance[axis] = std::abs(back) < 0.5f ? back : back * (1 - std::exp(-seconds / returnTime));
      speed = 0;
      continue;
    }
    // The power makes the slowing independent of the frame rate: 1000 falls to 135 in a second, in
    // however many steps.
    speed *= std::pow(slowing, seconds);
    if (std::abs(speed) < 1) speed = 0;
    distance[axis] = back + speed * seconds;
  }
  moveBy(distance);
  // Asked again after the move, since the speed may have carried the content over the end in this
  // very frame.
  if (movement == Movement::Clamped) moveBy(Vec2(correction(0), correction(1)) * Vec2(horizontal, vertical));
}

}  // namespace engine
