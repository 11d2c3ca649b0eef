#pragma once
#include "engine/media.h"
#include "framework/mvc/MVCComponents.h"
#include "framework/Prelude.h"

namespace Kiv::Controllers {

/// Loads the sounds that anybody asks for and has them played.
class SoundController : public MVCController {
 public:
  void OnPlaySound(NotifyArg& arg);

 protected:
  void OnRegister() override;

 private:
  Task<> loadAndPlay(std::string address, std::string group, bool loop);

  /// Short sounds, by address. Music goes with the source that plays it.
  Map<std::string, Ref<SoundClip>> atHand_;
  std::string wantedMusic_;  // the piece that was asked for last
};

}  // namespace Kiv::Controllers
