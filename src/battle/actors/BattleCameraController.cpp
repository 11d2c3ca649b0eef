/*
 * Answers three battle messages with the cameras. A move by the host team glides the field camera
 * nearer or back, and a shake event shakes the scene camera. A skill's camera animation plays on
 * one borrowed camera, which is kept for later skills and hung on the caster. While it shows, the
 * cameras named CameraFx are disabled, and a delayed task puts them back.
 */
#include "battle/actors/BattleCameraController.h"

#include "assets/ActorAssetProvider.h"
#include "assets/Addresses.h"
#include "battle/actors/AvatarView.h"
#include "battle/playback/BattleMsgID.h"

namespace Kiv::Battle3 {

void BattleCameraController::OnRegister() {
  battleModel = mvc->Find<BattleModel>();
  notifier->AddNotify(BattleMsgID::AVATAR_MOVE, {this, &BattleCameraController::OnActorMove})
      .AddNotify(BattleMsgID::SHACK_CAMERA, {this, &BattleCameraController::OnShake})
      .AddNotify(BattleMsgID::PLAY_CAMERA_ANIMATION, {this, &BattleCameraController::OnCameraAnimation});
}

void BattleCameraController::OnActorMove(NotifyArg& arg) {
  auto mover = arg.As<Ref<AvatarInfo>>(0);
  // Looked up at the first move and then kept; while the scene has none, the next move looks
  // again.
  if (!cameraConfig) cameraConfig = all<CameraConfig>().find([](auto&) { return true; });
  if (!cameraConfig || !battleModel->IsActorInHostTeam(*mover)) return;
  // A move whose target is the mover himself is the way home. Actor 7 with target 7 widens the
  // shot to the middle one, with target 12 it goes near.
  if (arg.As<int>(1) == mover->id)
    cameraConfig->Near2Middle();
  else
    cameraConfig->Middle2Near();
}

void BattleCameraController::OnShake(NotifyArg& arg) {
  const auto& event = *arg.As<Ref<TimelineEventShakeCamera>>(1);
  auto camera = battleModel->battleScene()->sceneCamera;
  if (!camera) return;
  // A strength shorter than 0.01 gives no direction, so 0.3 on each axis is used and snapping
  // stays off, whatever the event asks.
  bool everyWay = glm::length(event.strengthWithDirection) < 0.01f;
  shake(
      camera, event.duration,
      {.strength = everyWay ? Vec3(0.3f) : event.strengthWithDirection,
       .vibrato = event.vibrato,
       .randomness = event.randomness,
       .snapping = !everyWay && event.snapping,
       .fadeOut = event.fadeOut});
}

// The camera of skills

void BattleCameraController::OnCameraAnimation(NotifyArg& arg) {
  auto caster = arg.As<Ref<AvatarInfo>>(0);
  const auto& event = *arg.As<Ref<TimelineEventCameraAnimation>>(1);
  std::string address = Addresses::GetCameraMoveAddress(event.cameraName);
  auto moves = ActorAssetProvider::GetAsset<AnimatorController>(address);
  if (!moves) return logError(format("摄像机动画控制器 [{0}] 未找到", address));
  if (!skillCamera) skillCamera = ActorAssetProvider::BorrowSceneObject(Addresses::SkillCamera);
  if (!skillCamera) return logError("技能摄像机资源 [anim_camera] 未找到");

  auto view = caster ? caster->avatarView.lock() : nullptr;
  skillCamera->setActive(true);
  // Takes the camera off an earlier caster, so that the turn and the origin are set without a
  // parent.
  skillCamera->setParent(nullptr);
  skillCamera->setLocalEuler({0, 180, 0});
  skillCamera->setLocalPosition({0, 0, 0});
  if (view) skillCamera->setParent(&view->node());
  skillAnimator = skillCamera->componentBelow<Animator>();
  if (!skillAnimator) return skillCamera->setActive(false);
  skillAnimator->setController(moves);
  skillAnimator->play(event.animName);

  float length = 0;
  // The camera stays for the clips of the controller together: lengths of 1.2 and 0.8 make a delay
  // of 2.
  for (const Ref<AnimationClip>& clip : skillAnimator->clips()) length += clip->length;
  HideOtherCameras();
  // The end of an earlier skill would otherwise fire during this one and cut it short.
  showing_.stop();
  showing_ = mvc->runner->Delay({this, &BattleCameraController::OnSkillCameraComplete}, length);
}

void BattleCameraController::OnSkillCameraComplete() {
  // Must come before the node is switched off, because useSkillCamera passes over cameras whose
  // node is inactive.
  ShowOtherCamera();
  if (skillCamera) skillCamera->setActive(false);
}

void BattleCameraController::useSkillCamera(bool on) {
  for (const Ref<Camera>& camera : all<Camera>(true)) {
    if (!camera->node().activeInTree()) continue;
    bool ofSkill = skillCamera && camera->node().isBelow(*skillCamera);
    // With on, the skill's cameras are enabled and CameraFx is disabled; without it, the other way
    // round.
    if (ofSkill || camera->node().name == "CameraFx") camera->setEnabled(ofSkill == on);
  }
}

}  // namespace Kiv::Battle3
