#include "battle/actors/BattleCameraController.h"

#include "assets/ActorAssetProvider.h"
#include "battle/actors/AvatarView.h"
#include "battle/playback/BattleMsgID.h"

namespace Kiv::Battle3 {
namespace {

/// "Some/Folder/name.controller" is the camera move "name".
std::string moveAddress(std::string name) {
  name = name.substr(name.rfind('/') + 1);
  return "Model/Camera/" + name.substr(0, name.rfind('.'));
}

}  // namespace

void BattleCameraController::OnRegister() {
  battleModel = mvc->Find<BattleModel>();
  notifier->AddNotify(
      BattleMsgID::AVATAR_MOVE,
      {this, [this](NotifyArg& arg) { Follow(*arg.As<Ref<AvatarInfo>>(0), arg.As<int>(1)); }});
  notifier->AddNotify(
      BattleMsgID::SHACK_CAMERA,
      {this, [this](NotifyArg& arg) { Shake(*arg.As<Ref<TimelineEventShakeCamera>>(1)); }});
  notifier->AddNotify(
      BattleMsgID::PLAY_CAMERA_ANIMATION,
      {this, [this](NotifyArg& arg) {
         PlayCameraAnimation(arg.As<Ref<AvatarInfo>>(0), *arg.As<Ref<TimelineEventCameraAnimation>>(1));
       }});
}

void BattleCameraController::Follow(const AvatarInfo& mover, int targetId) {
  if (!cameraConfig) cameraConfig = all<CameraConfig>().find([](auto&) { return true; });
  if (!cameraConfig || !battleModel->IsActorInHostTeam(mover)) return;
  targetId == mover.id ? cameraConfig->Near2Middle() : cameraConfig->Middle2Near();
}

void BattleCameraController::Shake(const TimelineEventShakeCamera& event) {
  auto camera = battleModel->avatarMgr->scene->sceneCamera;
  if (!camera) return;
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

void BattleCameraController::PlayCameraAnimation(
    const Ref<AvatarInfo>& caster, const TimelineEventCameraAnimation& event) {
  auto moves = ActorAssetProvider::GetAsset<AnimatorController>(moveAddress(event.cameraName));
  if (!moves) return logError(format("摄像机动画控制器 [{0}] 未找到", moveAddress(event.cameraName)));
  if (!skillCamera) skillCamera = ActorAssetProvider::BorrowSceneObject("Model/Camera/anim_camera");
  if (!skillCamera) return logError("技能摄像机资源 [anim_camera] 未找到");

  auto view = caster ? caster->avatarView.lock() : nullptr;
  skillCamera->setActive(true);
  skillCamera->setParent(nullptr);
  skillCamera->setLocalEuler({0, 180, 0});
  skillCamera->setLocalPosition({0, 0, 0});
  if (view) skillCamera->setParent(&view->node());
  auto animator = skillCamera->componentBelow<Animator>();
  if (!animator) return skillCamera->setActive(false);
  animator->setController(moves);
  animator->play(event.animName);
  start(Show(animator), EndWith{this});
}

Task<> BattleCameraController::Show(Ref<Animator> animator) {
  auto mine = showing_ = make<Object>();
  float length = 0;
  for (const Ref<AnimationClip>& clip : animator->clips()) length += clip->length;
  UseSkillCamera(true);
  co_await seconds(length);
  if (mine != showing_) co_return;  // another one has begun meanwhile
  UseSkillCamera(false);
  if (skillCamera) skillCamera->setActive(false);
}

void BattleCameraController::UseSkillCamera(bool on) {
  for (const Ref<Camera>& camera : all<Camera>(true)) {
    if (!camera->node().activeInTree()) continue;
    bool ofSkill = skillCamera && camera->node().isBelow(*skillCamera);
    if (ofSkill || camera->node().name == "CameraFx") camera->setEnabled(ofSkill == on);
  }
}

}  // namespace Kiv::Battle3
