#pragma once
#include "features/home/shared/HomePopMenuId.h"
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {

/// The ways from the home base to the rest of the game. Each names a message that opens a screen, or a scene.
/// A way is open as soon as its feature listens, or its scene is declared: until then buttons show a lock,
/// and tell that it opens later.
struct HomeWays {
  static constexpr const char* comingSoon = "COMMON_TIP_COMING_SOON";

  /// Whether a menu entry leads somewhere. Those that the home base serves itself always do.
  static bool IsOpen(HomePopMenuId entry);
  static bool IsOpen(NotifyId screen);

  /// False for entries that are no ways.
  static bool Go(HomePopMenuId entry);
  static void Go(NotifyId screen, Value arguments = {});
  static void GoToScene(std::string_view name, Value data = {}, bool immediate = false);
};

}  // namespace Kiv::UI
