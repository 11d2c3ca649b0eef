#pragma once
#include "core/AccountModel.h"
#include "features/home/BuildingRules.h"

namespace Kiv::Models {

class QuestModel;

/// The player's buildings. Their records are those of the account; this model keeps them in step with the
/// server, answers questions about them and sends what the home screens ask for. A building never changes
/// here by itself: every change comes from the server.
class BuildingModel : public NetworkModel, public ISyncModel, public ILoginReset {
 public:
  bool ResourceLock = false;  ///< there are as many resource buildings as the castle allows
  Ref<DAOBuild> BuildCastle;
  bool Buiding = false;  ///< something is under construction: never two things at once
  Ref<DAOBuild> CurrentBuiding;

  // Records, by their own number
  Ref<DAOBuild> FindBuild(int id, int& index) const;
  // and by their kind, in the order of the account
  Ref<DAOBuild> FindBuild(int configId) const;
  Ref<DAOBuild> FindBuildByConfigId(int configId) const;
  List<Ref<DAOBuild>> FindBuilsByConfigId(int configId) const;
  /// SPECIFY: those with a place of their own; ANYWHERE: those on any free one.
  List<Ref<DAOBuild>> FindBuildByPositionType(BUILD_POSITION_TYPE type) const;
  int GetBuildLevel(int configId) const;
  int GetBuildLevel(BUILD_CATEGORY kind) const { return GetBuildLevel(int(kind)); }
  bool CheckBuildUnlock(int configId) const;
  bool CheckBuildLockActive(int configId) const;  ///< ready to be unlocked by a tap

  Ref<ConfigBuildLevel> CastleRow() const { return accountModel->CastleRow(); }
  /// As many gold mines and rotisseries as the castle allows.
  bool IsBuildingMax() const;
  bool WorkNumIsZero() const;  ///< nobody works on any of the three resources
  int IdleWorkers() const;
  bool HasRoomForHero() const;  ///< the castle has more places than there are heroes
  /// What is under construction has taken its time, and the server has not yet said whether it is finished.
  bool IsFinishDue() const;

  /// What the player still needs for a level, checked in the order in which it is told.
  BuildingNeeds FindNeeds(const Ref<ConfigBuild>& kind, const Ref<ConfigBuildLevel>& row) const;
  bool IsPassedStage(const Ref<ConfigBuildLevel>& row) const;

  bool Syncable(ChunkType type) override;
  void Sync(const ChunkNode& chunk) override;
  void LoginReset(const Ref<DAOGameAccount>& loginPack) override;

  // For scripts
  List<Ref<DAOBuild>> FindBuildByType(BUILD_TYPE type) const;
  Ref<DAOBuild> FindBuildingOrUpgradingBuild() const;
  Ref<DAOSchedule> FindSchedule(const std::string& id, int& index) const;
  bool IsUpgradable(const Ref<DAOBuild>& build) const;

 protected:
  void OnRegistered() override;

 private:
  const List<Ref<DAOBuild>>& builds() const;
  void UpdateGameAccount(const Ref<DAOBuild>& value, ChunkOp op);
  void tellFinished(const DAOBuild& value);
  void UpdateBuildRefInfo();
  BuildingNeeds levelNeeds(const Ref<ConfigBuildLevel>& row) const;

  void RequestBuildUpgrade(NotifyArg& arg);
  void RequestBuildCreate(NotifyArg& arg);
  void RequestBuildGet(NotifyArg& arg);
  void RequestBuildDestory(NotifyArg& arg);
  void RequestBuildSpeed(NotifyArg& arg);
  void RequestBuyItem(NotifyArg& arg);
  void RequestBuildUpdate(NotifyArg& arg);
  void RequestSaveWorkerNum(NotifyArg& arg);
  void RequestEquipExtract(NotifyArg& arg);
  void ResponseBuildUpgrade(const JsonValue& data);
  void ResponseBuildDestory(const JsonValue& data);
  void ResponseBuildGet(const JsonValue& data);
  void ResponseBuildUpdate(const JsonValue& data);
  void RelySaveWorkerNum(const JsonValue& data);
  void RelyEquipExtract(const JsonValue& data);
  void tellCollected(const JsonValue& data, int atLeast);

  Ref<AccountModel> accountModel;
  Map<int, List<Ref<DAOBuild>>> configRefBuilds;  // by kind
  int64_t answeredFor_ = 0;  // when the build was due of which the server has last spoken
};

}  // namespace Kiv::Models
