#pragma once
#include "config/Buildings.h"
#include "core/Rewards.h"
#include "net/records/Buildings.h"

// What holds for all buildings, apart from any screen.

namespace Kiv::Game {

enum class SpeedBuildType : int { USE_ITEM = 1, USE_GEM = 2 };

struct BuildingRules {
  /// What a building has at a level; at level 0 what it will have at level 1. None beyond the last level.
  static Ref<ConfigBuildLevel> LevelRow(const Ref<ConfigBuild>& kind, int level);
  /// Costs and needs of the step that leads beyond a level; none at the top.
  static Ref<ConfigBuildLevel> NextRow(const Ref<ConfigBuild>& kind, int level);
  static bool IsTop(const Ref<ConfigBuild>& kind, int level) { return !NextRow(kind, level); }

  /// Whole units that lie ready after these seconds.
  static int Produced(const ConfigBuildLevel& row, int64_t seconds);
  /// Whole seconds, by the server's clock.
  static int64_t SecondsSince(int64_t mills);
  /// How many seconds a build still takes; 0 when its time is over.
  static int64_t SecondsUntil(int64_t mills);
  /// Of a build that is under way: how much of it is done.
  static float Progress(int64_t secondsLeft, int64_t secondsInAll);

  /// Gems that end a build at once, and speed-up items that do.
  static int GemPrice(int64_t secondsLeft, int secondsPerGem);
  static int ItemsNeeded(int64_t millsLeft, int secondsPerItem);

  // Why something is not possible yet, in the player's language
  static std::string NeedsAccount(int level);
  static std::string NeedsCastle(int level);
  static std::string NeedsStage(int stageId);
};

/// What stands in the way of a building or its next level.
struct BuildingNeeds {
  std::string refusal;                       ///< the first thing that is missing, resources aside
  List<Ref<CombineNeedItemData>> resources;  ///< what is missing of each

  bool met() const { return refusal.empty() && resources.empty(); }
};

}  // namespace Kiv::Game
