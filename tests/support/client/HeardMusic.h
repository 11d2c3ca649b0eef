#pragma once
#include "framework/messages/GameNotifyIds.h"
#include "framework/messages/NotifyCenter.h"
#include "framework/messages/SoundNotifyArg.h"

namespace Kiv {

/// The pieces of music that are asked for while it lives.
class HeardMusic {
 public:
  List<std::string> pieces;

  HeardMusic() {
    auto hear = [this](NotifyArg& arg) {
      auto sound = arg.to<SoundNotifyArg>();
      if (sound && sound->SoundType == SoundType::BGM) pieces.add(sound->Id);
    };
    NotifyCenter::Instance()->Receive(GameNotifyIds::SCENE_PLAYSFX, {ear_, hear});
  }

 private:
  Ref<Object> ear_ = make<Object>();
};

}  // namespace Kiv
