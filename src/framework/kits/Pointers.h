#pragma once
#include "engine/input.h"
#include "framework/ObjectPool.h"
#include "framework/Prelude.h"
#include "framework/Singlton.h"

// Small components that turn pointer events into calls. Owners set the actions that they care for.

namespace Kiv::Game {

/// Tells a click from a long press, and how far a long press has come.
class TouchPointer : public Component, public Handles<Pointer::Down, Pointer::Up, Pointer::Exit> {
 public:
  static constexpr float ClickLimit = 0.3f;  // a longer press is no click

  Action<> OnLongPressBegin, OnLongPressEnd, OnClick;
  Action<float> OnLongPressUpdate;  // the seconds held so far, every frame
  Action<const Ref<Node>&> OnLongPressSuccess;
  float TimeToPress = 1;
  Signal<> clicked;  ///< runs `OnClick`; outsiders such as a guide hook it

  TouchPointer() {
    clicked.content({this, [this] { OnClick(); }});
  }
  void onPointer(const PointerEvent& event) override;

 protected:
  void onFrame() override;
  void onDisable() override { growing_ = succeeded_ = false; }  // no release reaches a hidden widget

 private:
  void end(bool released);

  bool growing_ = false;
  bool succeeded_ = false;
  float held_ = 0;
};

/// The same with any number of listeners, each with its own time to wait.
class TouchPointer2
    : public Component,
      public Handles<Pointer::Click, Pointer::Down, Pointer::Up, Pointer::Exit> {
 public:
  enum class TouchPointState { None, PressDown, PressUp, PressOn };

  TouchPointer2& AddClick(Action<> handler) { return add(clickHandler_, std::move(handler)); }
  TouchPointer2& RemoveClick(const Action<>& handler) { return remove(clickHandler_, handler); }

  void onPointer(const PointerEvent& event) override;

  // For scripts
  TouchPointer2& RemovePressUp(const Action<>& handler) { return remove(pressUpHandler_, handler); }
  /// In every frame of a press from its time on, with the seconds held.
  TouchPointer2& AddPressOn(Action<float> handler, float waitTime = -1);
  TouchPointer2& AddPressDown(Action<> handler) { return add(pressDownHandler_, std::move(handler)); }
  TouchPointer2& RemovePressDown(const Action<>& handler) { return remove(pressDownHandler_, handler); }
  TouchPointer2& AddPressUp(Action<> handler) { return add(pressUpHandler_, std::move(handler)); }
  /// Once for a press. Adding a handler again only changes its time.
  TouchPointer2& AddLongPress(Action<> handler, float waitTime);
  TouchPointer2& RemoveLongPress(const Action<>& handler);

 protected:
  void onFrame() override;
  void onDisable() override { state_ = TouchPointState::None; }

 private:
  struct LongPressListener {
    Action<> handler;
    float waitTime;
    bool isDone = false;
  };
  struct PressOnListener {
    Action<float> handler;
    float waitTime;
  };

  TouchPointer2& add(Signal<>& handlers, Action<> handler);
  TouchPointer2& remove(Signal<>& handlers, const Action<>& handler);

  Signal<> clickHandler_, pressDownHandler_, pressUpHandler_;
  std::vector<LongPressListener> longPressListeners_;
  std::vector<PressOnListener> pressOnListeners_;
  TouchPointState state_ = TouchPointState::None;
  float trackTime_ = 0;  // of this press
};

struct TouchPointer2Extension {
  /// Adds one where there is none.
  static Ref<TouchPointer2> GetTouchPointer(Node& node) { return node.componentOrAdd<TouchPointer2>(); }
  static Ref<TouchPointer2> GetTouchPointer(const Component& beside) {
    return GetTouchPointer(beside.node());
  }
};

/// Hands a click on with its event.
class CommEventHandler : public Component, public Handles<Pointer::Click> {
 public:
  Action<const PointerEvent&> OnClick;
  void onPointer(const PointerEvent& event) override { OnClick(event); }
};

class OnPressScript : public Component, public Handles<Pointer::Down, Pointer::Up> {
 public:
  Action<> OnPressDown, OnPressUp;
  void onPointer(const PointerEvent& event) override {
    if (event.kind == Pointer::Down) OnPressDown();
    if (event.kind == Pointer::Up) OnPressUp();
  }
};

}  // namespace Kiv::Game

namespace LumoSDK::Kits {

/// Clicks, double clicks and long presses on a model, which needs a collider.
class ModelPointer
    : public Component,
      public Handles<Pointer::Down, Pointer::Up, Pointer::Click, Pointer::Exit> {
 public:
  static constexpr float LongPressTime = 1;

  Action<> OnClick, OnPressDown, OnPressUp, OnDoubleClick, OnLongPress;
  bool ActiveLongPress = true;
  float DoubleClickTimeDelay = 0;
  Signal<> clicked;  ///< runs `OnClick`; outsiders such as a guide hook it

  ModelPointer() {
    clicked.content({this, [this] { OnClick(); }});
  }

  bool Active() const { return active_; }
  /// An inactive model lets the pointer pass.
  void Active(bool active);

  void onPointer(const PointerEvent& event) override;

 protected:
  void onStart() override;
  void onFrame() override;
  void onDisable() override { isDown_ = false; }

 private:
  void click();

  Ref<BoxCollider> collider_;
  bool active_ = false;
  bool isDown_ = false, isNew_ = false;
  double downSince_ = 0;
  bool clickedOnce_ = false;
};

enum class TouchEvent { NONE, CLICK, DOWN, UP, DRAG, DROP, DRAG_BEGIN };

/// Hands every pointer event on as one number.
class PhysicsTouchProxy
    : public Component,
      public Handles<
          Pointer::Click, Pointer::Down, Pointer::Up, Pointer::BeginDrag, Pointer::Drag, Pointer::Drop> {
 public:
  Action<TouchEvent, const PointerEvent&> OnEvent;
  void onPointer(const PointerEvent& event) override;
};

enum class TouchState { NONE, TOUCH_PRESSED, TOUCH_MOVE, TOUCH_END };

/// A finger from its first touch to its last. The pool takes it back after that.
struct TouchInfo : IPoolable {
  TouchState State = TouchState::NONE;
  int FingerId = -1;
  Vec2 BeginPosition, CurrentPosition, EndPosition;

  void ResetAndClear() override { *this = {}; }
  void Dispose() { ResetAndClear(); }

  // For scripts
  TouchState GetState() const { return State; }
  int GetFingerId() const { return FingerId; }
  Vec2 GetBeginPosition() const { return BeginPosition; }
  Vec2 GetCurrentPosition() const { return CurrentPosition; }
  Vec2 GetEndPosition() const { return EndPosition; }
};

/// Follows the fingers on the screen.
class InputKit : public Utils::Singlton<InputKit> {
 public:
  static constexpr int TAP_DISTANCE_OUT = 40;  ///< for handlers: a finger that moves further makes no tap

  // For scripts
  /// To be called once a frame: tells all fingers in the order of their arrival, those that leave once more.
  void InputUpdate(const Action<const List<Ref<TouchInfo>>&>& handler);

 private:
  List<Ref<TouchInfo>> touches_;
};

}  // namespace LumoSDK::Kits
