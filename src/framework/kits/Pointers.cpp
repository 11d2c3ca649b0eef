/*
 * Turns pointer events and frame times into clicks, double clicks, long presses and finger
 * records. The press components note a press in `onPointer` and measure it in `onFrame`, so a long
 * press is reported while the finger is still down. Flags then decide whether the release still
 * counts. `InputKit` works without events: it compares the current touches with its own list at
 * each call.
 */
#include "framework/kits/Pointers.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Game::TouchPointer, (), (TimeToPress))
ENGINE_CLASS(Kiv::Game::TouchPointer2, (), ())
ENGINE_CLASS(Kiv::Game::CommEventHandler, (), ())
ENGINE_CLASS(Kiv::Game::OnPressScript, (), ())
ENGINE_CLASS(LumoSDK::Kits::ModelPointer, (), (ActiveLongPress, DoubleClickTimeDelay))
ENGINE_CLASS(LumoSDK::Kits::PhysicsTouchProxy, (), ())

/// At most so much counts of the frame in which a press comes: it began before the press, and may be a slow
/// one.
constexpr float usualFrame = 1 / 30.f;

namespace Kiv::Game {

void TouchPointer::onPointer(const PointerEvent& event) {
  // Every event but a press ends one, and only a release without dragging may become a click;
  // leaving the widget never does.
  if (event.kind != Pointer::Down) return end(event.kind == Pointer::Up && !event.dragging);
  OnLongPressBegin();
  held_ = 0;
  growing_ = true;
}

void TouchPointer::onFrame() {
  if (!growing_) return;
  // Zero marks the first frame of a press: if that frame took 0.2 s, only 1/30 s counts. Later
  // frames count in full.
  held_ += held_ > 0 ? clock().realDelta : std::min(clock().realDelta, usualFrame);
  OnLongPressUpdate(held_);
  if (held_ < TimeToPress || succeeded_) return;
  succeeded_ = true;
  OnLongPressSuccess(Ref<Node>(&node()));
}

void TouchPointer::end(bool released) {
  // `growing_` is already false when the pointer left before the release, so no click follows. A
  // press of 0.5 s with `TimeToPress` 1 is neither click nor long press.
  if (released && growing_ && held_ < ClickLimit) clicked();
  held_ = 0;
  growing_ = succeeded_ = false;
  OnLongPressEnd();
}

namespace {

template <class Listener, class Handler>
void listen(std::vector<Listener>& listeners, Handler handler, float waitTime) {
  auto known = std::ranges::find(listeners, handler, &Listener::handler);
  if (known == listeners.end())
    listeners.push_back({std::move(handler), waitTime});
  else
    known->waitTime = waitTime;
}

}  // namespace

TouchPointer2& TouchPointer2::add(Signal<>& handlers, Action<> handler) {
  handlers.add(std::move(handler));
  return *this;
}

TouchPointer2& TouchPointer2::remove(Signal<>& handlers, const Action<>& handler) {
  handlers.remove(handler);
  return *this;
}

TouchPointer2& TouchPointer2::AddLongPress(Action<> handler, float waitTime) {
  listen(longPressListeners_, std::move(handler), waitTime);
  return *this;
}

TouchPointer2& TouchPointer2::RemoveLongPress(const Action<>& handler) {
  // Emptied, not erased: a handler may call this while `onFrame` walks the list by position, and
  // erasing would shift the entries. `onFrame` sweeps out the empty ones after its loop.
  for (auto& known : longPressListeners_)
    if (known.handler == handler) known.handler = {};
  return *this;
}

TouchPointer2& TouchPointer2::AddPressOn(Action<float> handler, float waitTime) {
  listen(pressOnListeners_, std::move(handler), waitTime);
  return *this;
}

void TouchPointer2::onPointer(const PointerEvent& event) {
  // A click returns early and leaves the state of the press alone.
  if (event.kind == Pointer::Click) return clickHandler_();
  state_ = event.kind == Pointer::Down ? TouchPointState::PressOn : TouchPointState::None;
  if (event.kind == Pointer::Up) pressUpHandler_();
  if (event.kind != Pointer::Down) return;
  trackTime_ = 0;
  for (auto& listener : longPressListeners_) listener.isDone = false;
  pressDownHandler_();
}

/// By position, since a handler may add listeners.
void TouchPointer2::onFrame() {
  if (state_ != TouchPointState::PressOn) return;
  trackTime_ += clock().realDelta;
  for (size_t i = 0; i < longPressListeners_.size(); ++i) {
    auto& listener = longPressListeners_[i];
    // The mark is set before the call and only once the time is reached, so the handler runs once
    // until the next press clears it.
    if (trackTime_ >= listener.waitTime && !std::exchange(listener.isDone, true)) listener.handler();
  }
  std::erase_if(longPressListeners_, [](const auto& listener) { return !listener.handler; });
  // The default wait of -1 is met from the first frame on; with 0.5 the calls begin once
  // `trackTime_` reaches it.
  for (size_t i = 0; i < pressOnListeners_.size(); ++i)
    if (trackTime_ >= pressOnListeners_[i].waitTime) pressOnListeners_[i].handler(trackTime_);
}

}  // namespace Kiv::Game

