#pragma once
#include "engine/render.h"
#include "framework/Prelude.h"

/// Looks at a model from all sides: dragging turns the camera around it, the wheel zooms, the right button
/// leads back.
class AvatarCamController : public engine::Component {
 public:
  static constexpr float MIN_FOV = 12, MAX_FOV = 80;  // degrees
  static constexpr float SENSITIVITY_FOV = 8;         // degrees a notch
  static constexpr float SENSITIVITY_ANGLE = 0.05f;   // degrees a pixel

  engine::Vec3 focusPos{0, 1, 0};

 protected:
  void onStart() override;
  void onFrame() override;

 private:
  void turn(engine::Vec2 way);
  void reset();

  engine::Ref<engine::Camera> cam_;
  engine::Vec3 orgPos_;
  float orgFOV_ = 0;
  engine::Vec2 lastMousePos_;
  bool dragingCamera_ = false;
};
