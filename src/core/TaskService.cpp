/*
 * Decides whether a condition is met, and says which targets belong to which part of the game. A
 * condition from the tables is unpacked into target, count and arguments; targets that count
 * events are then only compared with p4, while the others go on to UpdateCondition(), where an
 * action measures them anew. The module lists and the job match stand apart from this path and
 * change nothing.
 */
#include "core/TaskService.h"

#include "config/GameConfigMgr.h"
#include "core/GameConstants.h"
#include "core/HeroJobExtention.h"

namespace Kiv::Game {
namespace {

using enum MissionTarget;

/// The figures of arena and friends lie among these, but can be measured at any time.
bool countsEvents(MissionTarget target) {
  bool live = MISSION_TARGET_ARENA_FIGHT <= target && target <= MISSION_TARGET_ARENA_DAILY_WIN;
  // Both limits belong to the range. The arena targets are taken out of it, so asking for them
  // measures them anew.
  return TaskService::MIN_CLIENT_CONDITION <= int(target) &&
         int(target) <= TaskService::MAX_CLIENT_CONDITION && !live;
}

struct Module {
  TaskModulesType type;
  List<MissionTarget> targets;
};
// A target may stand in several lists, as MISSION_TARGET_NEW_HERO_ACCOUNT does under ACCOUNT and
// Building, so a target does not lead back to one module.
const Module modules[] = {
    {TaskModulesType::ACCOUNT,
     {MISSION_TARGET_ACCOUNT_LV,
      MISSION_TARGET_HERO_LEVEL,
      MISSION_TARGET_HERO_OCC_EXP,
      MISSION_TARGET_HERO_LEVEL_AMOUNT,
      MISSION_TARGET_HERO_COUNT,
      MISSION_TARGET_HERO_NPC_COUNT,
      MISSION_TARGET_HERO_JOB_AMOUNT,
      MISSION_TARGET_DAILY_PEV_STAGE_COUNT,
      MISSION_TARGET_DAILY_DUNGEON_COUNT,
      MISSION_TARGET_PEV_STAGE_COUNT,
      MISSION_TARGET_DUNGEON_TOTAL_COUNT,
      MISSION_TARGET_PVE_HIDE_STAGE,
      MISSION_TARGET_PVE_CLAIM_CAHEST,
      MISSION_TARGET_EQUIP_ON_HEROS,
      MISSION_TARGET_EQUIP_ENHANCE_LEVEL,
      MISSIONG_TARGET_GET_EQUIPMENT,
      MISSION_TARGET_HAS_ITEM,
      MISSION_TARGET_FINISH_ACHIEVEMENT,
      MISSION_TARGET_AMOUNT_ACHIEVEMENT,
      MISSION_TARGET_NEW_HERO_ACCOUNT,
      MISSION_TARGET_NPC_COUNT,
      MISSION_TARGET_HERO_GENDER_COUNT}},
    {TaskModulesType::Battle,
     {MISSION_TARGET_BATTLE_MONSTER_KILL, MISSION_TARGET_BATTLE_SKILL_COUNT,
      MISSION_TARGET_BATTLE_VECTORY_WITH_JOB, MISSION_TARGET_BATTLE_VECTORY_HAS_JOB,
      MISSION_TARGET_BATTLE_VECTORY_HERO_COUNT, MISSION_TARGET_BATTLE_VECTORY_LOW_HP,
      MISSION_TARGET_BATTLE_STILL_STAND, MISSION_TARGET_BATTLE_QUICK_FINISH,
      MISSION_TARGET_BATTLE_FOCUS_ON_MONSTER, MISSION_TARGET_BATTLE_SKILL_TARGET_COUNT}},
    {TaskModulesType::Arean,
     {MISSION_TARGET_ARENA_FIGHT, MISSION_TARGET_ARENA_WIN, MISSION_TARGET_ARENA_DAILY_WIN,
      MISSION_TARGET_ARENA_DEFEND, MISSION_TARGET_ARENA_COMBO, MISSION_TARGET_ARENA_SCORE}},
    {TaskModulesType::Quest,
     {MISSION_TARGET_PVE_STAGE_STARS, MISSION_TARGET_PVE_STAGE_UNLOCK, MISSION_TARGET_PVE_ILAND_STARS,
      MISSION_TARGET_PVE_ILAND_UNLOCK}},
    {TaskModulesType::Building,
     {MISSION_TARGET_BUILD_CREATE, MISSION_TARGET_BUILD_UPGRADE, MISSION_TARGET_BUILD_UNLOCK,
      MISSION_TARGET_NEW_HERO_ACCOUNT}},
    {TaskModulesType::Other,
     {MISSION_TARGET_FINISH_NEWBEE, MISSION_TARGET_MAIN_MISSION, MISSION_TARGET_CLIAM_MISSION,
      MISSION_TARGET_FINISH_MISSION, MISSION_TARGET_FRIEND_COUNT}}};

}  // namespace

// The count is a copy here: what an action writes into it is lost, and only the answer reaches the
// caller.
bool TaskService::IsConditonMeet(int configId, int count) {
  auto row = GameConfigMgr::Instance()->FindGameCondition(configId);
  return row && IsConditonMeet(row->condition, count, {row->p1, row->p2, row->p3, row->p4});
}

bool TaskService::IsConditonMeet(MissionTarget target, int& count, const TaskArgs& args) {
  // An action may add to the count at each call, as TaskAction20001 does. Merely asking about an
  // event target must therefore not run its action.
  return countsEvents(target) ? count >= args[3] : UpdateCondition(target, count, args);
}

bool TaskService::UpdateCondition(MissionTarget target, int& count, const TaskArgs& args) {
  Ref<ITaskAction> action;
  // The default action leaves the count alone and compares it with p4. It is used without a check,
  // so TaskActionDef has to stay registered under the name that the factory builds.
  if (!NeedLocalDacide(target, action)) action = mTaskActionFactory->GetAction(MISSION_TARGET_Def);
  return action->Meet(count, args);
}

bool TaskService::NeedLocalDacide(MissionTarget id, Ref<ITaskAction>& action) {
  action = mTaskActionFactory->GetAction(id);
  return bool(action);
}

List<MissionTarget> TaskService::GetMissionTargetsByModule(TaskModulesType module) const {
  for (const Module& each : modules)
    if (each.type == module) return each.targets;
  // A module without a list has no targets, and CheckModules() is then false for each target.
  return {};
}

bool TaskService::CheckModules(MissionTarget target, TaskModulesType module) const {
  return GetMissionTargetsByModule(module).contains(target);
}

int TaskService::digits(int number, int pair) {
  // Each round drops the two rightmost digits: of 20301, pair 0 is 1, pair 1 is 3 and pair 2 is 2.
  for (; pair > 0; --pair) number /= 100;
  return number % 100;
}

bool TaskService::IsJobMatch(HeroJob job, int param) const {
  // So 20301 asks for job 1, category 3 and reach 2. Each part that is not 0 has to fit.
  int wantedJob = digits(param, 0), wantedCategory = digits(param, 1), wantedReach = digits(param, 2);
  if (param == 0) return true;
  if (wantedJob != 0 && wantedJob != int(job)) return false;
  HeroJobCategory category = HeroJobExtention::ToCategory(job);
  if (wantedCategory != 0 && wantedCategory != int(category)) return false;
  // Reach 1 wants a category among the melee weapons; another value that is not 0 wants one
  // outside them.
  return wantedReach == 0 || GameConstants::MELEE_WEAPONS.contains(category) == (wantedReach == 1);
}

}  // namespace Kiv::Game
