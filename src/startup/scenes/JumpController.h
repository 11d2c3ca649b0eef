#pragma once
#include "config/Missions.h"
#include "framework/mvc/MVCComponents.h"
#include "framework/Prelude.h"

namespace Kiv::Controllers {

/// Brings the player to a place that the tables name: a scene, and a screen in it.
class JumpController : public MVCController {
 public:
  /// Without asking whether the player may go there.
  void Jump(const Ref<ConfigJumpPoint>& target);

 protected:
  void OnRegister() override;

 private:
  void OnJump(NotifyArg& arg);
  void Jump2UI(const Ref<ConfigJumpPoint>& target);
  Task<> jumpWhenThere(Ref<ConfigJumpPoint> target, const ClassInfo* scene);
};

}  // namespace Kiv::Controllers
