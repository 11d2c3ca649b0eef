/*
 * Loads an effect by its address, shows it below its own node and reports the end through
 * onPlayComplete. The status runs from None over Loading and Loaded to Playing and Finished; a
 * missing effect skips Playing. Each Unload raises turn_, which is how a late answer to an earlier
 * load is recognised. PlayingAction has a timer of its own that begins with Load and does not
 * depend on the effect's arrival.
 */
#include "assets/EffectLoader.h"

#include "assets/Effect.h"
#include "engine/core/class_tables.h"
#include "framework/assets/ResourceManager.h"

ENGINE_ENUM(Kiv::UI::EffectLoader::LoadingStatus, (None, Loading, Loaded, Playing, Finished))
ENGINE_CLASS(Kiv::UI::EffectLoader, (engine::Component),
             (playOnLoad, PlayingTime, path, isBezier, isLocalPath))
ENGINE_PROPERTIES(Kiv::UI::EffectLoader, ((address, setAddress)))

namespace Kiv::UI {

void EffectLoader::onStart() {
  // Only when no address was loaded before the start, or firstAddress_ would replace it.
  if (address_.empty() && status_ == LoadingStatus::None) Load(firstAddress_);
}

void EffectLoader::Load(const std::string& address) {
  // Asking for the same address again lets the present play go on; to begin anew, call Unload
  // first.
  if (address == address_) return;
  Unload();
  // Set after Unload, which releases and empties the old address.
  address_ = address;
  if (address_.empty()) return;
  status_ = LoadingStatus::Loading;
  waiting_ = start(callPlayingAction(), EndWith{this});
  auto onArrival = [this, turn = turn_](const Ref<Template>& effect) {
    if (turn == turn_) show(effect);
  };
  ResourceManager::LoadAsset<Template>(address_, {this, onArrival});
}

Task<> EffectLoader::callPlayingAction() {
  co_await seconds(PlayingTime);
  PlayingAction();
}

void EffectLoader::DestroyHolder() { start(destroyAfterAction(), EndWith{this}); }

Task<> EffectLoader::destroyAfterAction() {
  // Destroying the node now would lose the pending action. If the effect ends after 1 second and
  // PlayingTime is 3, the node stays hidden for the 2 seconds between.
  if (PlayingAction && !waiting_.done()) {
    node().setActive(false);
    co_await until([this] { return waiting_.done(); });
  }
  destroy(Ref<Node>(&node()));
}

void EffectLoader::Unload() {
  ++turn_;
  status_ = LoadingStatus::None;
  waiting_.stop();
  // Otherwise the timer would report the end of an effect that is no longer there.
  if (ending_) ending_->Stop();
  motion_.kill();
  if (auto old = std::exchange(effectObject_, nullptr)) destroy(old);
  if (!address_.empty()) ResourceManager::ReleaseAsset(std::exchange(address_, {}));
}

Task<> EffectLoader::SetTimeout(float seconds, Action<> action) {
  co_await engine::seconds(seconds);
  action();
}

// Whoever waits for an effect that is missing goes on at once.
void EffectLoader::show(const Ref<Template>& effect) {
  int turn = turn_;
  status_ = LoadingStatus::Loaded;
  if (!effect) return complete();
  effectObject_ = effect->instantiate(&node());
  onLoad();
  // A listener of onLoad may have unloaded this effect or asked for another; effectObject_ is then
  // not the one made above.
  if (turn != turn_) return;
  if (playOnLoad)
    Play();
  else
    effectObject_->setActive(false);
}

void EffectLoader::Play() {
  if (!effectObject_) throw Failure("特效资源未加载完成");
  status_ = LoadingStatus::Playing;
  effectObject_->setActive(true);
  // Effects without an Effect component count as one second long.
  float duration = 1;
  if (auto effect = effectObject_->component<Effect>()) {
    duration = effect->Time;
    // On a second Play the handler of the first is still set, and a looping effect would finish at
    // once.
    effect->OnPlayComplete = {};
    effect->Play();
    // Set afterwards: a looping effect, which tells at once, never ends for its loader.
    effect->OnPlayComplete = {this, &EffectLoader::complete};
  } else {
    // Without this a second Play would be completed early by the timer of the first.
    if (ending_) ending_->Stop();
    ending_ = LumoTimer::SetTimeout(duration, {this, &EffectLoader::complete});
  }
  move(duration);
}

void EffectLoader::complete() {
  // Set before the listeners run, so that a handle they ask already says it is over.
  status_ = LoadingStatus::Finished;
  onPlayComplete();
}

void EffectLoader::move(float seconds) {
  if (path.empty()) return;
  PathOptions options{
      .curved = isBezier, .place = isLocalPath ? Place::Local : Place::World, .onDirection = {}};
  // Only curved paths turn the node; on straight ones it keeps its rotation.
  if (isBezier) options.onDirection = {this, &EffectLoader::faceAlong};
  motion_ = moveAlong(&node(), path, seconds, options);
}

void EffectLoader::faceAlong(const Vec3& direction) {
  // The share of the remaining turn made per call: after two calls about half is left, 0.7 * 0.7 =
  // 0.49.
  constexpr float swiftness = 0.3f;
  Quat wanted = lookRotation(direction);
  if (isLocalPath)
    node().setLocalRotation(lerp(node().localRotation(), wanted, swiftness));
  else
    node().setRotation(lerp(node().rotation(), wanted, swiftness));
}

}  // namespace Kiv::UI
