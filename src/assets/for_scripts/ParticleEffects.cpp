/*
 * Times effects by their particles in three ways. ParticleEffect adds up frame times, EffectBasic
 * waits in a task that counts its loops down, and EffectAutoDestroy schedules the end of its node
 * once.
 */
#include "assets/for_scripts/ParticleEffects.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Game::ParticleEffect, (engine::Component), (EffectID, type, cached))
ENGINE_CLASS(LumoSDK::Kits::EffectBasic, (engine::Component), (EffectID, Loop))
ENGINE_CLASS(LumoSDK::Kits::EffectAutoDestroy, (engine::Component), ())

namespace Kiv::Game {

// Also sets the elapsed time back to zero, which Play does not do, so call this before playing
// again.
void ParticleEffect::Params(bool cached, bool useTime, float time, Action<> callback) {
  this->cached = cached;
  useTime_ = useTime;
  playTime_ = time;
  Callback = std::move(callback);
  passTime_ = 0;
}

void ParticleEffect::SetParent(const Ref<Node>& parent) {
  node().setParent(parent.get(), Place::Local);
  node().setLocal({.position = type == CommonEffectType::UI ? UI_LOCAL_POS : Vec3(0)});
}

void ParticleEffect::onStart() {
  particles_ = node().component<Particles>();
  Play();
}

void ParticleEffect::Play() {
  // Before onStart there are no particles yet; onStart then plays by itself.
  if (!particles_) return;
  isPlay_ = true;
  particles_->stop();
  particles_->clear();
  particles_->play();
}

void ParticleEffect::Stop() {
  if (!particles_) return;
  isPlay_ = false;
  particles_->stop();
  particles_->clear();
}

void ParticleEffect::onFrame() {
  if (!isPlay_) return;
  passTime_ += clock().delta;
  float limit = useTime_ ? playTime_ : particles_->duration;
  // With a time of 2 seconds it ends in the first frame that reaches 2. A limit of 0 runs until
  // Stop.
  if (limit <= 0 || passTime_ < limit) return;
  // Cleared first, so a callback may start the next play.
  isPlay_ = false;
  Callback();
  OnPlayDone(this);
}

}  // namespace Kiv::Game

namespace LumoSDK::Kits {

void EffectBasic::SetTarget(const Ref<Node>& target) {
  this->target = target;
  node().setParent(target.get(), Place::Local);
  node().setLocalPosition(Vec3(0));
  node().setLocalRotation(Quat(1, 0, 0, 0));
}

void EffectBasic::onStart() {
  particles_ = node().component<Particles>();
  inited_ = true;
  if (!particles_) return OnPlayDone(this);
  PlayTime = particles_->duration;
  if (Loop == -1) return particles_->play();
  counting_ = start(countLoops(), EndWith{this});
}

void EffectBasic::Play(int loop) {
  Loop = loop;
  LoopOffset = 0;
  // Before the start the number is only stored, and onStart counts from it.
  if (!inited_) return;
  if (particles_) {
    particles_->stop();
    particles_->clear();
    particles_->play();
  }
  // Two countdowns at once would both lower Loop.
  counting_.stop();
  counting_ = start(countLoops(), EndWith{this});
}

Task<> EffectBasic::countLoops() {
  // Endless effects end here without reporting OnPlayDone.
  if (Loop < 1) co_return;
  // With a PlayTime of 2 and three loops it waits 6, 4 and 2 seconds, 12 in total.
  for (; Loop >= 1; --Loop) co_await seconds(PlayTime * float(Loop));
  OnPlayDone(this);
}

void EffectBasic::StopPlay(bool) {
  counting_.stop();
  if (!particles_) return;
  particles_->stop();
  particles_->clear();
}

void EffectAutoDestroy::onStart() {
  auto particles = node().component<Particles>();
  destroy(Ref<Node>(&node()), particles ? particles->duration : 0);
}

}  // namespace LumoSDK::Kits
