#pragma once
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyCenter.h"
#include "framework/messages/SoundNotifyArg.h"
#include "framework/Prelude.h"

// What is heard in the shop and at the altar. Either may lie over the other, so the last to close brings back
// the music of the home.

namespace Kiv::UI {

struct ShopSounds {
  static void Play(const std::string& address, SoundType type = SoundType::SFX, bool loops = false) {
    NotifyCenter::Instance()->Send(
        GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>(address, type, loops), true);
  }
  static void PlayOwnMusic() { Play("Audio/BGM07", SoundType::BGM, true); }
  static void PlayHomeMusic() { Play("Audio/BGM02", SoundType::BGM, true); }
};

}  // namespace Kiv::UI
