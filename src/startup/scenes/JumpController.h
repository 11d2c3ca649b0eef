#pragma once
#include "core/IJumpController.h"
#include "framework/mvc/MVCComponents.h"
#include "startup/scenes/JumpPointConfig.h"

namespace Kiv::Controllers {

/// Brings the player to a place that the tables name: a scene, and a screen in it.
class JumpController : public MVCController, public IJumpController {
 public:
  void Jump(const Ref<ConfigJumpPoint>& target) override;
  /// Opens its screen in the scene that is shown.
  void Jump2UI(const Ref<ConfigJumpPoint>& target);

 protected:
  void OnRegister() override;

 private:
  void OnJump(NotifyArg& arg);
  void OnSceneChanged(NotifyArg& arg);

  Ref<JumpPointConfig> config = make<JumpPointConfig>();
  Ref<ConfigJumpPoint> underWay_;  // whose scene has been asked for
};

}  // namespace Kiv::Controllers
