#pragma once
#include "assets/TimelineConfig.h"
#include "battle/actors/CameraConfig.h"
#include "battle/playback/BattleModel.h"

namespace Kiv::Battle3 {

/// Follows the player's actors to their blows, shakes, and plays the camera moves of skills.
class BattleCameraController : public MVCController {
 public:
  /// While a skill has a camera of its own, that of the effects rests. The others draw below it.
  void HideOtherCameras() { useSkillCamera(true); }
  void ShowOtherCamera() { useSkillCamera(false); }
  void OnSkillCameraComplete();

 protected:
  void OnRegister() override;

 private:
  void OnActorMove(NotifyArg& arg);
  void OnShake(NotifyArg& arg);
  void OnCameraAnimation(NotifyArg& arg);
  void useSkillCamera(bool on);

  Ref<BattleModel> battleModel;
  Ref<CameraConfig> cameraConfig;
  Ref<Node> skillCamera;
  Ref<Animator> skillAnimator;
  TaskHandle showing_;  // until the move of the skill camera ends
};

}  // namespace Kiv::Battle3
