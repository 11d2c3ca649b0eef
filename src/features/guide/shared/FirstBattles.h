#pragma once
#include "framework/mvc/MVCComponents.h"
#include "framework/Prelude.h"

namespace Kiv::Controllers {

/// For a player with a hero: into the next of his first two battles while the guide is on, else home. Home
/// too when the server does not let the battle begin.
void GoToFirstBattleOrHome(MVCController& from);

}  // namespace Kiv::Controllers
