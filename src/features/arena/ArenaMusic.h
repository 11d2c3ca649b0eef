#pragma once
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyCenter.h"
#include "framework/messages/SoundNotifyArg.h"
#include "framework/Prelude.h"

namespace Kiv::UI {

/// Takes the place of the music that plays, at once.
inline void PlayMusic(const std::string& address, bool loop) {
  NotifyCenter::Instance()->Send(
      GameNotifyIds::SCENE_PLAYSFX, make<SoundNotifyArg>(address, SoundType::BGM, loop), true);
}

}  // namespace Kiv::UI
