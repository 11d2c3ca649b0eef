/*
 * Puts a camera in the place of virtual ones and returns it to where it stood before the first.
 */
#include "engine/anim/camera_brain.h"

#include "engine/core/class_tables.h"
#include "engine/render/camera.h"

namespace engine {

void CameraBrain::show(const VirtualCamera& shot) {
  auto camera = node().component<Camera>();
  // Only the first show saves the placement; later ones would save a virtual camera's.
  if (!showing_) {
    showing_ = true;
    position_ = node().position();
    rotation_ = node().rotation();
    if (camera) fieldOfView_ = camera->fieldOfView;
  }
  node().setPosition(shot.node().position());
  node().setRotation(shot.node().rotation());
  if (camera) camera->fieldOfView = shot.fieldOfView;
}

void CameraBrain::giveBack() {
  // Clearing the flag here makes a second call, as from onDisable, do nothing.
  if (!std::exchange(showing_, false) || !nodeOrNull()) return;
  node().setPosition(position_);
  node().setRotation(rotation_);
  if (auto camera = node().component<Camera>()) camera->fieldOfView = fieldOfView_;
}

}  // namespace engine

ENGINE_CLASS(engine::VirtualCamera, (engine::Component), (fieldOfView))
ENGINE_CLASS(engine::CameraBrain, (engine::Component), ())
