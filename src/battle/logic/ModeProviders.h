#pragma once
#include "battle/logic/LocalDataProvider.h"
#include "net/records/ClimbingTower.h"

// Who fights in each kind of battle that scripts compute.

namespace Kiv::Battle3::DataProvider {

class PveBattleDataProvider : public LocalDataProvider {
 public:
  using LocalDataProvider::LocalDataProvider;

 protected:
  void BuildBattleInitMsg() override;

 private:
  void AddAssistant(const ConfigStage& stage, Actors& actors);
  void SpecialStageAction(const ConfigStage& stage, Actors& actors);
  void replaceSecondWave(Actors& actors);
};

class PveBattleHiddenDataProvider : public LocalDataProvider {
 public:
  using LocalDataProvider::LocalDataProvider;

 protected:
  void BuildBattleInitMsg() override;
};

class DungeonBattleDataProvider : public LocalDataProvider {
 public:
  using LocalDataProvider::LocalDataProvider;

 protected:
  void BuildBattleInitMsg() override;
};

/// Heroes come with the health that the floors before have left them.
class ClimbTowerBattleDataProvider : public LocalDataProvider {
 public:
  ClimbTowerBattleDataProvider(Ref<Controllers::LocalDataController> scripts, List<Ref<DAOPagodaHero>> heroes)
      : LocalDataProvider(scripts), heroData_(std::move(heroes)) {}

 protected:
  void BuildBattleInitMsg() override;
  Ref<SyncMsgActorEntry> NewHeroInitMsgEntry(
      const Ref<DAOHero>& hero, DeployType team, int wave, int slot, int camp, ActorInputType input) override;

 private:
  List<Ref<DAOPagodaHero>> heroData_;
};

/// The boss comes with the health that the clan has left it.
class ClanHuntingBattleDataProvider : public LocalDataProvider {
 public:
  using LocalDataProvider::LocalDataProvider;

 protected:
  void BuildBattleInitMsg() override;
};

class ClanHuntingPrivateBattleDataProvider : public LocalDataProvider {
 public:
  using LocalDataProvider::LocalDataProvider;

 protected:
  void BuildBattleInitMsg() override;
};

}  // namespace Kiv::Battle3::DataProvider
