#pragma once
#include "core/AccountModel.h"
#include "core/DeployType.h"

namespace Kiv::Models {

/// Who stands on the battle slots, in their order: ids of heroes and NPC heroes, empty where nobody stands.
using Team = List<std::string>;

/// The teams as the account keeps them, and as battles read them. They are the server's: what a player
/// changes stands here when the server has taken it. Only his first team counts at once.
class SavedTeams {
 public:
  explicit SavedTeams(const Ref<DAOGameAccount>& account) : account_(account) {}

  int members(DeployType type) const { return fighters(type).size(); }
  Team inCells(DeployType type, int cells) const;
  /// Only here, until the server says more.
  void put(DeployType type, const Team& team);
  /// A team as the server has it now.
  void take(const ChunkNode& chunk);

 private:
  using Places = List<Ref<DAOBattlePos>>;

  Places& fighters(DeployType type) const;

  Ref<DAOGameAccount> account_;
};

}  // namespace Kiv::Models
