#pragma once
#include "framework/scenes/SceneAttribute.h"

namespace Kiv::Scenes {

/// The rows of the developer tools, for the table of scenes. Their room stands above this one and defines
/// them; builds for players have neither.
// no patch points
struct DeveloperRows {
  static ComponentRow GmRequests();
  static ComponentRow GmConsole();  ///< only in the developer environment
  static ComponentRow BattleDebugger();
};

}  // namespace Kiv::Scenes
