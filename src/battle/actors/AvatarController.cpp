#include "battle/actors/AvatarController.h"

#include "battle/actors/TimelineMovementManager.h"
#include "battle/playback/BattleMsgID.h"
#include "config/GameConfigMgr.h"

namespace Kiv::Battle3 {

using RotateTo = TimelineEventActorRotate::RotateTo;

void AvatarController::OnRegister() {
  battleModel = mvc->Find<BattleModel>();
  auto info = [](NotifyArg& arg) { return arg.As<Ref<AvatarInfo>>(0); };
  notifier->AddNotify(
      BattleMsgID::GO_IDLE,
      {this, [](NotifyArg& arg) {
         auto avatar = arg.Params.to<Ref<AvatarInfo>>();
         if (avatar && avatar->avatarView) avatar->avatarView->GoIdle();
       }});
  notifier->AddNotify(
      BattleMsgID::AVATAR_ANIMATION,
      {this, [info](NotifyArg& arg) {
         auto event = arg.As<Ref<TimelineEventActorAnimation>>(1);
         info(arg)->avatarView->PlayAnimation(event->animName, event->fadeTime);
       }});
  notifier->AddNotify(
      BattleMsgID::AVATAR_ANIMATION_LAYER,
      {this, [info](NotifyArg& arg) {
         auto event = arg.As<Ref<TimelineEventActorAnimationLayer>>(1);
         info(arg)->avatarView->gameActor->animationLayerName = event->animLayerName;
       }});
  notifier->AddNotify(
      BattleMsgID::AVATAR_MOVE,
      {this, [this, info](NotifyArg& arg) {
         MoveTo(*info(arg), arg.As<int>(1), arg.As<Ref<TimelineMovement>>(2));
       }});
  notifier->AddNotify(
      BattleMsgID::AVATAR_ROTATE,
      {this, [this, info](NotifyArg& arg) {
         Rotate(*info(arg), arg.As<int>(1), *arg.As<Ref<TimelineEventActorRotate>>(2));
       }});
  notifier->AddNotify(
      BattleMsgID::AVATAR_TRANSFORME,
      {this,
       [this, info](NotifyArg& arg) { Transform(info(arg), *arg.As<Ref<TimelineEventActorTransform>>(1)); }});
  notifier->AddNotify(
      BattleMsgID::AVATAR_ACTIVE,
      {this, [this](NotifyArg& arg) { SetActive(arg.As<List<int>>(0), arg.As<bool>(1)); }});
  notifier->AddNotify(BattleMsgID::AVATAR_DIE, {this, [this](NotifyArg& arg) { Die(arg.As<int>()); }});
}

Ref<AvatarView> AvatarController::viewOf(int actorId) const {
  auto info = battleModel->FindAvatarInfo(actorId);
  return info ? info->avatarView.lock() : nullptr;
}

void AvatarController::SetActive(const List<int>& actorIds, bool shown) {
  for (int id : actorIds)
    if (auto view = viewOf(id)) view->SetActive(shown);
}

/// The dead cannot be picked.
void AvatarController::Die(int actorId) {
  auto view = viewOf(actorId);
  auto collider = view ? view->node().componentBelow<BoxCollider>(false) : nullptr;
  if (collider) collider->setEnabled(false);
}

// Moving and turning

/// In front of the target, or back to his own place.
void AvatarController::MoveTo(AvatarInfo& info, int targetId, const Ref<TimelineMovement>& movement) {
  auto mover = info.avatarView.lock();
  auto target = targetId == info.id ? mover : viewOf(targetId);
  if (!mover || !target) return;
  float distance = AvatarView::boxRadius + AvatarView::weaponRadius + AvatarView::boxRadius;
  Vec3 end = target == mover ? mover->standPosition : target->node().toWorld({0, 0, distance});
  mvc->Find<TimelineMovementManager>()->AddMovement(Ref<Node>(&mover->node()), movement, end);
}

void AvatarController::Rotate(AvatarInfo& info, int targetId, const TimelineEventActorRotate& event) {
  auto view = info.avatarView.lock();
  if (!view) return;
  Ref<Node> node = &view->node();
  Quat wanted = WantedRotation(*view, targetId, event);
  float degrees = angle(node->rotation(), wanted);
  float seconds = event.time < 0.001f && event.speed > 0 ? degrees / event.speed : event.time;
  if (degrees > 0.0175f && seconds > 1 / 30.f)
    rotateTo(node, eulerAngles(wanted), seconds);
  else
    node->setRotation(wanted);
}

Quat AvatarController::WantedRotation(
    const AvatarView& view, int targetId, const TimelineEventActorRotate& event) const {
  auto along = [](Vec3 way) { return lookRotation({way.x, 0, way.z}); };
  Vec3 here = view.node().position();
  auto target = viewOf(targetId);
  if (event.to == RotateTo::Target && target && target->avatarInfo != view.avatarInfo)
    return along(
        event.isToe2Toe ? target->standOrientation * Vec3(0, 0, -1) : target->node().position() - here);
  if (event.to == RotateTo::TargetCampCenter && target) {
    auto field = battleModel->avatarMgr->scene;
    auto center =
        battleModel->IsActorInHostTeam(*target->avatarInfo)
            ? field->effectCenterPlayer
            : field->effectCenterEnemy;
    return along(center->position() - (event.isToe2Toe ? here : view.standPosition));
  }
  return view.standOrientation;
}

// Another form

void AvatarController::Transform(const Ref<AvatarInfo>& info, const TimelineEventActorTransform& event) {
  auto old = info->avatarView.lock();
  if (event.restore) {
    auto first = info->originalView.lock();
    if (old == first) return;
    info->SetAvatarView(first);
    return OnChangeAvatarViewComplete(info, old);
  }
  if (old && old->monsterConfig && old->monsterConfig->id == event.monsterId) return;
  auto form = GameConfigMgr::Instance()->FindMonsterShapeById(event.monsterId);
  if (!form) return logError(format("[变羊]找不到 MonsterID： {0} 配置", event.monsterId));
  if (battleModel->avatarMgr->CreateView(info, form, {})) OnChangeAvatarViewComplete(info, old);
}

void AvatarController::OnChangeAvatarViewComplete(
    const Ref<AvatarInfo>& info, const Ref<AvatarView>& oldView) {
  auto current = info->avatarView.lock();
  if (oldView && oldView != current) {
    oldView->SetActive(false);
    if (oldView != info->originalView.lock()) AvatarManager::DestroyAvatarView(oldView);
  }
  current->SetActive(true);
  notifier->SendNotifyImmediately(BattleMsgID::AVATAR_TRANSFORME_COMPLETE, info);
}

}  // namespace Kiv::Battle3
