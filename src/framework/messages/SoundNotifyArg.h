#pragma once
#include "framework/messages/NotifyArg.h"

namespace Kiv::Notify {

using LumoSDK::Notification::NotifyArg;

enum class SoundType : int { SFX = 0, BGM = 1, Battle = 2 };

/// Of SCENE_PLAYSFX: a sound by its name or address. A message with a plain text plays that once.
class SoundNotifyArg : public NotifyArg {
 public:
  SoundNotifyArg() = default;
  explicit SoundNotifyArg(std::string id, Notify::SoundType type = Notify::SoundType::SFX, bool loop = false)
      : Id(std::move(id)), SoundType(type), Loop(loop) {}

  std::string Id;
  Notify::SoundType SoundType{};
  bool Loop = false;
  bool Cache = false;  // for senders and scripts

  void ResetAndClear() override { *this = {}; }
};

}  // namespace Kiv::Notify
