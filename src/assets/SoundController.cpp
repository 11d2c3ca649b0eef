/*
 * Turns requests for sounds into asset addresses and hands the clips to the sound manager, which
 * plays them by group. Short sounds stay in a map after their first load and then play at once;
 * music is loaded for each request, and only the piece wanted last gets played.
 */
#include "assets/SoundController.h"

#include "assets/SoundManager.h"
#include "core/AccountPrefs.h"
#include "framework/assets/ResourceManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/SoundNotifyArg.h"

namespace Kiv::Controllers {
namespace {

constexpr const char* music = "Music";

const char* groupOf(SoundType type) {
  switch (type) {
    case SoundType::BGM:
      return music;
    case SoundType::Battle:
      return "Battle";
    default:
      return "SoundEffect";
  }
}

}  // namespace

void SoundController::OnRegister() {
  notifier->AddNotify(GameNotifyIds::SCENE_PLAYSFX, {this, &SoundController::OnPlaySound});
  auto manager = SoundManager::Instance();
  manager->SetFloat("MusicVolume", AccountPrefs::musicVolume());
  manager->SetFloat("SoundEffectVolume", AccountPrefs::soundEffectVolume());
  manager->SetFloat("BattleVolume", AccountPrefs::battleSfxVolume());
}

void SoundController::OnPlaySound(NotifyArg& arg) {
  auto sound = arg.to<SoundNotifyArg>();
  // Without a SoundNotifyArg the message's text is the name, and the sound is a single effect that
  // does not loop.
  std::string name = sound ? sound->Id : arg.Params.text();
  std::string group = groupOf(sound ? sound->SoundType : SoundType::SFX);
  bool loop = sound && sound->Loop;
  if (sound && name == "Sfx_ButtonClick") name = "click";
  // "Sfx_ButtonClick" in a SoundNotifyArg thus ends as "Audio/click".
  std::string address = name.starts_with("Audio") ? name : "Audio/" + name;
  // Noted before loading starts, so that an earlier piece that arrives late finds itself replaced.
  if (group == music) wantedMusic_ = address;
  if (atHand_.has(address)) return SoundManager::Instance()->Play(group, atHand_[address], loop);
  StartTask(loadAndPlay(address, group, loop));
}

Task<> SoundController::loadAndPlay(std::string address, std::string group, bool loop) {
  auto clip = co_await ResourceManager::LoadAsset<SoundClip>(address);
  ResourceManager::ReleaseAsset(address);
  if (!clip || (group == music && address != wantedMusic_)) co_return;  // others were asked for meanwhile
  if (group != music) atHand_.set(address, clip);
  SoundManager::Instance()->Play(group, clip, loop);
}

}  // namespace Kiv::Controllers
