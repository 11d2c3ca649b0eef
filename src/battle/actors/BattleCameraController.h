#pragma once
#include "assets/TimelineConfig.h"
#include "battle/actors/BattleField.h"
#include "battle/actors/CameraConfig.h"
#include "battle/playback/BattleModel.h"

namespace Kiv::Battle3 {

/// Follows the player's actors to their blows, shakes, and plays the camera moves of skills.
class BattleCameraController : public MVCController {
 protected:
  void OnRegister() override;

 private:
  void Follow(const AvatarInfo& mover, int targetId);
  void Shake(const TimelineEventShakeCamera& event);
  void PlayCameraAnimation(const Ref<AvatarInfo>& caster, const TimelineEventCameraAnimation& event);
  Task<> Show(Ref<Animator> animator);
  /// The other cameras rest while a skill has its own.
  void UseSkillCamera(bool on);

  Ref<BattleModel> battleModel;
  Ref<CameraConfig> cameraConfig;
  Ref<Node> skillCamera;
  Ref<Object> showing_;  // the newest move of the skill camera
};

}  // namespace Kiv::Battle3
