/*
 * Turns clicks and drags on a track into a number between min and max, and shows it through the
 * anchors of bar and handle. Values pass through change(), which limits, stores, shows and then
 * tells. Until onCreate() has set created_, a value is stored as it comes and nothing is shown.
 */
#include "engine/ui/slider.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(engine::Slider, (engine::Clicks), ())
ENGINE_PROPERTIES(
    engine::Slider,
    ((min, setMin), (max, setMax), (whole, setWhole), (vertical, setVertical), (value, setSilent),
     (bar, setBar), (handle, setHandle)))

namespace engine {

void Slider::onCreate() {
  created_ = true;
  change(value_, Notify::Silent);
  // change() returns early for an unchanged value, so the first showing needs its own call.
  showValue();
}

void Slider::setMin(float min) {
  min_ = min;
  change(value_, Notify::Tell);
  // The share can move while the value stays: 5 in 0 to 10 stands at 0.5, and at 0.75 once the
  // minimum is -10.
  showValue();
}
void Slider::setMax(float max) {
  max_ = max;
  change(value_, Notify::Tell);
  showValue();
}
void Slider::setWhole(bool whole) {
  whole_ = whole;
  change(value_, Notify::Tell);
}
void Slider::setVertical(bool vertical) {
  vertical_ = vertical;
  showValue();
}
void Slider::setBar(Ref<Rect> bar) {
  bar_ = std::move(bar);
  showValue();
}
void Slider::setHandle(Ref<Rect> handle) {
  handle_ = std::move(handle);
  showValue();
}

void Slider::change(float value, Notify notify) {
  if (created_) {
    if (whole_) value = std::round(value);
    // The minimum is applied last and so wins over a smaller maximum; NaN becomes the minimum.
    value = std::isnan(value) ? min_ : std::max(min_, std::min(value, max_));
  }
  if (value == value_) return;
  value_ = value;
  showValue();
  if (notify == Notify::Tell) changed(value_);
}

void Slider::showValue() {
  if (!created_) return;
  int axis = vertical_ ? 1 : 0;
  auto hang = [&](const Ref<Rect>& rect, float from, float to) {
    if (!rect) return;
    Vec4 anchors = rect->anchors();
    anchors[axis] = from;
    anchors[axis + 2] = to;
    rect->setAnchors(anchors);
  };
  hang(bar_, 0, share());
  hang(handle_, share(), share());
}

/// A drag across the track is left to what scrolls above.
bool Slider::wantsPointer(const PointerEvent& event) const {
  if (event.kind != Pointer::Drag) return Clicks::wantsPointer(event);
  if (event.button != MouseButton::Left) return false;
  Vec2 way = glm::abs(event.position - event.pressPosition);
  return event.dragging || (vertical_ ? way.y >= way.x : way.x >= way.y);
}

void Slider::onPointer(const PointerEvent& event) {
  Ref<Slider> self = this;
  Clicks::onPointer(event);
  if (!interactable()) return;
  if (event.kind == Pointer::Down) {
    bool onHandle = handle_ && Canvas::contains(event.position, *handle_);
    // Keeps a handle seized at its edge from jumping: at 0.5 with the finger at 0.47, 0.03 is
    // added to later places. Beside the handle it is 0, and the handle comes to the finger.
    grip_ = onHandle ? share() - shareAt(event.position) : 0;
  }
  if (event.kind == Pointer::Click || event.kind == Pointer::Drag)
    setValue(min_ + (max_ - min_) * (shareAt(event.position) + grip_));
}

/// Along the track that the handle moves on.
float Slider::shareAt(Vec2 screen) const {
  const Ref<Rect>& moving = handle_ ? handle_ : bar_;
  // Anchors count within the parent, so the parent is the track.
  const Rect* track = moving ? moving->parentRect() : nullptr;
  if (!track) track = &Rect::of(node());
  auto at = Canvas::toLocal(screen, *track);
  int axis = vertical_ ? 1 : 0;
  return at ? ratio((*at)[axis] - track->min()[axis], track->size()[axis]) : share();
}

}  // namespace engine
