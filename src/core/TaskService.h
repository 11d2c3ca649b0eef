#pragma once
#include <array>
#include "config/Enums.h"
#include "config/Stages.h"
#include "core/GameEnums.h"
#include "framework/Prelude.h"
#include "framework/Singlton.h"

namespace Kiv::Game {

/// The parameters p1 to p4 of a condition. p4 is the amount to reach.
using TaskArgs = std::array<int, 4>;

/// Measures one kind of progress: it brings the count up to date and answers whether the condition is met.
/// Some count anew each time, others add to the caller's count what has just happened.
using TaskAction = bool (*)(int& count, const TaskArgs& args);

/// Adds a target whose model stands in a higher room, by a line beside that model:
///
///   const TaskTarget friends{MissionTarget::MISSION_TARGET_FRIEND_COUNT, [](int& count, const TaskArgs&
///   args) {
///     ...
///   }};
struct TaskTarget {
  TaskTarget(MissionTarget target, TaskAction action);
};

/// Where a battle takes place, as far as conditions ask.
struct BattlePlace {
  BattleType type{};
  Ref<ConfigStage> stage;  ///< of a stage battle
  int id = 0;              ///< of the row of a dungeon, a hidden stage or a tower floor
};

/// Tests the conditions of missions, achievements, unlocks and NPC heroes: a target, four parameters and the
/// progress so far. 0 as a parameter means any.
class TaskService : public Singlton<TaskService> {
 public:
  /// By a row of game conditions; false without one.
  bool IsConditonMeet(int configId, int count = 0);
  /// Battles are not looked at again: what they add has been counted when they ended.
  bool IsConditonMeet(MissionTarget target, int& count, const TaskArgs& args);
  /// Brings the count up to date. Targets that nobody measures are met once the count reaches p4.
  bool UpdateCondition(MissionTarget target, int& count, const TaskArgs& args);
  /// Null for a target that only the server counts.
  TaskAction FindAction(MissionTarget target) const;

  /// The targets that may change with a part of the game.
  List<MissionTarget> GetMissionTargetsByModule(TaskModulesType module) const;
  bool CheckModules(MissionTarget target, TaskModulesType module) const;

  /// `place` of a stage is written as digits: difficulty, island and stage, two each. Arena battles have
  /// none.
  bool IsBattleMatch(const BattlePlace& battle, int battleType, int place) const;
  /// `param` as digits: 1 melee or 2 ranged, the category, the job, two each.
  bool IsJobMatch(HeroJob job, int param) const;
};

}  // namespace Kiv::Game
