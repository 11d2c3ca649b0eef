#pragma once
#include "engine/data/json.h"
#include "net/records/Heroes.h"
#include "net/records/Teams.h"

// What the server tells of another player.

namespace Kiv::Controllers {

/// A player with his guard team, as his card shows him and as a spar meets him.
struct CheckRankingData : Object {
  static constexpr int MAX_HEROES = 4;

  List<Ref<DAOHero>> heros;
  List<Ref<DAONPC>> npcList;
  std::string name;
  int level = 0, point = 0;
  std::string uuid, idCode, accountId;
  int icon = 1, iconBorder = 1;
  List<Ref<DAOEquipment>> equipmentList;  ///< all that his heroes wear
  List<Ref<DAOBattlePos>> pvpGuardPos, pvePos;

  /// From the data of a reply. What it lacks keeps its default; empty entries of its lists are left out.
  static Ref<CheckRankingData> FromProfile(const JsonValue& profile);

  /// In the order of the formation, without those whom the profile does not bring along.
  List<Ref<DAOHero>> GuardTeam() const;
};

}  // namespace Kiv::Controllers

namespace Kiv::Model::Dao {

/// For each id the piece that has it, or none.
List<Ref<DAOEquipment>> PiecesOf(const List<std::string>& ids, const List<Ref<DAOEquipment>>& pieces);

/// Gives another player's hero the equipment and clothes that his ids name.
void Dress(DAOHero& hero, const List<Ref<DAOEquipment>>& pieces);

}  // namespace Kiv::Model::Dao
