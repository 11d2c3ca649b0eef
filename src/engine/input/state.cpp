/*
 * Turns the window's queued events into a picture of the input that can be read for one frame. At
 * the Events stage each waiting event is first applied to the state and then handed to the
 * pointers, so handlers already see its effect. The FrameEnd stage wipes presses, releases, wheel,
 * keys and typed text; held buttons, living touches, mouse position and composition carry over.
 */
#include "engine/input/state.h"

#include <algorithm>

#include "engine/input/gate.h"
#include "engine/input/pointer.h"
#include "engine/loop/frame.h"

namespace engine {

/// The two moments of a frame at which input changes.
struct InputFrame {
  static void begin() {
    InputState& state = input();
    // Stops at the first event that must wait and leaves those behind it queued too, so their
    // order is kept. With a down and an up of finger 1 in the queue, the down is applied now and
    // the up in the next frame, once `changed_` is empty again.
    while (!state.waiting_.empty() && !waits(state.waiting_.front())) {
      InputEvent event = std::move(state.waiting_.front());
      state.waiting_.pop_front();
      state.apply(event);
      pointers().handle(event);
    }
  }
  static void end() {
    input().endFrame();
    if (gate().closed()) pointers().noteClosedGate();
  }

 private:
  // A tap may begin and end between two frames. Its end then waits for the next one, so that whoever looks
  // once a frame sees both. A key that follows letters waits, too: those who type read the keys first.
  static bool waits(const InputEvent& event) {
    bool followsLetters = event.kind == InputEvent::Kind::Key && !input().typed_.empty();
    return followsLetters || input().isRepeated(event);
  }
};

// The first call binds both stages; until then no event is applied. The object is never deleted,
// so it stays usable while other statics are destroyed.
InputState& input() {
  static auto& state = *[] {
    stage(Stage::Events).add([] { InputFrame::begin(); });
    stage(Stage::FrameEnd).add([] { InputFrame::end(); });
    return new InputState;
  }();
  return state;
}

void InputState::reset() {
  *this = {};
  pointers().forget();
}

bool InputState::pressed() const {
  return !touches_.empty() ? touches_[0].phase == Touch::Phase::Began : pressed(MouseButton::Left);
}

bool InputState::held() const {
  if (touches_.empty()) return held(MouseButton::Left);
  return touches_[0].phase != Touch::Phase::Ended && touches_[0].phase != Touch::Phase::Canceled;
}

// An ended touch stays in the list until the frame ends, so a release can be seen for that one
// frame.
bool InputState::released() const { return !touches_.empty() && !held(); }

Vec2 InputState::position() const { return touches_.empty() ? mousePosition_ : touches_[0].position; }

bool InputState::backPressed() const {
  return std::ranges::any_of(keys_, [](const KeyPress& press) { return press.key == Key::Back; });
}

bool InputState::isRepeated(const InputEvent& event) const {
  bool changes = event.kind == InputEvent::Kind::Down || event.kind == InputEvent::Kind::Up;
  // Buttons are 0 to 2, so four numbers a finger keep the pairs apart: the middle button of the
  // mouse is 2, the left one of finger 1 is 4.
  return changes && std::ranges::find(changed_, event.finger * 4 + int(event.button)) != changed_.end();
}

void InputState::apply(const InputEvent& event) {
  using Kind = InputEvent::Kind;
  // Relies on Down, Move and Up being the first kinds.
  if (event.finger == 0 && event.kind <= Kind::Up) mousePosition_ = event.position;
  switch (event.kind) {
    case Kind::Wheel:
      wheel_ += event.wheel;
      return;
    case Kind::Key:
      keys_.push_back({event.key, event.shift});
      return;
    case Kind::Text:
      typed_ += event.text;
      composition_.clear();
      return;
    case Kind::Composition:
      composition_ = event.text;
      return;
    case Kind::Down:
    case Kind::Up: {
      bool down = event.kind == Kind::Down;
      changed_.push_back(event.finger * 4 + int(event.button));
      if (event.finger == 0) {
        ButtonState& button = mouse_[size_t(event.button)];
        (down ? button.pressed : button.released) = true;
        button.held = down;
      }
      break;
    }
    case Kind::Cancel:
      // The new value also clears `held` and `pressed`; a button that was not held reports no
      // release.
      for (ButtonState& button : mouse_)
        if (event.finger <= 0 && button.held) button = {.released = true};
      break;
    case Kind::Move:
      break;
  }
  if (event.finger != 0 || event.button == MouseButton::Left) applyTouch(event);
}

void InputState::applyTouch(const InputEvent& event) {
  using Kind = InputEvent::Kind;
  if (event.kind == Kind::Cancel) {
    for (Touch& touch : touches_)
      if (event.finger < 0 || touch.id == event.finger) touch.phase = Touch::Phase::Canceled;
    return;
  }
  Touch* touch = find(event.finger);
  if (event.kind == Kind::Down && !touch) {
    touches_.add({.id = event.finger, .phase = Touch::Phase::Began, .position = event.position, .delta = {}});
  } else if (touch) {
    // Several moves in a frame add up: from 10 to 13 to 18 gives 8. A touch that began in this
    // frame stays Began when it moves, so `pressed` still sees it.
    touch->delta += event.position - touch->position;
    touch->position = event.position;
    if (event.kind == Kind::Up) touch->phase = Touch::Phase::Ended;
    if (event.kind == Kind::Move && touch->phase == Touch::Phase::Stationary)
      touch->phase = Touch::Phase::Moved;
  }
}

void InputState::endFrame() {
  // Ended and Canceled must stay the last phases for this comparison, as for the one in `find`.
  touches_.removeWhere([](const Touch& touch) { return touch.phase >= Touch::Phase::Ended; });
  for (Touch& touch : touches_) {
    touch.phase = Touch::Phase::Stationary;
    touch.delta = {};
  }
  for (ButtonState& button : mouse_) button.pressed = button.released = false;
  changed_.clear();
  wheel_ = {};
  keys_.clear();
  typed_.clear();
}

Touch* InputState::find(int finger) {
  for (Touch& touch : touches_)
    if (touch.id == finger && touch.phase < Touch::Phase::Ended) return &touch;
  return nullptr;
}

}  // namespace engine
