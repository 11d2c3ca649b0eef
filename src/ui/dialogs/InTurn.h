#pragma once
#include "framework/Prelude.h"

namespace Kiv::UI {

/// What has happened is told before anything greets the player, such as a lesson or the gifts of the day.
enum class Turn { News, Greeting };

/// For what the game opens by itself: `open` runs when the player has closed the window that he is at or
/// that is on its way, and of several one runs after the other. The name of the view lets those wait for it
/// who keep all else back.
///
///   InTurn({this, &NewsController::showNews});
///
/// The handle takes it back.
TaskHandle InTurn(Action<> open, Turn turn = Turn::News, const std::string& view = {});

/// Whoever knows that it is not the time yet: a lesson runs, or news is on its way. All of them are found in
/// the context.
class IKeepsTurns {
 public:
  virtual ~IKeepsTurns() = default;
  virtual bool KeepsBack(Turn turn, const std::string& view) const = 0;
};

}  // namespace Kiv::UI
