#pragma once
#include "engine/app/settings.h"
#include "engine/core/object.h"

namespace engine {

/// What runs on the engine.
class Game : public Object {
 public:
  /// Called once, when the first scene stands and before any of its components starts.
  virtual void boot() = 0;

  int exitCode = 0;
};

enum class Pace {
  Steady,   // as many frames a second as the project file allows
  Hurried,  // frames follow each other without pause, each counting as one of the steady kind
};

/// Opens the window, loads the first scene, boots the game and runs frames until the window is closed or the
/// device is told to quit. While the window is minimised frames rest, and that time counts as none. Answers
/// the game's exit code.
int run(const Settings& settings, Game& game, Pace pace = Pace::Steady);

}  // namespace engine
