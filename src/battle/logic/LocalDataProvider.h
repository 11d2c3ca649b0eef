#pragma once
#include "battle/logic/LocalDataController.h"

namespace Kiv::Battle3::DataProvider {

/// A battle that scripts compute. Each kind of battle says who fights; what the tables don't know is left
/// out.
class LocalDataProvider : public BattleDataProvider {
 public:
  explicit LocalDataProvider(Ref<Controllers::LocalDataController> scripts)
      : BattleDataProvider(scripts), scripts_(scripts) {}

  void Prepare(Action<> onComplete) override;

 protected:
  using Actors = List<Ref<SyncMsgActorEntry>>;
  using Skills = List<Ref<SkillMsgEntry>>;

  /// Fills the set-up.
  virtual void BuildBattleInitMsg() = 0;

  /// The message with which every set-up begins: the monsters of a wave row, then the player's team.
  Ref<R2LMsgWaveInfo> AddWaveInfo(const Ref<ConfigShowWaveInfo>& wave, DeployType team);
  void AddConfigMonsters(const ConfigShowWaveInfo& wave, Actors& actors);
  void AddAccountHeros(DeployType team, Actors& actors);
  /// A team of heroes and NPC heroes, wherever they come from.
  void AddTeam(
      const List<Ref<DAOBattlePos>>& places, const List<Ref<DAOHero>>& heroes, const List<Ref<DAONPC>>& npcs,
      DeployType team, int camp, ActorInputType input, Actors& actors);
  /// Buffs of the field that the player's missions have woken.
  void AddEnvironmentBuff(int waveId);

  // An entry, or none when the tables lack something for it.
  Ref<SyncMsgActorEntry> NewMonsterInitMsgEntry(int monsterId, int wave, int slot, int camp);
  virtual Ref<SyncMsgActorEntry> NewHeroInitMsgEntry(
      const Ref<DAOHero>& hero, DeployType team, int wave, int slot, int camp, ActorInputType input);
  Ref<SyncMsgActorEntry> NewNpcInitMsgEntry(
      const Ref<DAONPC>& npc, DeployType team, int wave, int slot, int camp, ActorInputType input);

 private:
  Ref<Controllers::LocalDataController> scripts_;
};

}  // namespace Kiv::Battle3::DataProvider

namespace Kiv::Models {

/// Which buffs a field has.
struct BattleDataModel {
  /// Adds to `allBuff` those of a wave, and to `activeBuff` those that the player's missions have woken.
  static void GetWaveEnvironmentBuff(int waveId, List<int>& allBuff, List<int>& activeBuff);
};

}  // namespace Kiv::Models
