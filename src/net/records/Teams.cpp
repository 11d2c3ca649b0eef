/*
 * Lists the fields of the team records and finds the fighter whom a team slot names.
 */
#include "net/records/Teams.h"

#include "engine/core/class_tables.h"
#include "net/records/Heroes.h"

ENGINE_CLASS(Kiv::Model::Dao::DAOBattlePos, (), (slotIndex, heroId, roleType))
ENGINE_CLASS(Kiv::Model::Dao::DAORankInfo, (), (accountId, arenaScore, rank, name))

namespace Kiv::Model::Dao {

Ref<DAOHero> FindFighter(
    ActorType type, const std::string& id, const List<Ref<DAOHero>>& heroes, const List<Ref<DAONPC>>& npcs) {
  // Generic because the two lists hold different record types; null entries are passed over.
  auto isHe = [&](const auto& record) { return record && record->id == id; };
  if (type == ActorType::Hero) return heroes.find(isHe);
  if (type == ActorType::NPC) return npcs.find(isHe);
  return {};
}

}  // namespace Kiv::Model::Dao
