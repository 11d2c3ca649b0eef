#pragma once
#include "core/GameEnums.h"
#include "features/teams/SavedTeams.h"

namespace Kiv::Models {

/// The teams of the account: one for each kind of battle, with up to four members. Screens read them, put
/// them in another order and save them.
class TeamModel : public NetworkModel, public ISyncModel {
 public:
  static constexpr int MAX_MEMBERS = 4;

  /// Whether another hero could join.
  bool CheckTeamNotFull(DeployType type) const;
  /// Saves a team. The callback runs when the server has taken it, `onFinish` at every end.
  void SetTeam(DeployType type, const Team& team, Action<const JsonValue&> callback = {},
               Action<RequestEnd> onFinish = {});
  /// Only changes what this client knows.
  void SetCache(DeployType type, const Team& team);
  /// Gives a new hero the first free place of the team for stages.
  void ChangePVETeam(const std::string& heroId);
  void RequestSetPos(DeployType type, const List<std::string>& ids, const List<int>& poses,
                     Action<const JsonValue&> callback, Action<RequestEnd> onFinish = {});

  void Sync(const ChunkNode& chunk) override;

 protected:
  void OnRegistered() override;
  /// The saved team. Who has none gets his first heroes, and that is saved.
  Team placed(DeployType type, int cells);
  virtual Team pveTeam() = 0;
  virtual int positionType(DeployType type) const { return int(type); }
  virtual void reportEdit(int positionType) = 0;

  Ref<AccountModel> accountModel;

 private:
  SavedTeams teams() const { return SavedTeams(accountModel->GameAccount); }
  Team firstHeroes(DeployType type, int cells);

  Team withNewHeroes_;  // the team for stages, while the server is asked to take it
};

/// The teams of the formation screen: always six cells.
class FormationModel : public TeamModel {
 public:
  static constexpr int CELLS = 6;

  Team GetTeam(DeployType type);
  /// As the tower keeps it; empty before the player was there.
  Team GetClimbingTowerTeam() const;
  bool Syncable(ChunkType type) override;

 protected:
  Team pveTeam() override { return GetTeam(DeployType::PVE_POS); }
  int positionType(DeployType type) const override;
  void reportEdit(int positionType) override;
};

/// A team that knows its formation, as scripts expect it.
struct FormedTeam {
  int formationId = 0;
  Team team;
  static constexpr std::tuple results{&FormedTeam::formationId, &FormedTeam::team};

  operator const Team&() const { return team; }
};

/// The teams of the deploy screen and the arena, with the cells of the first formation. New heroes join here.
class DeployModel : public TeamModel {
 public:
  static constexpr int FORMATION = 1;

  FormedTeam GetTeam(BattleType type);
  FormedTeam GetTeam(DeployType type);
  bool Syncable(ChunkType type) override;
  void Sync(const ChunkNode& chunk) override;

 protected:
  void OnRegistered() override;
  Team pveTeam() override { return GetTeam(DeployType::PVE_POS); }
  void reportEdit(int positionType) override;
};

/// Teams that only this device remembers, for scripts.
class DeployModelBak : public NetworkModel {
 public:
  static std::string GetStoreKey(BattleType type);
  bool HasTeam(BattleType type) const { return preferences().has(GetStoreKey(type)); }
  /// Whoever has no team gets his first heroes. The formation must be one of the tables'.
  Team GetTeam(BattleType type, int& formationId);
  void SetTeam(BattleType type, int formationId, const Team& team);
  void ChangePVETeam(const std::string& heroId);
  void RequestSetPos(DeployType type, const List<std::string>& ids, const List<std::string>& poses);

  // For scripts
  /// This store has none: it fails.
  Team GetHeroArenaTeam() const;
  bool IsVaildTeam(BattleType type) const;

 protected:
  void OnRegistered() override { accountModel = mvc->Find<AccountModel>(); }

 private:
  Ref<AccountModel> accountModel;
};

}  // namespace Kiv::Models
