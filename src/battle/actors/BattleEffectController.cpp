#include "battle/actors/BattleEffectController.h"

#include "assets/ActorAssetProvider.h"
#include "assets/Addresses.h"
#include "battle/actors/AvatarView.h"
#include "battle/actors/TimelineMovementManager.h"
#include "battle/playback/BattleMsgID.h"
#include "core/GameConstants.h"
#include "engine/render.h"

namespace Kiv::Battle3 {

void BattleEffectController::OnRegister() {
  battleModel = mvc->Find<BattleModel>();
  pool_ = Node::create("EffectPool");
  pool_->setActive(false);
  notifier->AddNotify(
      BattleMsgID::PLAY_VFX,
      {this, [this](NotifyArg& arg) {
         PlayAvatarVFX(arg.As<List<int>>(0), arg.As<Ref<TimelineEventPlayVFX>>(1)->vfxName);
       }});
  notifier->AddNotify(
      BattleMsgID::STOP_VFX,
      {this, [this](NotifyArg& arg) {
         auto event = arg.As<Ref<TimelineEventStopVFX>>(1);
         for (int id : arg.As<List<int>>(0)) StopAvatarVfx(id, event->vfxName);
       }});
  notifier->AddNotify(
      BattleMsgID::FIRE_BULLET,
      {this, [this](NotifyArg& arg) {
         PlayAvatarBullet(
             arg.As<Ref<AvatarInfo>>(0), arg.As<List<int>>(1), *arg.As<Ref<TimelineEventFireBullet>>(2));
       }});
  notifier->AddNotify(BattleMsgID::AVATAR_REMOVE, {this, [this](NotifyArg& arg) { stopAll(arg.As<int>()); }});
  notifier->AddNotify(
      BattleMsgID::AVATAR_TRANSFORME_COMPLETE,
      {this, [this](NotifyArg& arg) {
         auto info = arg.As<Ref<AvatarInfo>>();
         for (auto& loop : loops_)
           if (loop.avatarId == info->id && loop.effect) SetEffectPostion(*loop.effect, info);
       }});
}

void BattleEffectController::OnRemove() {
  loops_.clear();
  idle_.clear();
  if (pool_) destroyNow(pool_);
}

// On actors

void BattleEffectController::PlayAvatarVFX(const List<int>& avatars, const std::string& effectName) {
  if (trimmed(effectName).empty()) return;
  for (int id : avatars) {
    if (auto* playing = find(id, effectName)) {
      ++playing->refCount;
      continue;
    }
    auto effect = PlayEffect(effectName, battleModel->FindAvatarInfo(id));
    if (!effect) return;
    if (effect->loop)
      loops_.push_back({effectName, effect, id, 1});
    else
      playFor(effectName, effect);
  }
}

void BattleEffectController::StopAvatarVfx(int avatarId, const std::string& effectName) {
  auto* playing = find(avatarId, effectName);
  if (!playing || --playing->refCount > 0) return;
  StopEffect(effectName, playing->effect);
  loops_.erase(loops_.begin() + (playing - loops_.data()));
}

void BattleEffectController::stopAll(int avatarId) {
  std::erase_if(loops_, [&](LoopBuffRecord& loop) {
    if (loop.avatarId != avatarId) return false;
    StopEffect(loop.effectName, loop.effect);
    return true;
  });
}

BattleEffectController::LoopBuffRecord* BattleEffectController::find(
    int avatarId, const std::string& effectName) {
  for (auto& loop : loops_)
    if (loop.avatarId == avatarId && loop.effectName == effectName) return &loop;
  return nullptr;
}

void BattleEffectController::PlayAvatarBullet(
    const Ref<AvatarInfo>& actor, const List<int>& targets, const TimelineEventFireBullet& bullet) {
  if (trimmed(bullet.vfxName).empty()) return;
  for (int id : targets) {
    auto end = GetVfxPosition(battleModel->FindAvatarInfo(id), bullet.toWhere);
    if (!end) continue;
    auto effect = PlayEffect(bullet.vfxName, actor);
    if (!effect) return;
    mvc->Find<TimelineMovementManager>()->AddMovement(
        Ref<Node>(&effect->node()), bullet.movement, end->position());
    playFor(bullet.vfxName, effect);
  }
}

void BattleEffectController::playFor(const std::string& name, const Ref<BattleEffect>& effect) {
  timer(this, effect->time, {this, [this, name, effect] { StopEffect(name, effect); }});
}

// One effect

Ref<BattleEffect> BattleEffectController::PlayEffect(
    const std::string& effectName, const Ref<AvatarInfo>& actor) {
  auto effect = borrow(effectName);
  if (!effect) return {};
  if (!effect->loop && effect->time < 1e-7f) {
    logError("[VFX]特效" + effectName + "持续时间太短！");
    StopEffect(effectName, effect);
    return {};
  }
  SetEffectPostion(*effect, actor);
  effect->Play();
  return effect;
}

/// One that went away with the actor that it hung on does not come back.
void BattleEffectController::StopEffect(const std::string& effectName, const Ref<BattleEffect>& effect) {
  if (!effect || effect->doomed()) return;
  effect->Stop();
  for (const auto& particles : effect->node().componentsBelow<Particles>()) particles->clear(false);
  effect->node().setParent(pool_.get());
  idle_.ensure(effectName).add(effect);
}

void BattleEffectController::SetEffectPostion(BattleEffect& effect, const Ref<AvatarInfo>& actor) {
  auto place = GetVfxPosition(actor, effect.location);
  auto view = actor ? actor->avatarView.lock() : nullptr;
  Node& node = effect.node();
  Ref<Node> parent =
      effect.anchor == EffectAnchor::Bone ? place
      : effect.anchor == EffectAnchor::Box && view
          ? Ref<Node>(&view->node())
          : nullptr;
  node.setParent(parent.get());
  node.setLocalScale(Vec3(1));
  node.setLayer(GameConstants::LAYER_AVATAR());
  if (place) node.setPosition(place->position());
  if (effect.dontRotate)
    node.setRotation({1, 0, 0, 0});
  else if (parent)
    node.setLocalRotation({1, 0, 0, 0});
  else
    node.setRotation(view ? view->node().rotation() : Quat(1, 0, 0, 0));
}

Ref<Node> BattleEffectController::GetVfxPosition(
    const Ref<AvatarInfo>& actor, EffectLocation location) const {
  auto field = battleModel->avatarMgr->scene;
  auto centerOf = [&](bool hostSide) {
    return hostSide ? field->effectCenterPlayer : field->effectCenterEnemy;
  };
  switch (location) {
    case EffectLocation::TeamCenterAlly:
    case EffectLocation::TeamCenterEnemy:
      if (!actor) return {};
      return centerOf(battleModel->IsActorInHostTeam(*actor) == (location == EffectLocation::TeamCenterAlly));
    case EffectLocation::TeamCenterHero:
      return centerOf(true);
    case EffectLocation::TeamCenterMonster:
      return centerOf(false);
    case EffectLocation::BattlefieldCenter:
      return field->centerPosition;
    case EffectLocation::Camera:
      return field->sceneCamera;
    default:
      return actor && actor->avatarView ? actor->avatarView->GetBoneTransform(location) : nullptr;
  }
}

// The pool

Ref<BattleEffect> BattleEffectController::borrow(const std::string& name) {
  auto& idle = idle_.ensure(name);
  while (!idle.empty()) {
    auto effect = idle.last();
    idle.removeAt(idle.size() - 1);
    if (effect) return effect;
  }
  return create(name);
}

Ref<BattleEffect> BattleEffectController::create(const std::string& name) {
  auto model = ActorAssetProvider::BorrowSceneObject(Addresses::GetSkillEffectAddress(name), pool_.get());
  if (!model) return {};
  auto effect = model->component<BattleEffect>();
  if (effect) return effect;
  logError("[Battle Effect Pool] " + name + "没有挂BattleEffect脚本");
  destroyNow(model);
  return {};
}

}  // namespace Kiv::Battle3
