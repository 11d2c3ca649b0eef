/*
 * Starts and stops the particles and animators below the root of an effect. Effect counts its own
 * time and tells its owner when a play is over, and it can follow a bone. BattleEffect keeps no
 * time, so whoever plays it must end it, as DisplaySequence does by destroying the node after the
 * effect's time.
 */
#include "assets/Effect.h"

#include "engine/core/class_tables.h"
#include "engine/render.h"

ENGINE_ENUM(Kiv::Battle3::EffectAnchor, (World, Box, Bone))
ENGINE_CLASS(Kiv::Game::Effect, (engine::Component),
             (id, Time, IsLoop, IsAnim, IsCache, isFollowBonePosition, followBoneNode))
ENGINE_CLASS(Kiv::Battle3::BattleEffect, (engine::Component), (id, time, loop, dontRotate, anchor, location))

namespace Kiv {
namespace {

void restart(Animator& animator) {
  // Stopping disables animators, so they must be enabled again before the current state is played
  // from its beginning.
  animator.setEnabled(true);
  animator.play(animator.state(), 0);
}

void playParticles(const Node& root) {
  for (const auto& particles : root.componentsBelow<Particles>(false)) particles->play(false);
}
void stopParticles(const Node& root) {
  for (const auto& particles : root.componentsBelow<Particles>(false)) particles->stop(false);
}

}  // namespace
}  // namespace Kiv

namespace Kiv::Game {

void Effect::Play() {
  playParticles(node());
  if (IsAnim)
    for (const auto& animator : node().componentsBelow<Animator>()) restart(*animator);
  playTime_ = 0;
  isActive_ = true;
  if (IsLoop) OnPlayComplete(this);
}

void Effect::Stop() {
  stopParticles(node());
  if (IsAnim)
    for (const auto& animator : node().componentsBelow<Animator>()) animator->setEnabled(false);
  isActive_ = false;
}

void Effect::onFrame() {
  if (isActive_ && !IsLoop) {
    playTime_ += clock().delta;
    // A Time of 0 ends on the first frame after Play.
    if (Time <= playTime_) {
      // Cleared before the callbacks, so that one of them can call Play again without having it
      // undone.
      isActive_ = false;
      OnPlayComplete(this);
      OnRecycleOrDestroy(this);
    }
  }
  // Following goes on while the effect is stopped; the position is written only when it differs.
  if (isFollowBonePosition && followBoneNode && node().position() != followBoneNode->position())
    node().setPosition(followBoneNode->position());
}

}  // namespace Kiv::Game

namespace Kiv::Battle3 {

void BattleEffect::onStart() { gather(); }

// Only those that its content has switched on take part.
void BattleEffect::gather() {
  // Gathered only once: Stop disables these animators, and a later search for enabled ones would
  // miss them.
  if (!animators_)
    animators_ = node().componentsBelow<Animator>().where([](const auto& one) { return one->enabled(); });
}

void BattleEffect::Play() {
  // The duration starts out as 0, so content that sets neither it nor loop is logged and not
  // played.
  if (!loop && time < 0.03f) return logError("特效既没有被标记为循环播放，播放时间也未设置！");
  gather();
  for (const auto& animator : *animators_) restart(*animator);
  playParticles(node());
}

void BattleEffect::Stop() {
  stopParticles(node());
  // Stop may come before onStart or Play, when the list does not exist yet.
  gather();
  for (const auto& animator : *animators_) animator->setEnabled(false);
}

}  // namespace Kiv::Battle3
