#include "engine/input/pointer.h"

#include <glm/geometric.hpp>

#include "engine/core/log.h"
#include "engine/input/gate.h"
#include "engine/loop/clock.h"

namespace engine {

namespace {

/// Tells all components of the node that want the event; false when there is none.
bool tell(Node& node, const PointerEvent& event) {
  bool taken = false;
  auto components = node.components();  // a handler may add or destroy some
  for (const Ref<Component>& component : components) {
    auto* handler = dynamic_cast<PointerHandler*>(component.get());
    if (!handler || !component->running() || !handler->wantsPointer(event)) continue;
    taken = true;
    guard(component.raw(), "onPointer", [&] { handler->onPointer(event); });
  }
  return taken;
}

void tell(const Weak<Node>& node, const PointerEvent& event) {
  if (Ref<Node> alive = node.lock()) tell(*alive, event);
}

bool wants(const Node& node, const PointerEvent& event) {
  for (const Ref<Component>& component : node.components()) {
    auto* handler = dynamic_cast<PointerHandler*>(component.get());
    if (handler && component->running() && handler->wantsPointer(event)) return true;
  }
  return false;
}

/// Who would get this event.
Ref<Node> takerOf(PointerEvent event, Pointer kind, const Ref<Node>& from) {
  event.kind = kind;
  for (Node* node = from.get(); node; node = node->parentOrNull())
    if (!node->doomed() && wants(*node, event)) return node;
  return {};
}

float pixelsPerUnit() { return widgetHits() ? widgetHits()->pixelsPerUnit() : 1; }

/// A tap is meant for what lay below the finger when it was decided. So the second half of a double tap does
/// not reach what has come into the place of the first one; and behind a closed gate, where screens change,
/// that place rests until a moment after the gate has opened.
struct LastClick {
  Vec2 position{0};
  double time = -1;
  Weak<Node> taker;
  double closedAt = -1;  // the gate, the last time

