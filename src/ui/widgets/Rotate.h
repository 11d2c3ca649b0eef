#pragma once
#include "engine/scene.h"
#include "framework/Prelude.h"

/// Spins its node about the upright axis.
class Rotate : public engine::Component {
 public:
  static constexpr float SPEED = 100;  // degrees a second

  engine::Vec3 angle;

 protected:
  void onStart() override;
  void onFrame() override;
};
