#pragma once
#include "framework/mvc/MVCComponents.h"

namespace Kiv::UI {

/// What can be done with a building. The number is also the place of its icon, and tables use it.
enum class HomePopMenuId : int {
  MENUID_UPGRADE = 0,
  MENUID_DESTROY = 1,
  MENUID_SPEEDUP = 2,
  MENUID_CREATE_HERO = 3,
  MENUID_GOD = 4,
  MENUID_UPGRADE_COMBINE = 5,
  MENUID_ENHANCE_COMBINE = 6,
  MENUID_COMBINE = 7,
  MENUID_CRYSTAL_CHANGE = 8,
  MENUID_RUNE_SOCKET = 9,
  MENUID_COIN = 10,
  MENUID_ENERGY = 11,
  MENUID_STONE = 12,
  MENUID_IRON = 13,
  MENUID_WOOD = 14,
  MENUID_CLANMAIN = 15,
  MENUID_BLACKMARKET = 16,
  MENUID_ARENA = 17,
  MENUID_ACHIEVEMENT = 18,
  MENUID_FRIEND = 19,
  MENUID_BAG = 20,
  MENUID_MAIL = 21,
  MENUID_BLACKSMITH = 22,
  MENUID_ASTROLOGY = 23,
  MENUID_ALTAR = 24,
  MENUID_QUEST = 25,
  MENUID_Hero = 26,
  MENUID_WISH = 27,
  MENUID_RESOLVE = 28,
  MENUID_SWITCH_JOB = 29,
  MENUID_SWITCH_TREE = 30,
  MENUID_DUNGEON = 31,
  MENUID_CLIMBINGTOWER = 32,
  MENUID_NPC = 33,
  MENUID_FAMILYINFO = 34,
  MENUID_BACK = 35,
};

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
