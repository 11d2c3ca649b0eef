#pragma once
#include "battle/logic/LocalDataController.h"

namespace Kiv::Battle3::DataProvider {

/// A battle that scripts compute. Each kind of battle says who fights; what the tables don't know is left
/// out.
class LocalDataProvider : public BattleDataProvider {
 public:
  explicit LocalDataProvider(const Ref<Controllers::LocalDataController>& localDataController)
      : BattleDataProvider(localDataController), scripts_(localDataController) {}

  /// Fails when the scripts have nothing to say to the set-up.
  void Prepare(Action<> onComplete) override;
  bool NextState() override;

 protected:
  using Actors = List<Ref<SyncMsgActorEntry>>;
  using Skills = List<Ref<SkillMsgEntry>>;

  /// Fills the set-up.
  virtual void BuildBattleInitMsg() = 0;

  /// The message with which every set-up begins: the monsters of the battle's wave row, then the player's
  /// team.
  Ref<R2LMsgWaveInfo> AddWaveInfo(DeployType deployType);
  void AddConfigMonsters(const ConfigShowWaveInfo& cfgWaveInfo, Actors& actors);
  void AddAccountHeros(DeployType deployType, Actors& actors);
  /// A team of heroes and NPC heroes, wherever they come from.
  void AddTeam(
      const List<Ref<DAOBattlePos>>& places, const List<Ref<DAOHero>>& heroes, const List<Ref<DAONPC>>& npcs,
      DeployType deployType, int camp, ActorInputType inputType, Actors& actors);
  /// Buffs of the field that the player's missions have woken.
  void AddEnvironmentBuff(int waveId, List<Ref<SyncMsgBase>>& initMessages);

  // An entry, or none when the tables lack something for it.
  Ref<SyncMsgActorEntry> NewMonsterInitMsgEntry(int monsterId, int wave, int slot, int camp);
  virtual Ref<SyncMsgActorEntry> NewHeroInitMsgEntry(
      const Ref<DAOHero>& hero, DeployType deployType, int wave, int slot, int camp,
      ActorInputType inputType);
  Ref<SyncMsgActorEntry> NewNpcInitMsgEntry(
      const Ref<DAONPC>& npc, DeployType deployType, int wave, int slot, int camp, ActorInputType inputType);

  // A hero's skills: those chosen for this kind of team, and those that his pieces and their sets bring
  // along.
  static List<Ref<DAOSkill>> GetSkillSet(DeployType deployType, const DAOHero& heroData);
  static void AddHeroDeploySkillSet(const DAOHero& hero, DeployType deployType, Skills& skillSet);
  static void AddHeroEquipmentSkill(const DAOHero& hero, Skills& skillSet);
  static void AddHeroEquipmentGroupSkill(const DAOHero& hero, Skills& skillSet);

 private:
  Ref<Controllers::LocalDataController> scripts_;
  int silentSteps_ = 0;
};

}  // namespace Kiv::Battle3::DataProvider
