/*
 * Carries out on the actors' models what battle messages ask for: animations, layers, visibility,
 * death, movement, turning and change of form. The handlers find a view through the info in the
 * message or through an id and the battle model, and most leave quietly when there is none.
 * Falling and going idle belong together through the set of fallen ids. A change of form ends in
 * OnChangeAvatarViewComplete, whether the new view was just built or the first one returns.
 */
#include "battle/actors/AvatarController.h"

#include "battle/playback/BattleMsgID.h"
#include "battle/timelines/TimelineMovementManager.h"
#include "config/GameConfigMgr.h"

namespace Kiv::Battle3 {
namespace {

using RotateTo = TimelineEventActorRotate::RotateTo;

// A turn no greater than this is set at once instead of being played.
constexpr float turnsUnseen = 0.017453294f;  // degrees

/// What his body shows: later layers lie over earlier ones.
std::string stateOf(const GameActor& actor) {
  auto body = actor.animators.empty() ? nullptr : actor.animators.first();
  // The search runs down from the top layer to one that has weight, and stops at layer 0 whatever
  // that weighs. With weights 1, 0.5 and 0 it starts at 2 and settles on 1.
  int layer = body && body->controller() ? body->controller()->layers.size() - 1 : 0;
  while (layer > 0 && body->weight(layer) <= 0) --layer;
  return body ? body->state(layer) : "";
}

/// Whoever stands idle does it as the new layer has it.
void useLayer(AvatarView& view, const std::string& name) {
  // The name is stored before the idle starts again, so GoIdle already finds the new layer.
  // Somebody in the middle of another animation is left in it.
  if (std::exchange(view.gameActor->animationLayerName, name) == name) return;
  if (stateOf(*view.gameActor) == AvatarView::ANIMATION_NAME_IDLE) view.GoIdle();
}

/// Of the avatar with whom the arguments begin; none for one who cannot be seen.
Ref<AvatarView> viewIn(const NotifyArg& arg) { return arg.As<Ref<AvatarInfo>>(0)->avatarView; }

}  // namespace

void AvatarController::OnRegister() {
  // Comes before the handlers are added, because they use the model without a check.
  battleModel = mvc->Find<BattleModel>();
  notifier->AddNotify(BattleMsgID::GO_IDLE, {this, &AvatarController::OnGoIdle})
      .AddNotify(BattleMsgID::AVATAR_ANIMATION, {this, &AvatarController::OnAnimation})
      .AddNotify(BattleMsgID::AVATAR_ANIMATION_LAYER, {this, &AvatarController::OnAnimationLayer})
      .AddNotify(BattleMsgID::AVATAR_ACTIVE, {this, &AvatarController::OnActive})
      .AddNotify(BattleMsgID::AVATAR_DIE, {this, &AvatarController::OnDie})
      .AddNotify(BattleMsgID::AVATAR_MOVE, {this, &AvatarController::OnMove})
      .AddNotify(BattleMsgID::AVATAR_ROTATE, {this, &AvatarController::OnRotate})
      .AddNotify(BattleMsgID::AVATAR_TRANSFORME, {this, &AvatarController::OnTransform});
}

/// Only the living go idle, so one who had fallen is back.
void AvatarController::OnGoIdle(NotifyArg& arg) {
  auto info = arg.Params.to<Ref<AvatarInfo>>();
  if (!info || !info->avatarView) return;
  info->avatarView->GoIdle();
  // The pointer comes back only for an id that OnDie had noted; for others it is left as it is.
  if (fallen_.remove(info->id)) info->avatarView->modelPointer->Active(true);
}

void AvatarController::OnAnimation(NotifyArg& arg) {
  auto event = arg.As<Ref<TimelineEventActorAnimation>>(1);
  if (auto view = viewIn(arg)) view->PlayAnimation(event->animName, event->fadeTime);
}

void AvatarController::OnAnimationLayer(NotifyArg& arg) {
  auto event = arg.As<Ref<TimelineEventActorAnimationLayer>>(1);
  if (auto view = viewIn(arg)) useLayer(*view, event->animLayerName);
}

void AvatarController::OnActive(NotifyArg& arg) {
  for (int id : arg.As<List<int>>(0))
    if (auto view = battleModel->FindAvatarView(id)) view->active(arg.As<bool>(1));
}

void AvatarController::OnDie(NotifyArg& arg) {
  auto view = battleModel->FindAvatarView(arg.As<int>());
  if (!view) return;
  view->modelPointer->Active(false);
  // Noted by id and not by view, so the pointer is given back to whatever form he has when he next
  // goes idle.
  fallen_.add(view->avatarInfo->id);
}

// Moving and turning

/// In front of the target, or back to his own place.
void AvatarController::OnMove(NotifyArg& arg) {
  // One radius for each of the two bodies and the weapon's reach between them.
  constexpr float distance = AvatarView::boxRadius + AvatarView::weaponRadius + AvatarView::boxRadius;
  auto mover = viewIn(arg), target = battleModel->FindAvatarView(arg.As<int>(1));
  if (!mover || !target) return;
  // A mover who is his own target goes home. Otherwise the point lies on the target's local z
  // axis, as he stands and faces when the message comes.
  Vec3 end = target == mover ? mover->standPosition : target->node().toWorld({0, 0, distance});
  TimelineMovementManager::Instance()->AddMovement(&mover->node(), arg.As<Ref<TimelineMovement>>(2), end);
}

void AvatarController::OnRotate(NotifyArg& arg) {
  auto view = viewIn(arg);
  if (!view) return;
  const auto& event = *arg.As<Ref<TimelineEventActorRotate>>(2);
  Ref<Node> node = &view->node();
  Quat wanted = wantedRotation(*view, arg.As<int>(1), event);
  float degrees = angle(node->rotation(), wanted);
  // A given time wins over the speed. Without one, 90 degrees at a speed of 180 take 0.5 seconds;
  // with neither, the time stays near 0 and the turn below is immediate.
  float seconds = event.time < 0.001f && event.speed > 0 ? degrees / event.speed : event.time;
  // Turns of a thirtieth of a second or less are not played: 90 degrees at a speed of 3600 would
  // take 0.025 seconds, so the rotation is simply set.
  if (degrees > turnsUnseen && seconds > 1 / 30.f)
    rotateTo(node, eulerAngles(wanted), seconds);
  else
    node->setRotation(wanted);
}

// Tries the target, then the centre of the target's camp. Whoever has no such target, or is the
// target himself in the first case, gets the orientation of his own place.
Quat AvatarController::wantedRotation(
    const AvatarView& view, int targetId, const TimelineEventActorRotate& event) const {
  // Height is dropped, so a body stays upright when the other point lies higher or lower.
  auto along = [](Vec3 way) { return lookRotation({way.x, 0, way.z}); };
  Vec3 here = view.node().position();
  auto target = battleModel->FindAvatarView(targetId);
  // Toe to toe means opposite to how the target faces from his place, wherever the two are now;
  // otherwise he looks along the line from himself to the target.
  if (event.to == RotateTo::Target && target && target->avatarInfo != view.avatarInfo)
    return along(
        event.isToe2Toe ? target->standOrientation * Vec3(0, 0, -1) : target->node().position() - here);
  if (event.to == RotateTo::TargetCampCenter && target) {
    auto field = battleModel->battleScene();
    auto center =
        battleModel->IsActorInHostTeam(*target->avatarInfo)
            ? field->effectCenterPlayer
            : field->effectCenterEnemy;
    // Toe to toe measures from where he is now, the other way from his own place, which differs
    // once he has moved.
    return along(center->position() - (event.isToe2Toe ? here : view.standPosition));
  }
  return view.standOrientation;
}

// Another form

void AvatarController::OnTransform(NotifyArg& arg) {
  auto info = arg.As<Ref<AvatarInfo>>(0);
  auto event = arg.As<Ref<TimelineEventActorTransform>>(1);
  // The info holds its views weakly, so this strong reference keeps the old one at hand while the
  // new one takes over.
  auto old = info->avatarView.lock();
  if (event->restore) {
    if (info->avatarView == info->originalView) return;
    info->SetAvatarView(info->originalView);
    return OnChangeAvatarViewComplete(info, old);
  }
  auto form = GameConfigMgr::Instance()->FindMonsterShapeById(event->monsterId);
  if (!form) return logError(format("[变羊]找不到 MonsterID： {0} 配置", event->monsterId));
  if (old && old->monsterConfig() == form) return;
  // The old view is captured before building starts, since by the time this runs the info is meant
  // to show the new one.
  auto onBuilt = [this, info, old] { OnChangeAvatarViewComplete(info, old); };
  battleModel->avatarMgr->CreateMonsterView(info, form, {}, {this, onBuilt});
}

void AvatarController::OnChangeAvatarViewComplete(
    const Ref<AvatarInfo>& info, const Ref<AvatarView>& oldView) {
  auto current = info->avatarView.lock();
  // With no old view, or the same one, there is nothing to hand over, and he is merely shown and
  // announced.
  if (oldView && oldView != current) {
    oldView->active(false);
    oldView->modelPointer->Active(false);
    // A dead actor must not become pickable by changing his form.
    current->modelPointer->Active(info->isAlive());
    useLayer(*current, oldView->gameActor->animationLayerName);
    // The first view is just hidden, because a restore needs it again. Going from A to B and then
    // to C destroys B and keeps A.
    if (oldView != info->originalView.lock()) AvatarManager::DestroyAvatarView(oldView);
  }
  current->active(true);
  notifier->SendNotifyImmediately(BattleMsgID::AVATAR_TRANSFORME_COMPLETE, info);
}

}  // namespace Kiv::Battle3
