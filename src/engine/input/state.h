#pragma once
#include <deque>
#include <string>
#include <vector>

#include "engine/core/containers.h"
#include "engine/core/numbers.h"

namespace engine {

enum class MouseButton : uint8_t { Left, Right, Middle };

/// Keys that mean something to the engine; letters come as text.
enum class Key : uint8_t {
  Back,  // escape, and the back button of a phone
  Enter,
  Tab,
  Backspace,
  Delete,
  Left,
  Right,
  Up,
  Down,
  Home,
  End,
  SelectAll,
  Copy,
  Cut,
  Paste,
};

/// What the window reports. Positions are pixels from the lower left corner.
struct InputEvent {
  enum class Kind : uint8_t {
    Down,
    Move,
    Up,
    Cancel,  // the device took the finger away, or with finger -1 all of them
    Wheel,
    Key,  // again while it is held
    Text,
    Composition,  // what an input method has so far
  };
  Kind kind;
  int finger = 0;  // 0 is the mouse, touches count from 1
  MouseButton button = MouseButton::Left;
  Vec2 position;
  Vec2 wheel;
  engine::Key key{};
  bool shift = false;
  std::string text;
};

struct Touch {
  enum class Phase : uint8_t { Began, Moved, Stationary, Ended, Canceled };
  int id = 0;
  Phase phase = Phase::Began;
  Vec2 position;
  Vec2 delta;  // since the last frame
};

struct KeyPress {
  Key key;
  bool shift = false;
};

/// Fingers, mouse and keys as they are in this frame. No gate closes them.
class InputState {
 public:
  /// The primary pointer is the first finger, or the mouse while there is none.
  bool pressed() const;  // in this frame
  bool held() const;
  bool released() const;  // in this frame
  Vec2 position() const;

  /// All fingers on the screen; the mouse is one while its left button is held.
  const List<Touch>& touches() const { return touches_; }
  bool pressed(MouseButton button) const { return mouse(button).pressed; }
  bool held(MouseButton button) const { return mouse(button).held; }
  bool released(MouseButton button) const { return mouse(button).released; }
  Vec2 wheel() const { return wheel_; }

  const std::vector<KeyPress>& keys() const { return keys_; }
  bool backPressed() const;
  const std::string& typed() const { return typed_; }
  /// The unfinished word of an input method, to be shown where it will stand.
  const std::string& composition() const { return composition_; }
  Vec3 gyroscope() const { return {}; }

  /// Where text is being typed; the window shows keyboard and input method while this is set.
  struct TextArea {
    Vec2 position, size;
  };
  Opt<TextArea> textArea;

  /// For the window: events wait for the next frame's first stage.
  void feed(InputEvent event) { waiting_.push_back(std::move(event)); }
  /// For tests and for quitting.
  void reset();

 private:
  friend struct InputFrame;
  struct ButtonState {
    bool pressed = false, held = false, released = false;
  };

  const ButtonState& mouse(MouseButton button) const { return mouse_[size_t(button)]; }
  bool isRepeated(const InputEvent& event) const;
  void apply(const InputEvent& event);
  void applyTouch(const InputEvent& event);
  void endFrame();
  Touch* find(int finger);

  std::deque<InputEvent> waiting_;
  List<Touch> touches_;
  std::vector<int> changed_;  // fingers that came or went in this frame
  ButtonState mouse_[3];
  Vec2 mousePosition_;
  Vec2 wheel_;
  std::vector<KeyPress> keys_;
  std::string typed_, composition_;
};

InputState& input();

}  // namespace engine
