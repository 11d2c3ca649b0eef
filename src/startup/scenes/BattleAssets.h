#pragma once
#include "assets/TimelineConfig.h"
#include "config/GameConfigMgr.h"
#include "framework/assets/AssetCache.h"
#include "net/records/Heroes.h"

namespace Kiv::Scenes {

/// Finds everything that a battle can show: its fighters, what their skills look like, and whom those summon
/// or turn them into, with their skills in turn. So nothing has to be loaded once the battle runs.
///
/// Each `Add` answers the behaviour tree by which that fighter plays itself; none without one.
class BattleAssets : public Object {
 public:
  explicit BattleAssets(Set<std::string>& addresses);

  std::string AddHero(const Ref<DAOHero>& hero, const List<int>& skills);
  std::string AddNpc(const Ref<DAONPC>& npc, const List<int>& skills);
  /// Says in the log when there is no such monster.
  std::string AddMonster(const std::string& configId, const List<int>& skills);

  /// Loads the timelines of all that was added, and adds what happens in them.
  Task<> FollowTimelines(Ref<AssetCache> cache);

 private:
  void addFighter(const std::string& prefix, const std::string& tree, const List<int>& skills);
  void addSummoned(int monsterId);
  void addSkill(const std::string& prefix, int skillId);
  void addBuffs(const List<int>& buffIds);
  void addTree(const std::string& name);
  void addSkillTimeline(const std::string& prefix, const std::string& name);
  void examine(const Battle3::TimelineConfig& timeline);
  void examine(const Battle3::TimelineEvent& event);

  Set<std::string>& addresses_;
  Set<std::string> timelines_;  // still to be examined
  Set<std::string> seen_;       // skills, buffs and monsters: tables may lead back to where they began
};

}  // namespace Kiv::Scenes
