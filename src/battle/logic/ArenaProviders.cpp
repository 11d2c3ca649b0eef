/*
 * Builds the opening message of an arena battle from records: the player's attack team on one
 * side, guards led by the behaviour tree on the other. A revenge must first make places out of the
 * rival's defence team, while a ranking card already holds them. Both then go through
 * AddBothTeams, which appends the message to battleInitMsgs.
 */
#include "battle/logic/ArenaProviders.h"

#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Battle3::BattlePvpMatchDisplayInfo, (Kiv::Battle3::BattleDisplayInfo), (matchingResult))
ENGINE_CLASS(Kiv::Battle3::BattlePvpRevengeDisplayInfo, (Kiv::Battle3::BattleDisplayInfo),
             (arenaRequestResultData, revengeLogId))
ENGINE_CLASS(Kiv::Battle3::BattlePvpSprDisplayInfo, (Kiv::Battle3::BattleDisplayInfo), (checkRankingData))

namespace Kiv::Battle3::DataProvider {

void PvpLocalDataProvider::AddBothTeams(
    const List<Ref<DAOBattlePos>>& guards, const List<Ref<DAOHero>>& heroes, const List<Ref<DAONPC>>& npcs) {
  auto fighters = make<R2LMsgWaveInfo>();
  fighters->gameOver = 1;
  AddAccountHeros(DeployType::PVP_POS_TYPE_ATTACK, fighters->actors);
  AddTeam(guards, heroes, npcs, DeployType::PVP_POS_TYPE_GUARD, rivalCampId, ActorInputType::BehaviourTree,
          fighters->actors);
  displayInfo->battleInitMsgs.add(fighters);
}

void PvpRevengeBattleDataProvider::BuildBattleInitMsg() {
  auto rival = displayInfo.as<BattlePvpRevengeDisplayInfo>()->arenaRequestResultData->player;
  auto guards = rival->defendTeam.map([&](const Ref<ArenaTeamData>& member) {
    // The kind is settled by looking the id up among the rival's heroes. With heroes 3 and 5,
    // member 5 becomes a Hero and member 9 an NPC.
    bool isHero = rival->heroes.any([&](const Ref<DAOHero>& hero) { return hero->id == member->heroId; });
    auto place = make<DAOBattlePos>();
    place->slotIndex = member->slotIndex;
    place->heroId = member->heroId;
    place->roleType = isHero ? ActorType::Hero : ActorType::NPC;
    return place;
  });
  AddBothTeams(guards, rival->heroes, rival->npcs);
}

void PvpSparBattleDataProvider::BuildBattleInitMsg() {
  auto card = displayInfo.as<BattlePvpSprDisplayInfo>()->checkRankingData;
  AddBothTeams(card->pvpGuardPos, card->heros, card->npcList);
}

}  // namespace Kiv::Battle3::DataProvider
