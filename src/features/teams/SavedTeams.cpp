/*
 * Translates between the account's records of who stands where and a Team, whose index is the
 * place. Records count places from 1 and leave free ones out, while a Team counts from 0 and holds
 * an empty id there.
 */
#include "features/teams/SavedTeams.h"

#include "net/records/Teams.h"

namespace Kiv::Models {

/// Clan hunts are fought with the team for stages.
SavedTeams::Places& SavedTeams::fighters(DeployType type) const {
  // A reference into the account, so put can assign through it. Types not named here share the
  // team for stages.
  if (type == DeployType::PVP_POS_TYPE_ATTACK) return account_->pvpAttackPos;
  if (type == DeployType::PVP_POS_TYPE_GUARD) return account_->pvpGuardPos;
  return account_->pvePos;
}

Team SavedTeams::inCells(DeployType type, int cells) const {
  Team team;
  for (int slot = 1; slot <= cells; ++slot) {
    // With 3 cells and one record at slotIndex 2, the team is empty, id, empty.
    auto place = fighters(type).find([&](const Ref<DAOBattlePos>& each) { return each->slotIndex == slot; });
    team.add(place ? place->heroId : "");
  }
  return team;
}

void SavedTeams::put(DeployType type, const Team& team) {
  Places places;
  for (int i = 0; i < team.size(); ++i) {
    if (team[i].empty()) continue;
    bool isHero = account_->heros.any([&](const Ref<DAOHero>& hero) { return hero->id == team[i]; });
    auto& place = places.add(make<DAOBattlePos>());
    place->slotIndex = i + 1;
    place->heroId = team[i];
    place->roleType = isHero ? ActorType::Hero : ActorType::NPC;  // battles leave out who has none
  }
  if (type == DeployType::CLAN_HUNTING) account_->clanPos = places;
  fighters(type) = places;
}

void SavedTeams::take(const ChunkNode& chunk) {
  // Replaces the whole team. Chunk kinds not named below land in pvePos, so the caller has to sort
  // out foreign ones first.
  auto places = read<Places>(chunk.data);
  switch (chunk.chunk) {
    case ChunkType::CHUNK_TYPE_PVP_HERO_ATTACK_POS:
      account_->pvpAttackPos = places;
      return logDebug("同步竞技场攻击阵容");
    case ChunkType::CHUNK_TYPE_PVP_HERO_GUARD_POS:
      account_->pvpGuardPos = places;
      return logDebug("同步竞技场防守阵容");
    case ChunkType::CHUNK_TYPE_PVE_CLAN_POS:
      account_->clanPos = places;
      return logDebug("同步工会阵容");
    default:
      account_->pvePos = places;
      return logDebug("同步pve阵容");
  }
}

}  // namespace Kiv::Models
