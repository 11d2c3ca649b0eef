#pragma once
#include "engine/input/hits.h"
#include "engine/input/state.h"

namespace engine {

enum class Pointer : uint8_t {
  Down,
  Up,
  Click,
  Enter,
  Exit,
  DragPossible,  // pressed: a drag may follow
  BeginDrag,
  Drag,
  EndDrag,
  Drop,    // something that was dragged is released here
  Scroll,  // the wheel; `delta` says how far
  Submit,  // only from code
};

struct PointerEvent {
  Pointer kind = Pointer::Down;
  Vec2 position;
  Vec2 delta;  // since the last event of this finger
  Vec2 pressPosition;
  MouseButton button = MouseButton::Left;
  int finger = 0;
  Ref<Camera> camera;  // through which the node was hit; none over everything
  Ref<Node> node;      // the hit one
  /// False while the one who takes a drag is looked for: `position` and `pressPosition` tell its direction.
  /// An up with it is no tap: a drag or the system has taken the press away.
  bool dragging = false;
};

/// Implemented by components that take pointer events. An event goes to the nearest node, from the hit one
/// upwards, with a running component that wants it, and stops there.
class PointerHandler {
 public:
  virtual ~PointerHandler() = default;
  virtual bool wantsPointer(const PointerEvent& event) const = 0;
  virtual void onPointer(const PointerEvent& event) = 0;
};

/// For components that always want the same kinds: class Bell : public Component, public
/// Handles<Pointer::Click>.
template <Pointer... kinds>
class Handles : public PointerHandler {
 public:
  bool wantsPointer(const PointerEvent& event) const override { return ((event.kind == kinds) || ...); }
};

/// Hands an event on to the nearest one that wants it, from this node upwards, and answers that node.
Ref<Node> deliver(const PointerEvent& event, const Ref<Node>& node);

/// Turns what fingers do into events on nodes. Of fingers that are down together, only the first to lift
/// clicks.
class Pointers {
 public:
  static constexpr float dragDistance = 10;  // in units of the design

  void handle(const InputEvent& event);
  /// Ends all presses without a click: up, end drag, exit.
  void cancel(int finger = -1);
  void forget();
  /// As long as the gate is closed, screens may change below the finger.
  void noteClosedGate();

 private:
  struct Press : Object {
    int finger = 0;
    MouseButton button = MouseButton::Left;
    Vec2 start, last;
    Ref<Camera> camera;
    Weak<Node> hit;      // the front node below the press
    Weak<Node> pressed;  // whom the press belongs to: it gets the up
    Weak<Node> clicked;
    Weak<Node> dragged;
    bool clickable = true;
    bool dragDecided = false;  // by its first direction
    bool dragging = false;
    bool ended = false;

    PointerEvent event(Pointer kind, Vec2 position, Vec2 delta = {}) const;
  };
  struct Hover {
    int finger;
    std::vector<Weak<Node>> nodes;  // the hit one and all above it
  };

  void down(const InputEvent& input);
  void move(const InputEvent& input);
  void up(const InputEvent& input);
  void scroll(const InputEvent& input);
  void click(Press& press, const PointerEvent& event);
  void drag(Press& press, Vec2 position);
  void hover(int finger, const Hit* front, Vec2 position);

  std::vector<Ref<Press>> presses_;
  std::vector<Hover> hovers_;
  Opt<int64_t> clickFrame_;  // of the last click
};

Pointers& pointers();

/// Within these seconds a second tap at the same place belongs to the first.
inline constexpr float doubleTapTime = 0.35f;

/// Whether no tap counts there for a moment, since something else may have come into the place of the last
/// one.
bool tapsPauseAt(Vec2 position);

/// The widgets of this node have stayed and stand for something else: a cell for another row, a button for
/// the next step. The place of the last tap rests as if others had taken theirs.
void tapsMeanOther(const Node& changed);

}  // namespace engine
