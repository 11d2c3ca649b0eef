#pragma once
#include "framework/Prelude.h"

namespace Kiv::Startup {

/// Gives the sound manager its mixer and its players. Wait for `isDone`, which also comes without a mixer: a
/// game without sound is still a game.
class SimpleAudioStartup : public Object {
 public:
  SimpleAudioStartup();

  bool isDone = false;

 private:
  Task<> load();
};

}  // namespace Kiv::Startup
