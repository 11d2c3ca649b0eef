/*
 * Plays clips through one player for each group. A player enters itself with the manager when it
 * starts, and the manager passes each request to the player of the named group. Music has one
 * source that fades in, while effects take sources from a pool and return them when they have
 * ended. Clicks on images do not call the manager but send a message that asks for the sound.
 */
#include "assets/SoundManager.h"

#include "engine/anim.h"
#include "engine/core/class_tables.h"
#include "engine/ui.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyCenter.h"
#include "framework/messages/SoundNotifyArg.h"

ENGINE_CLASS(Kiv::SoundManagement::SoundPlayerBase, (engine::Component), (groupName))
ENGINE_CLASS(Kiv::SoundManagement::BgmPlayer, (Kiv::SoundManagement::SoundPlayerBase), ())
ENGINE_CLASS(Kiv::SoundManagement::SfxPlayer, (Kiv::SoundManagement::SoundPlayerBase), (cacheSize))
ENGINE_CLASS(Kiv::SoundManagement::BattleSfxPlayer, (Kiv::SoundManagement::SfxPlayer), ())
ENGINE_CLASS(Kiv::SoundManagement::SoundManager, (engine::Component), (mixer))
ENGINE_CLASS(Kiv::SoundManagement::ImageClickSfx, (engine::Component), (sfx))
ENGINE_CLASS(Kiv::Notify::SoundNotifyArg, (), (Id, SoundType, Loop, Cache))

