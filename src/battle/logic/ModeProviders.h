/*
 * Declares the battle providers that differ from LocalDataProvider mainly in how they build the
 * opening messages. A provider overrides BuildBattleInitMsg, reads the base's displayInfo and gets
 * its fighters from the base's AddWaveInfo. The typed getters give access to the display info of
 * one mode, so a provider has to be paired with the kind of battle it was written for.
 */
#pragma once
#include "battle/logic/LocalDataProvider.h"
#include "battle/logic/Neighbours.h"

// Who fights in each kind of battle that scripts compute.

namespace Kiv::Battle3::DataProvider {

class PveBattleDataProvider : public LocalDataProvider {
 public:
  using LocalDataProvider::LocalDataProvider;
  // BuildBattleInitMsg counts on a BattleStageDisplayInfo here, with its stage and wave already
  // set.
  Ref<BattleStageDisplayInfo> pveDisplayInfo() const { return displayInfo.to<BattleStageDisplayInfo>(); }

 protected:
  void BuildBattleInitMsg() override;

 private:
  // Changes `actors` in place, so it needs the list of the message that AddWaveInfo returned.
  void AddAssistant(const ConfigStage& stage, Actors& actors);
  void SpecialStageAction(const ConfigStage& stage, Actors& actors);
  // Called only for variant 1 of the special stages; the actors of other waves are left alone.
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
  // Takes the hero records at construction, so health that changes later in another list is not
  // picked up by itself.
  ClimbTowerBattleDataProvider(
      const Ref<Controllers::LocalDataController>& localDataController,
      Ref<IClimbingTowerModel> climbingTowerModel, List<Ref<DAOPagodaHero>> heroData)
      : LocalDataProvider(localDataController),
        climbingTowerModel(std::move(climbingTowerModel)),
        heroData(std::move(heroData)) {}

 protected:
  void BuildBattleInitMsg() override;
  Ref<SyncMsgActorEntry> NewHeroInitMsgEntry(
      const Ref<DAOHero>& hero, DeployType deployType, int wave, int slot, int camp,
      ActorInputType inputType) override;

 private:
  Ref<IClimbingTowerModel> climbingTowerModel;
  // Looked up by hero id; a hero who is missing here is not weakened.
  List<Ref<DAOPagodaHero>> heroData;
};

/// The boss comes with the health that the clan has left it.
class ClanHuntingBattleDataProvider : public LocalDataProvider {
 public:
  using LocalDataProvider::LocalDataProvider;
  // Supplies the config whose mainMonster tells which actor is the boss.
  Ref<BattleClanHuntingDisplayInfo> DisplayInfo() const {
    return displayInfo.to<BattleClanHuntingDisplayInfo>();
  }

 protected:
  void BuildBattleInitMsg() override;
};

// Builds the wave alone and does not ask the clan model for a boss, so no health is carried over
// here.
class ClanHuntingPrivateBattleDataProvider : public LocalDataProvider {
 public:
  using LocalDataProvider::LocalDataProvider;
  Ref<BattlePrivateClanHuntingDisplayInfo> DisplayInfo() const {
    return displayInfo.to<BattlePrivateClanHuntingDisplayInfo>();
  }

 protected:
  void BuildBattleInitMsg() override;
};

}  // namespace Kiv::Battle3::DataProvider
