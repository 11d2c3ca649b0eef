/*
 * Moves a camera around focusPos by mouse. onStart remembers the first position and field of view
 * for reset.
 */
#include "assets/for_scripts/AvatarCamController.h"

#include "engine/core/class_tables.h"
#include "engine/input.h"

ENGINE_CLASS(AvatarCamController, (engine::Component), (focusPos))

using namespace engine;

void AvatarCamController::onStart() {
  cam_ = node().component<Camera>();
  orgPos_ = node().localPosition();
  orgFOV_ = cam_->fieldOfView;
  node().lookAt(focusPos);
}

void AvatarCamController::onFrame() {
  const InputState& now = input();
  if (now.pressed()) {
    dragingCamera_ = true;
    // Starting from the current place makes the first turn of a drag zero instead of a jump.
    lastMousePos_ = now.position();
  } else if (now.released()) {
    dragingCamera_ = false;
  } else if (now.released(MouseButton::Right)) {
    reset();
  }
  if (float notches = now.wheel().y; notches != 0) {
    // One notch takes 40 degrees to 32; from 16 it stops at 12.
    cam_->fieldOfView = std::clamp(cam_->fieldOfView - notches * SENSITIVITY_FOV, MIN_FOV, MAX_FOV);
    node().lookAt(focusPos);
  }
  if (dragingCamera_) turn(now.position() - std::exchange(lastMousePos_, now.position()));
}

void AvatarCamController::turn(Vec2 way) {
  // Dragging 100 pixels sideways turns 7.5 degrees, 100 pixels upright 5.
  node().turnAround(focusPos, {0, 1, 0}, way.x * 1.5f * SENSITIVITY_ANGLE);
  node().turnAround(focusPos, {1, 0, 0}, way.y * SENSITIVITY_ANGLE);
  node().lookAt(focusPos);
}

void AvatarCamController::reset() {
  node().setLocalPosition(orgPos_);
  cam_->fieldOfView = orgFOV_;
  // Comes after the move, since the direction depends on the position.
  node().lookAt(focusPos);
}