namespace Kiv::SoundManagement {

// ---- One source

void SoundPlayCtrl::Play(const Ref<SoundClip>& clip, bool loop) {
  state = SoundPlayState::Playing;
  source->clip = clip;
  source->loop = loop;
  source->play();
}

void SoundPlayCtrl::Pause() {
  if (state != SoundPlayState::Playing) return;
  state = SoundPlayState::Paused;
  source->pause();
}

void SoundPlayCtrl::UnPause() {
  if (state != SoundPlayState::Paused) return;
  state = SoundPlayState::Playing;
  source->resume();
}

void SoundPlayCtrl::Stop() {
  state = SoundPlayState::Stopped;
  source->stop();
}

// Ends a clip that has run out: one of length 2 stops once the position is 2 or more. A paused one
// is left alone wherever it stands. The source must still exist, which SfxPlayer checks before it
// calls.
void SoundPlayCtrl::Tick() {
  if (state == SoundPlayState::Playing && source->position() >= source->clip->length()) Stop();
}

// ---- Players

Opt<std::string> SoundPlayerBase::mixerGroup() const {
  return SoundManager::Instance()->GetMixerGroup(groupName);
}

void SoundPlayerBase::onStart() {
  manager_ = SoundManager::Instance();
  // AddPlayer throws when the group is taken, and OnInit is then not reached. The groupName has to
  // be set before this.
  manager_->AddPlayer(this);
  OnInit();
}

void SoundPlayerBase::onDestroy() {
  // The manager may be gone first. Instance() would make a new one here, so the weak reference is
  // asked instead.
  if (auto manager = manager_.lock()) manager->RemovePlayer(*this);
  OnRemove();
}

// Needs manager_, so it can be called only after onStart has set it.
Ref<SoundSource> SoundPlayerBase::newSource() {
  auto source = node().add<SoundSource>();
  source->mixer = manager_->mixer;
  source->group = groupName;
  return source;
}

void BgmPlayer::Play(const Ref<SoundClip>& clip, bool loop) {
  auto& source = playCtrl_->source;
  // Asking again for the piece that is still playing does not restart it; once it has expired, the
  // same clip starts anew.
  if (source->clip == clip && !playCtrl_->expired()) return logDebug("重复播放无效");
  // The source fades, not the group's volume: the next piece or the settings may need that meanwhile.
  source->volume = 0;
  tween(source, &SoundSource::volume, 1.f, FadeTime).realTime();
  playCtrl_->Play(clip, loop);
}

void SfxPlayer::Play(const Ref<SoundClip>& clip, bool loop) { borrow()->Play(clip, loop); }

Ref<SoundPlayCtrl> SfxPlayer::borrow() {
  Ref<SoundPlayCtrl> ctrl;
  // Takes the source that has been idle longest. Entries whose source was destroyed meanwhile are
  // dropped on the way, and a new source is made only when none is left.
  while (!ctrl && !inactiveCtrls_.empty()) {
    auto idle = inactiveCtrls_.front();
    inactiveCtrls_.pop_front();
    if (idle->source) ctrl = idle;
  }
  if (ctrl)
    ctrl->source->setEnabled(true);
  else
    ctrl = make<SoundPlayCtrl>(newSource());
  activeCtrls_.add(ctrl);
  return ctrl;
}

void SfxPlayer::onFrame() {
  // Runs backwards because removeAt moves the later entries down: when entry 1 of three goes, the
  // former entry 2 moves into its place but has had its turn.
  for (int i = activeCtrls_.size() - 1; i >= 0; --i) {
    auto ctrl = activeCtrls_[i];
    if (ctrl->source) ctrl->Tick();
    // An entry without a source leaves the list too, but has nothing to give back.
    if (ctrl->source && !ctrl->expired()) continue;
    activeCtrls_.removeAt(i);
    if (ctrl->source) giveBack(ctrl);
  }
}

void SfxPlayer::giveBack(const Ref<SoundPlayCtrl>& ctrl) {
  // With a cacheSize of 2, a third source that falls idle is destroyed; with 0, each one is.
  if (int(inactiveCtrls_.size()) >= cacheSize) return destroy(ctrl->source);
  ctrl->source->setEnabled(false);
  // An idle source lets go of its clip, so the pool does not hold on to sounds that have ended.
  ctrl->source->clip = nullptr;
  inactiveCtrls_.push_back(ctrl);
}

void SfxPlayer::Pause() {
  for (const auto& ctrl : activeCtrls_) ctrl->Pause();
}
void SfxPlayer::UnPause() {
  for (const auto& ctrl : activeCtrls_) ctrl->UnPause();
}
void SfxPlayer::Stop() {
  // Paused sounds are stopped as well. The entries stay in the list, since sorting them out is
  // left to onFrame.
  for (const auto& ctrl : activeCtrls_) ctrl->Stop();
}

// ---- The manager

Weak<SoundManager>& SoundManager::instance() {
  // Weak, so it does not keep the manager alive; after the manager is destroyed, Instance() makes
  // another.
  static Weak<SoundManager> one;
  return one;
}

Ref<SoundManager> SoundManager::Instance() {
  if (auto known = instance().lock()) return known;
  auto host = Node::create("SoundManager");
  host->keep();
  // The new manager enters itself in instance() through onCreate.
  return host->add<SoundManager>();
}

// One that a layout brings along takes part only when there is none yet.
void SoundManager::onCreate() {
  if (!instance()) {
    instance() = this;
    return;
  }
  logError("SoundManager 单例错误");
  destroy(Ref<Object>(this));
}

Opt<std::string> SoundManager::GetMixerGroup(const std::string& path) const {
  // Empty when there is no mixer or the mixer does not know the group.
  if (!mixer || !mixer->hasGroup(path)) return {};
  return path;
}

void SoundManager::SetFloat(const std::string& parameter, float value) {
  // Without a mixer the value is dropped, not kept for later.
  if (mixer) mixer->setNumber(parameter, value);
}

void SoundManager::AddPlayer(const Ref<SoundPlayerBase>& player) {
  if (playerMap_.has(player->groupName)) throw Failure("the group has a player: " + player->groupName);
  playerMap_.set(player->groupName, player);
}

void SoundManager::RemovePlayer(const SoundPlayerBase& player) {
  auto known = playerMap_.has(player.groupName) ? playerMap_[player.groupName] : nullptr;
  // A player that AddPlayer refused is destroyed under the same group name, and must not take out
  // the one that holds the group.
  if (known.raw() == &player) playerMap_.remove(player.groupName);
}

void SoundManager::Play(const std::string& groupName, const Ref<SoundClip>& clip, bool loop) {
  auto player = playerMap_.find(groupName);
  if (!player) return logError("[Sound Manager] 找不到Sound Group : " + groupName);
  player->Play(clip, loop);
}

void SoundManager::StopAll() {
  for (const auto& [group, player] : playerMap_) player->Stop();
}

// ---- Clicks

void ImageClickSfx::onStart() {
  if (auto image = node().component<Image>()) clicks(image).clicked.hook({this, &ImageClickSfx::PlaySFX});
}

void ImageClickSfx::PlaySFX() {
  NotifyCenter::Instance()->Send(GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>(sfx));
}

}  // namespace Kiv::SoundManagement
