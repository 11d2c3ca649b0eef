#pragma once
#include "core/GameEnums.h"
#include "core/TaskActionFactory.h"
#include "framework/Singlton.h"

namespace Kiv::Battle3::DataProvider {
class BattleDataProvider;
}

namespace Kiv::Game {

/// Tests the conditions of missions, achievements, unlocks and NPC heroes: a target, four parameters and the
/// progress so far. 0 as a parameter means any.
class TaskService : public Singlton<TaskService> {
 public:
  /// Between these lie the targets whose progress only the client sees.
  static constexpr int MIN_CLIENT_CONDITION = 20000, MAX_CLIENT_CONDITION = 20100;

  /// By a row of game conditions; false without one.
  bool IsConditonMeet(int configId, int count = 0);
  /// Battles are not looked at again: what they add has been counted when they ended.
  bool IsConditonMeet(MissionTarget target, int& count, const TaskArgs& args);
  /// Brings the count up to date. Targets that nobody measures are met once the count reaches p4.
  bool UpdateCondition(MissionTarget target, int& count, const TaskArgs& args);
  /// False for a target that only the server counts.
  bool NeedLocalDacide(MissionTarget id, Ref<ITaskAction>& action);

  /// The targets that may change with a part of the game.
  List<MissionTarget> GetMissionTargetsByModule(TaskModulesType module) const;
  bool CheckModules(MissionTarget target, TaskModulesType module) const;

  /// `lis` is the id of a dungeon, hidden stage or tower floor; of a stage it is digits: difficulty, island
  /// and stage, two each. Its body stands with the actions of battles, in the room that knows them.
  bool IsBattleMatch(
      const Battle3::DataProvider::BattleDataProvider& dataProvider, int battleType, int lis) const;
  /// `param` as digits: 1 melee or 2 ranged, the category, the job, two each.
  bool IsJobMatch(HeroJob job, int param) const;

  /// The next login begins with new actions.
  void OnRemove() { mTaskActionFactory->ClearAllAction(); }

 private:
  /// Two digits of a number, counted in pairs from the right.
  static int digits(int number, int pair);

  Ref<TaskActionFactory> mTaskActionFactory = make<TaskActionFactory>();
};

}  // namespace Kiv::Game