namespace LumoSDK::Kits {

void ModelPointer::onStart() {
  collider_ = node().componentBelow<BoxCollider>();
  // `active_` starts as false so that this call passes the early return and enables the collider.
  Active(true);
}

void ModelPointer::Active(bool active) {
  if (active == active_) return;
  active_ = active;
  if (collider_) collider_->setEnabled(active);
}

void ModelPointer::onPointer(const PointerEvent& event) {
  switch (event.kind) {
    case Pointer::Down:
      OnPressDown();
      downSince_ = clock().time;
      isDown_ = isNew_ = true;
      break;
    case Pointer::Up:
      // `isDown_` stays set here because the click that follows needs it. After a long press it is
      // false, so neither call is made.
      if (isDown_) OnPressUp();
      break;
    case Pointer::Click:
      if (active_ && isDown_) click();
      isDown_ = false;
      break;
    default:
      isDown_ = false;
  }
}

void ModelPointer::click() {
  clicked();
  if (!OnDoubleClick) return;
  // The first click finds false, leaves true and starts the timer. A second one before the timer
  // fires finds true, resets it and counts as double.
  if (std::exchange(clickedOnce_, !clickedOnce_)) return OnDoubleClick();
  timer(this, DoubleClickTimeDelay, {this, [this] { clickedOnce_ = false; }});
}

void ModelPointer::onFrame() {
  // In the first frame after a press the start moves up to at most 1/30 s ago: pressed at 10.0 and
  // seen at 10.5, it becomes about 10.47.
  if (std::exchange(isNew_, false)) downSince_ = std::max(downSince_, clock().time - usualFrame);
  if (!isDown_ || !OnLongPress || !ActiveLongPress || clock().time - downSince_ <= LongPressTime) return;
  isDown_ = false;  // no click follows
  OnLongPress();
}

void PhysicsTouchProxy::onPointer(const PointerEvent& event) {
  static const std::map<Pointer, TouchEvent> numbers = {
      {Pointer::Click, TouchEvent::CLICK}, {Pointer::Down, TouchEvent::DOWN},
      {Pointer::Up, TouchEvent::UP},       {Pointer::BeginDrag, TouchEvent::DRAG_BEGIN},
      {Pointer::Drag, TouchEvent::DRAG},   {Pointer::Drop, TouchEvent::DROP}};
  // `at` throws for a kind that is not in the table, so a kind added to `Handles` needs an entry
  // there too.
  OnEvent(numbers.at(event.kind), event);
}

void InputKit::InputUpdate(const Action<const List<Ref<TouchInfo>>&>& handler) {
  for (const Touch& touch : input().touches()) {
    auto known = touches_.find([&](auto& info) { return info->FingerId == touch.id; });
    // Only a beginning touch makes a record; a finger first seen in a later phase is passed over.
    if (!known && touch.phase == Touch::Phase::Began) {
      known = touches_.add(ObjectPool::Instance()->GetObjectInstance<TouchInfo>());
      known->State = TouchState::TOUCH_PRESSED;
      known->FingerId = touch.id;
      known->BeginPosition = touch.position;
    }
    if (!known) continue;
    known->CurrentPosition = touch.position;
    if (touch.phase == Touch::Phase::Moved) known->State = TouchState::TOUCH_MOVE;
    if (touch.phase != Touch::Phase::Ended) continue;
    known->State = TouchState::TOUCH_END;
    known->EndPosition = touch.position;
  }
  // With no touches left, records whose end was never seen are closed as well.
  if (input().touches().empty())
    for (auto& info : touches_) info->State = TouchState::TOUCH_END;
  handler(touches_);
  auto hasEnded = [](const Ref<TouchInfo>& info) { return info->State == TouchState::TOUCH_END; };
  // Taken out before the records go back to the pool, since a reset record has the state `NONE`
  // and would no longer be found for removal. Handlers must not keep a record beyond its
  // `TOUCH_END`.
  auto ended = touches_.where(hasEnded);
  touches_.removeWhere(hasEnded);
  for (const auto& info : ended) ObjectPool::Instance()->ReturnObject(info);
}

}  // namespace LumoSDK::Kits
