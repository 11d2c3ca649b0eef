#pragma once
#include "engine/render/camera.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Stands on a camera. On a screen that is narrower than `aspect`, it sees as wide as it would on that one.
class KeepsWidth : public Component {
 public:
  float aspect = 1.7f;
  float fieldOfView = 36;  ///< on wide screens
  float lift = 0;          ///< on narrow ones, of what hangs on the camera: a share of the picture's height

  /// The field of view that shows on the narrow screen what the given one shows across the wide one.
  static float Widened(float fieldOfView, float wide, float narrow);

 protected:
  void onLateFrame() override;

 private:
  void raiseStage(float share);

  bool isWidened_ = false;
};

}  // namespace Kiv::UI