  bool isAt(Vec2 place) const {
    return time >= 0 && glm::distance(place, position) < 2 * Pointers::dragDistance * pixelsPerUnit();
  }
  bool isContinuedBy(const PointerEvent& press, const Ref<Node>& takerNow) const {
    return isAt(press.position) && takerNow && rests(takerNow);
  }
  bool rests(const Ref<Node>& takerNow) const {
    constexpr float longest = 0.8f;  // from the moment in which something else shows
    bool isOther = taker.lock() != takerNow;
    if (closedAt < time) return isOther && clock().realTime - time < doubleTapTime;
    return clock().realTime - closedAt < (isOther ? longest : doubleTapTime);
  }
} lastClick;

const Hit* frontOf(const std::vector<Hit>& hits) { return hits.empty() ? nullptr : &hits.front(); }

}  // namespace

void Pointers::noteClosedGate() { lastClick.closedAt = clock().realTime; }

void tapsMeanOther(const Node& changed) {
  Ref<Node> taker = lastClick.taker.lock();
  const Node* above = taker.get();
  while (above && above != &changed) above = above->parentOrNull();
  if (!above) return;
  lastClick.taker = {};
  lastClick.closedAt = clock().realTime;
}

bool tapsPauseAt(Vec2 position) {
  if (!lastClick.isAt(position)) return false;
  std::vector<Hit> hits = hitsAt(position);
  Ref<Node> taker = hits.empty() ? nullptr : takerOf({}, Pointer::Click, hits.front().node);
  return taker && lastClick.rests(taker);
}

Pointers& pointers() {
  static auto& pointers = *new Pointers;
  return pointers;
}

Ref<Node> deliver(const PointerEvent& event, const Ref<Node>& node) {
  Ref<Node> taker = takerOf(event, event.kind, node);
  if (taker) tell(*taker, event);
  return taker;
}

void Pointers::handle(const InputEvent& event) {
  using Kind = InputEvent::Kind;
  if (event.kind == Kind::Cancel) return cancel(event.finger);
  bool ours = event.kind <= Kind::Up || event.kind == Kind::Wheel;
  if (!ours || gate().closed()) return;
  switch (event.kind) {
    case Kind::Down:
      return down(event);
    case Kind::Move:
      return move(event);
    case Kind::Up:
      return up(event);
    default:
      return scroll(event);
  }
}

PointerEvent Pointers::Press::event(Pointer kind, Vec2 position, Vec2 delta) const {
  return {
      .kind = kind,
      .position = position,
      .delta = delta,
      .pressPosition = start,
      .button = button,
      .finger = finger,
      .camera = camera,
      .node = hit.lock(),
      .dragging = dragging};
}

void Pointers::down(const InputEvent& input) {
  std::vector<Hit> hits = hitsAt(input.position);
  const Hit* front = frontOf(hits);
  hover(input.finger, front, input.position);
  if (!front || gate().closed()) return;

  auto press = make<Press>();
  press->finger = input.finger;
  press->button = input.button;
  press->start = press->last = input.position;
  press->camera = front->camera;
  press->hit = front->node;
  press->clickable = !clickFrame_ || *clickFrame_ != clock().frame;
  PointerEvent event = press->event(Pointer::Down, input.position);
  press->clicked = takerOf(event, Pointer::Click, front->node);
  presses_.push_back(press);
  if (lastClick.isContinuedBy(event, press->clicked.lock())) {
    press->clickable = false;  // but it may become a drag
  } else {
    press->pressed = takerOf(event, Pointer::Down, front->node);
    if (!press->pressed) press->pressed = press->clicked;
    deliver(event, front->node);
  }
  event.kind = Pointer::DragPossible;
  if (!press->ended) deliver(event, front->node);
}

void Pointers::move(const InputEvent& input) {
  hover(input.finger, frontOf(hitsAt(input.position)), input.position);
  auto presses = presses_;
  for (const Ref<Press>& press : presses)
    if (press->finger == input.finger && !press->ended) drag(*press, input.position);
}

void Pointers::drag(Press& press, Vec2 position) {
  Vec2 delta = position - std::exchange(press.last, position);
  if (!press.dragging) {
    if (press.dragDecided || glm::distance(position, press.start) < dragDistance * pixelsPerUnit()) return;
    press.dragDecided = true;
    Ref<Node> taker = takerOf(press.event(Pointer::Drag, position, delta), Pointer::Drag, press.hit);
    if (!taker) return;
    if (!press.pressed) {  // it began where a second tap was left out: who takes the drag hears all of it
      press.pressed = taker;
      tell(press.pressed, press.event(Pointer::Down, press.start));
    }
    press.dragged = taker;
    press.dragging = true;
    press.clickable = false;
    if (press.pressed.lock() != taker)
      tell(std::exchange(press.pressed, {}), press.event(Pointer::Up, position));
    if (!press.ended) tell(press.dragged, press.event(Pointer::BeginDrag, position, delta));
  }
  if (!press.ended) tell(press.dragged, press.event(Pointer::Drag, position, delta));
}

void Pointers::up(const InputEvent& input) {
  std::vector<Hit> hits = hitsAt(input.position);
  const Hit* front = frontOf(hits);
  Ref<Node> below = front ? front->node : nullptr;
  auto found = std::ranges::find_if(presses_, [&](const Ref<Press>& press) {
    return press->finger == input.finger && press->button == input.button;
  });
  if (found != presses_.end()) {
    Ref<Press> press = *found;
    presses_.erase(found);
    auto event = [&](Pointer kind) {
      return press->event(kind, input.position, input.position - press->last);
    };
    tell(press->pressed, event(Pointer::Up));
    // whoever closed the gate meanwhile wants neither
    if (press->clickable && press->clicked && !gate().closed()) {
      if (takerOf(event(Pointer::Click), Pointer::Click, below) == press->clicked.lock())
        click(*press, event(Pointer::Click));
    } else if (press->dragging && !gate().closed()) {
      deliver(event(Pointer::Drop), below);
    }
    if (press->dragging) tell(press->dragged, event(Pointer::EndDrag));
  }
  if (input.finger != 0)
    hover(input.finger, nullptr, input.position);
  else if (!gate().closed())
    hover(0, front, input.position);
}

/// What a click sets off closes the gate only a frame later.
void Pointers::click(Press& press, const PointerEvent& event) {
  clickFrame_ = clock().frame;
  lastClick = {.position = event.position, .time = clock().realTime, .taker = press.clicked};
  for (const Ref<Press>& other : presses_) other->clickable = false;
  tell(press.clicked, event);
}

void Pointers::scroll(const InputEvent& input) {
  std::vector<Hit> hits = hitsAt(input.position);
  if (hits.empty()) return;
  deliver(
      {.kind = Pointer::Scroll,
       .position = input.position,
       .delta = input.wheel,
       .pressPosition = input.position,
       .camera = hits[0].camera,
       .node = hits[0].node},
      hits[0].node);
}

void Pointers::cancel(int finger) {
  std::vector<Ref<Press>> ended;
  std::erase_if(presses_, [&](const Ref<Press>& press) {
    if (finger >= 0 && press->finger != finger) return false;
    press->ended = true;
    ended.push_back(press);
    return true;
  });
  for (const Ref<Press>& press : ended) {
    PointerEvent up = press->event(Pointer::Up, press->last);
    up.dragging = true;  // as where a drag takes the press away: it was no tap
    tell(press->pressed, up);
    if (press->dragging) tell(press->dragged, press->event(Pointer::EndDrag, press->last));
  }
  for (size_t i = 0; i < hovers_.size(); ++i)
    if (finger < 0 || hovers_[i].finger == finger) hover(hovers_[i].finger, nullptr, input().position());
}

void Pointers::forget() {
  for (const Ref<Press>& press : presses_) press->ended = true;
  presses_.clear();
  clickFrame_ = {};
  lastClick = {};
  hovers_.clear();
}

void Pointers::hover(int finger, const Hit* front, Vec2 position) {
  std::vector<Weak<Node>> now;
  for (Node* node = front ? front->node.get() : nullptr; node; node = node->parentOrNull())
    now.push_back(node);
  auto found = std::ranges::find(hovers_, finger, &Hover::finger);
  if (found == hovers_.end()) found = hovers_.insert(found, {finger, {}});
  std::vector<Weak<Node>> before = std::exchange(found->nodes, now);

  PointerEvent event{.position = position, .pressPosition = position, .finger = finger};
  if (front) {
    event.camera = front->camera;
    event.node = front->node;
  }
  auto tellOthers =
      [&](Pointer kind, const std::vector<Weak<Node>>& nodes, const std::vector<Weak<Node>>& both) {
        event.kind = kind;
        for (const Weak<Node>& node : nodes)
          if (std::ranges::find(both, node) == both.end()) tell(node, event);
      };
  tellOthers(Pointer::Exit, before, now);
  tellOthers(Pointer::Enter, now, before);
}

}  // namespace engine
