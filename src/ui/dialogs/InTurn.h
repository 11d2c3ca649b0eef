#pragma once
#include "framework/Prelude.h"

namespace Kiv::UI {

/// For what the game opens by itself: `open` runs when the player has closed the window that he is at or
/// that is on its way, and of several one runs after the other.
///
///   InTurn({this, &NewsController::showNews});
void InTurn(Action<> open);

}  // namespace Kiv::UI
