/*
 * Declares tests for mission conditions as static functions with one common signature, and a
 * lookup that leads from a target to its test. The struct has no fields: what a test needs besides
 * the account and the tables comes in through its parameters. The count is taken by reference, so
 * a caller has to pass a variable and may find it changed afterwards. TaskService fills the
 * arguments in the order p1 to p4, and p4 is the amount that it compares a count with.
 */
#pragma once
#include "core/TaskService.h"

namespace Kiv::Game {

/// The targets that only the account and the tables are asked for.
struct TaskActions {
  /// Null when the target is measured elsewhere, or not at all.
  static TaskAction Find(MissionTarget target);

  // Heroes
  static bool AccountLevel(int& count, const TaskArgs& args);
  static bool LoginDays(int& count, const TaskArgs& args);
  static bool HeroCount(int& count, const TaskArgs& args);
  static bool HeroLevel(int& count, const TaskArgs& args);
  static bool HeroLevelAmount(int& count, const TaskArgs& args);
  static bool HeroJobAmount(int& count, const TaskArgs& args);
  static bool NpcCount(int& count, const TaskArgs& args);
  static bool WeaponProficiency(int& count, const TaskArgs& args);
  static bool FreeHeroPlaces(int& count, const TaskArgs& args);
  static bool HeroAndNpcCount(int& count, const TaskArgs& args);
  static bool HeroGenderCount(int& count, const TaskArgs& args);

  // Stages and dungeons
  static bool StageUnlocked(int& count, const TaskArgs& args);
  static bool DungeonWins(int& count, const TaskArgs& args);
  static bool DungeonsToday(int& count, const TaskArgs& args);
  static bool StageWins(int& count, const TaskArgs& args);
  static bool StagesToday(int& count, const TaskArgs& args);
  static bool HiddenStageWon(int& count, const TaskArgs& args);
  static bool StarChestClaimed(int& count, const TaskArgs& args);

  // Equipment, items, achievements, buildings
  static bool EnhanceLevel(int& count, const TaskArgs& args);
  static bool EquipmentOwned(int& count, const TaskArgs& args);
  static bool EquipmentWorn(int& count, const TaskArgs& args);
  static bool ItemAmount(int& count, const TaskArgs& args);
  static bool AchievementCount(int& count, const TaskArgs& args);
  static bool AchievementLevel(int& count, const TaskArgs& args);
  static bool BuildingUnlocked(int& count, const TaskArgs& args);
  static bool BuildingsCreated(int& count, const TaskArgs& args);
  static bool BuildingLevel(int& count, const TaskArgs& args);
};

}  // namespace Kiv::Game
