#include "assets/SoundController.h"

#include "assets/SoundManager.h"
#include "core/AccountPrefs.h"
#include "engine/core/class_tables.h"
#include "framework/assets/ResourceManager.h"
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/SoundNotifyArg.h"

ENGINE_CLASS(Kiv::Controllers::SoundController, (), ())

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
  std::string name = sound ? sound->Id : arg.Params.text();
  std::string group = groupOf(sound ? sound->SoundType : SoundType::SFX);
  bool loop = sound && sound->Loop;
  if (sound && name == "Sfx_ButtonClick") name = "click";
  std::string address = name.starts_with("Audio") ? name : "Audio/" + name;

  ResourceManager::LoadAsset<SoundClip>(
      address, {this, [group, loop, address](const Ref<SoundClip>& clip) {
                  if (clip) SoundManager::Instance()->Play(group, clip, loop);
                  // One hold keeps each short sound at hand. Music goes
                  // with the source that plays it.
                  bool keeps = clip && group != music && ResourceManager::HoldsOf(address) == 1;
                  if (!keeps) ResourceManager::ReleaseAsset(address);
                }});
}

}  // namespace Kiv::Controllers
