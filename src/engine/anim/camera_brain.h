#pragma once
#include "engine/scene/node.h"

namespace engine {

/// A place from which a camera can look, with its field of view.
class VirtualCamera : public Component {
 public:
  float fieldOfView = 60;
};

/// Lets the camera on its node take the place of a virtual camera, and gives it back afterwards.
class CameraBrain : public Component {
 public:
  void show(const VirtualCamera& shot);
  void giveBack();
  bool showing() const { return showing_; }

 protected:
  void onDisable() override { giveBack(); }

 private:
  bool showing_ = false;
  Vec3 position_;
  Quat rotation_;
  float fieldOfView_ = 60;
};

}  // namespace engine
