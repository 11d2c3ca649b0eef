#pragma once
#include "engine/ui.h"
#include "framework/Prelude.h"

namespace Kiv::Battle3 {

enum class Direction : int { Left = 0, Right = 1 };

/// Notices quick swipes to the side, wherever they begin.
class BattleFinger : public Component {
 public:
  enum class InputState : int { None = 0, Dragging = 3 };

  float swapTimeout = 0.3f;  ///< seconds that a swipe may take; a faster battle wants faster ones
  float swapDistance = 50;   ///< canvas units that it must reach
  Action<Direction> onSwap;

 protected:
  void onFrame() override;
  void onDisable() override { state_ = InputState::None; }

 private:
  void follow();

  InputState state_ = InputState::None;
  Vec2 startPos_;
  double startTime_ = 0;
};

}  // namespace Kiv::Battle3

namespace Kiv::Battle {

/// Tells a tap on a model from dragging it.
class BattlePopUpPointer : public Component, public Handles<Pointer::Down, Pointer::Up, Pointer::Drag> {
 public:
  Action<const Ref<Node>&, const PointerEvent&> OnDragUpdate, OnDragEnd;
  Action<const Ref<Node>&, Vec3> OnDragBegin;  ///< with the place in the world that was pressed
  Action<const Ref<Node>&> OnClick;

  void onPointer(const PointerEvent& event) override;

 protected:
  void onStart() override;
  void onDestroy() override;

 private:
  static constexpr float PRESS_TIME = 0.3f;
  void press(const PointerEvent& event);
  void beginDrag(Vec3 place);

  bool waitDrag_ = false;
  TimerHandle waiting_;
  Ref<BoxCollider> collider_;
};

}  // namespace Kiv::Battle
