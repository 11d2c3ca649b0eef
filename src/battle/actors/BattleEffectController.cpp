/*
 * Turns battle messages into effects on actors and on the field. PlayEffect borrows an effect from
 * the pool, places it and starts it; StopEffect gives it back. A looping effect on an avatar gets
 * a record that counts how often it was played, and it runs until as many stops have come or the
 * avatar is removed. The others, and bullets, go back by a timer after their own time.
 */
#include "battle/actors/BattleEffectController.h"

#include "battle/playback/BattleMsgID.h"
#include "battle/timelines/TimelineMovementManager.h"
#include "framework/ObjectPool.h"

namespace Kiv::Battle3 {

void BattleEffectController::OnRegister() {
  battleModel = mvc->Find<BattleModel>();
  // The pool of records is made before the messages are subscribed to, since the first looping
  // effect already takes a record from it.
  ObjectPool::Instance()->CreateObjectPool<LoopBuffRecord>(64);
  notifier->AddNotify(BattleMsgID::PLAY_VFX, {this, &BattleEffectController::OnPlayVfx})
      .AddNotify(BattleMsgID::STOP_VFX, {this, &BattleEffectController::OnStopVfx})
      .AddNotify(BattleMsgID::FIRE_BULLET, {this, &BattleEffectController::OnFireBullet})
      .AddNotify(BattleMsgID::AVATAR_REMOVE, {this, &BattleEffectController::OnAvatarRemoved})
      .AddNotify(
          BattleMsgID::AVATAR_TRANSFORME_COMPLETE, {this, &BattleEffectController::OnAvatarTransformed});
}

/// Those that still play go with the scene.
void BattleEffectController::OnRemove() {
  // The records are let go of without ending their effects one by one, and before their own pool
  // is deleted.
  loopEffectRecords.clear();
  effectPool.RemoveAll(false);
  ObjectPool::Instance()->DeleteObjectPool(typeid(LoopBuffRecord));
}

void BattleEffectController::OnPlayVfx(NotifyArg& arg) {
  auto event = arg.As<Ref<TimelineEventPlayVFX>>(1);
  if (!trimmed(event->vfxName).empty()) PlayAvatarVFX(arg.As<List<int>>(0), event->vfxName);
}

void BattleEffectController::OnStopVfx(NotifyArg& arg) {
  auto event = arg.As<Ref<TimelineEventStopVFX>>(1);
  for (int id : arg.As<List<int>>(0)) StopAvatarVfx(id, event->vfxName);
}

void BattleEffectController::OnFireBullet(NotifyArg& arg) {
  auto event = arg.As<Ref<TimelineEventFireBullet>>(2);
  if (!trimmed(event->vfxName).empty())
    PlayAvatarBullet(arg.As<Ref<AvatarInfo>>(0), arg.As<List<int>>(1), *event);
}

void BattleEffectController::OnAvatarRemoved(NotifyArg& arg) {
  // loopsOf returns a list of its own, so endLoop can remove records from loopEffectRecords while
  // this loop runs.
  for (const Ref<LoopBuffRecord>& record : loopsOf(arg.As<int>())) endLoop(record);
}

void BattleEffectController::OnAvatarTransformed(NotifyArg& arg) {
  auto info = arg.As<Ref<AvatarInfo>>();
  // The records and their counts stay as they are; the effects are hung on the view that the actor
  // has now.
  for (const Ref<LoopBuffRecord>& record : loopsOf(info->id))
    if (record->effect) SetEffectPostion(*record->effect, info);
}

// On actors

void BattleEffectController::PlayAvatarVFX(const List<int>& avatars, const std::string& effectName) {
  for (int id : avatars) {
    // Playing a loop that already runs on this avatar only raises its count. After two plays, the
    // first stop leaves it at 1 and the second one ends it.
    if (auto playing = GetRecord(id, effectName)) {
      ++playing->refCount;
      continue;
    }
    auto effect = PlayEffect(effectName, battleModel->FindAvatarInfo(id));
    // PlayEffect fails for a missing effect or one that is too short. Both depend on the name and
    // not on the avatar, so the remaining avatars are not tried.
    if (!effect) return;
    // Without a record StopAvatarVfx cannot find it, so its own time ends it.
    if (!effect->loop) {
      stopAfterItsTime(effect);
      continue;
    }
    auto record = loopEffectRecords.add(ObjectPool::Instance()->GetObjectInstance<LoopBuffRecord>());
    record->effectName = effectName;
    record->effect = effect;
    record->avartarId = id;
    record->refCount = 1;
  }
}

void BattleEffectController::StopAvatarVfx(int avatarId, const std::string& effectName) {
  auto playing = GetRecord(avatarId, effectName);
  // A stop for something that has no record is ignored.
  if (playing && --playing->refCount == 0) endLoop(playing);
}

Ref<LoopBuffRecord> BattleEffectController::GetRecord(int avatarId, const std::string& effectName) const {
  return loopsOf(avatarId).find([&](auto& record) { return record->effectName == effectName; });
}

List<Ref<LoopBuffRecord>> BattleEffectController::loopsOf(int avatarId) const {
  return loopEffectRecords.where([&](auto& record) { return record->avartarId == avatarId; });
}

void BattleEffectController::endLoop(const Ref<LoopBuffRecord>& record) {
  // The effect is stopped while the record still holds it. The record goes back last, because from
  // then on it belongs to the pool and may be cleared or lent again.
  StopEffect(record->effect);
  loopEffectRecords.remove(record);
  ObjectPool::Instance()->ReturnObject(record);
}

/// None flies at a target that is gone.
void BattleEffectController::PlayAvatarBullet(
    const Ref<AvatarInfo>& actor, const List<int>& targets, const TimelineEventFireBullet& msg) {
  for (int id : targets) {
    auto end = GetVfxPosition(battleModel->FindAvatarInfo(id), msg.toWhere);
    // Checked before an effect is borrowed, so nothing has to be given back here.
    if (!end) continue;
    auto effect = PlayEffect(msg.vfxName, actor);
    if (!effect) return;
    // PlayEffect has put the bullet at its place on the shooter. The movement gets a position, not
    // the target's node, so the bullet heads for where the target was when the shot was fired.
    TimelineMovementManager::Instance()->AddMovement(&effect->node(), msg.movement, end->position());
    // Even a bullet with a looping effect ends this way, as it has no record that a stop could
    // find.
    stopAfterItsTime(effect);
  }
}

// One effect

Ref<BattleEffect> BattleEffectController::PlayEffect(
    const std::string& effectName, const Ref<AvatarInfo>& actor) {
  auto effect = effectPool.Borrow(effectName);
  if (!effect) return {};
  // An effect that does not loop and has a time of 0 would be gone as soon as it began. It goes
  // back to the pool and the caller gets none.
  if (!effect->loop && effect->time < TINY_EFFECT_DURATION) {
    logError("[VFX]特效" + effectName + "持续时间太短！");
    StopEffect(effect);
    return {};
  }
  // Placed before it plays, so that it does not begin where it was last put aside.
  SetEffectPostion(*effect, actor);
  effect->Play();
  return effect;
}

void BattleEffectController::stopAfterItsTime(const Ref<BattleEffect>& effect) {
  timer(this, effect->time, {this, [this, effect] { StopEffect(effect); }});
}

/// One that went away with the actor that it hung on does not come back.
void BattleEffectController::StopEffect(const Ref<BattleEffect>& effect) {
  if (effect && !effect->doomed()) effectPool.Return(effect);
}

void BattleEffectController::SetEffectPostion(BattleEffect& effect, const Ref<AvatarInfo>& actor) {
  auto place = GetVfxPosition(actor, effect.location);
  // Without a place the effect keeps its parent and position; PlayEffect still starts it.
  if (!place) return;
  auto view = actor ? actor->avatarView.lock() : nullptr;
  Node* parent = nullptr;
  // Anchored to a bone, it follows the place itself. Anchored to the box, it starts at the place
  // but follows the root of the model. Otherwise it has no parent and stays where it was put.
  if (effect.anchor == EffectAnchor::Bone) parent = place.get();
  if (effect.anchor == EffectAnchor::Box && view) parent = &view->node();

  Node& node = effect.node();
  node.setParent(parent);
  // Set after the parent, so that a reused effect has scale 1 below its new one. The position is
  // that of the place in the world, whichever parent was chosen.
  node.setLocalScale(Vec3(1));
  node.setPosition(place->position());
  // An effect that must not rotate is upright in the world even below a turned parent. Others take
  // the parent's rotation, or without a parent that of the actor's view.
  if (effect.dontRotate)
    node.setRotation({1, 0, 0, 0});
  else if (parent)
    node.setLocalRotation({1, 0, 0, 0});
  else
    node.setRotation(view ? view->node().rotation() : Quat(1, 0, 0, 0));
}

Ref<Node> BattleEffectController::GetVfxPosition(
    const Ref<AvatarInfo>& actor, EffectLocation location) const {
  auto field = battleModel->battleScene();
  // Ally and Enemy are seen from the actor and need one; Hero and Monster name fixed sides of the
  // field. The ally centre of an actor in neither team is the centre of the field.
  switch (location) {
    case EffectLocation::TeamCenterAlly:
      if (!actor) return {};
      if (battleModel->IsActorInHostTeam(*actor)) return field->effectCenterPlayer;
      return battleModel->IsActorInRivalTeam(*actor) ? field->effectCenterEnemy : field->centerPosition;
    case EffectLocation::TeamCenterEnemy:
      return actor ? battleModel->avatarMgr->GetLookAtPosition(*actor) : nullptr;
    case EffectLocation::TeamCenterHero:
      return field->effectCenterPlayer;
    case EffectLocation::TeamCenterMonster:
      return field->effectCenterEnemy;
    case EffectLocation::BattlefieldCenter:
      return field->centerPosition;
    case EffectLocation::Camera:
      return field->sceneCamera;
    default:
      return actor && actor->avatarView ? actor->avatarView->GetBoneTransform(location) : nullptr;
  }
}

}  // namespace Kiv::Battle3
