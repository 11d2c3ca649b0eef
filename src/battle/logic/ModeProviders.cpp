/*
 * Fills the opening messages of a battle, with one provider for each kind of battle. The builders
 * here let the base's AddWaveInfo set up the fighters, and some then edit the actor list it
 * returns or add further messages to displayInfo->battleInitMsgs. The story provider does the
 * most: it adds allies, a rating message and, on two stages, a special variant. The tower corrects
 * the heroes' health by overriding the entry builder, while the clan hunt corrects its boss after
 * the wave has been made.
 */
#include "battle/logic/ModeProviders.h"

#include "config/GameConfigMgr.h"
#include "framework/Framework.h"

namespace Kiv::Battle3::DataProvider {
namespace {

// Only level 0 matches, so the same island and stage number at another level is treated as an
// ordinary stage.
bool stands(const ConfigStage& stage, int island, int number) {
  return stage.island == island && stage.stage == number && stage.level == 0;
}

}  // namespace

// Stages of the story

void PveBattleDataProvider::BuildBattleInitMsg() {
  auto stage = pveDisplayInfo()->cfgStageInfo;
  auto fighters = AddWaveInfo(DeployType::PVE_POS);
  AddEnvironmentBuff(pveDisplayInfo()->cfgWaveInfo->id, displayInfo->battleInitMsgs);

  // No record and a record with 0 stars both count as not yet won, so the allies keep coming until
  // a star is earned.
  auto won = gameAccount->stageList.find([&](auto& each) { return each->configId == stage->id; });
  if (!won || won->star == 0) AddAssistant(*stage, fighters->actors);

  auto rating = make<R2LMsgGameRating>();
  rating->gameRating = stage->starId;
  displayInfo->battleInitMsgs.add(rating);
  // Stays after AddAssistant, whose check for companions already present ignores the camp: one
  // placed among the rivals earlier could be taken for a member of the team.
  SpecialStageAction(*stage, fighters->actors);
}

/// Allies for the first victory take the free places, in order: an NPC hero whom the player owns, else a
/// monster. One who is in the team already does not come twice.
void PveBattleDataProvider::AddAssistant(const ConfigStage& stage, Actors& actors) {
  // Shared by the whole loop, so the search for a place goes on from the last one tried and never
  // turns back.
  int slot = 0;
  // The two lists are read as pairs, and entries beyond the shorter one are ignored.
  for (int i = 0; i < std::min(stage.assistMonster.size(), stage.assistNpc.size()); ++i) {
    int wanted = stage.assistNpc[i];
    auto npc = wanted == 0 ? nullptr : gameAccount->npcs.find([&](auto& each) {
      return each->npcId == wanted;
    });
    if (npc && actors.any([&](auto& actor) {
          return actor->actorType == ActorType::NPC && actor->configId == npc->id;
        }))
      continue;

    auto taken = [&] {
      return actors.any([&](auto& actor) { return actor->camp == hostCampId && actor->slot == slot; });
    };
    // Steps at least once, then past occupied places of the host camp. With 1 and 3 occupied, the
    // first ally gets 2 and the second gets 4.
    do ++slot;
    while (slot <= BattleConstants::MAX_ACTOR_SLOT && taken());
    if (slot > BattleConstants::MAX_ACTOR_SLOT) return;

    auto ally =
        npc ? NewNpcInitMsgEntry(npc, DeployType::PVE_POS, 1, slot, hostCampId, ActorInputType::Player)
            : NewMonsterInitMsgEntry(stage.assistMonster[i], 1, slot, hostCampId);
    if (!ally) continue;
    // The monster entry was made without an input type, so it is set here for both kinds of ally.
    ally->inputType = ActorInputType::Player;
    actors.add(ally);
  }
}

void PveBattleDataProvider::SpecialStageAction(const ConfigStage& stage, Actors& actors) {
  int variant = stands(stage, 7, 3) ? 1 : stands(stage, 7, 15) ? 2 : 0;
  if (variant == 0) return;
  auto msg = make<R2LMsgBattleStageType>();
  msg->battltStageType = variant;
  displayInfo->battleInitMsgs.add(msg);
  if (variant == 1) replaceSecondWave(actors);
}

/// The player's own male companions stand in for the monsters of the second wave, with their strength.
void PveBattleDataProvider::replaceSecondWave(Actors& actors) {
  // Copied out before the removal below, because the newcomers take their attributes from these
  // entries.
  Actors replaced = actors.where([](auto& actor) { return actor->wave == 2; });
  actors.removeWhere([](auto& actor) { return actor->wave == 2; });
  int slot = 1;
  for (const Ref<DAONPC>& npc : gameAccount->npcs) {
    if (slot > BattleConstants::MAX_ACTOR_SLOT) return;
    auto info = npc->npcInfo();
    if (!info || info->gender != CharacterGender::MALE) continue;
    auto rival =
        NewNpcInitMsgEntry(npc, DeployType::PVE_POS, 2, slot, rivalCampId, ActorInputType::BehaviourTree);
    if (!rival) continue;
    // Matched by position in the list and not by the monster's own slot. With two monsters
    // replaced, the third companion keeps his own attributes.
    if (replaced.hasIndex(slot - 1)) {
      rival->attrs = replaced[slot - 1]->attrs;
      rival->initAttrs = replaced[slot - 1]->initAttrs;
    }
    actors.add(rival);
    // Moves on only after a rival was added, so skipped companions leave no gaps.
    ++slot;
  }
}

void PveBattleHiddenDataProvider::BuildBattleInitMsg() {
  AddWaveInfo(DeployType::PVE_POS);
  AddEnvironmentBuff(displayInfo.as<BattlePveDisplayInfo>()->cfgWaveInfo->id, displayInfo->battleInitMsgs);
}

void DungeonBattleDataProvider::BuildBattleInitMsg() { AddWaveInfo(DeployType::PVE_POS); }

// The climbing tower

void ClimbTowerBattleDataProvider::BuildBattleInitMsg() {
  AddWaveInfo(DeployType::PVE_CLIMB_TOWER);
  auto buffs = make<R2LMsgXmBuff>();
  // Ids without a hidden monster entry in the config are dropped. The message is added even when
  // no id remains.
  auto add = [&](const List<int>& ids) {
    for (int id : ids)
      if (GameConfigMgr::Instance()->FindConfigMonsterHidden(id)) buffs->xmId.add(id);
  };
  add(climbingTowerModel->ClimbingTowerData()->buffs);
  if (auto floor = climbingTowerModel->GetClimbingTowerMapInfoItem()) add(floor->buffId);
  displayInfo->battleInitMsgs.add(buffs);
}

// Overrides the base's builder, so a hero entry made through the virtual call already carries the
// reduced health.
Ref<SyncMsgActorEntry> ClimbTowerBattleDataProvider::NewHeroInitMsgEntry(
    const Ref<DAOHero>& hero, DeployType deployType, int wave, int slot, int camp, ActorInputType inputType) {
  auto entry = LocalDataProvider::NewHeroInitMsgEntry(hero, deployType, wave, slot, camp, inputType);
  if (!entry) return {};
  entry->gender = CharacterGender::NONE;
  entry->initAttrs = entry->attrs;
  auto left = heroData.find([&](auto& each) { return each->id == hero->id; });
  // The stored health is a factor: 0.25 turns 800 into 200. A hero without a record keeps the
  // value from the base.
  if (left) (*entry->attrs)[ActorAttributeKey::HP] *= left->hp;
  return entry;
}

// Clan hunts

void ClanHuntingBattleDataProvider::BuildBattleInitMsg() {
  auto fighters = AddWaveInfo(DeployType::CLAN_HUNTING);
  auto boss = Framework::Instance()->mvc->Find<IClanModel>()->ActiveBOSS();
  if (!boss) return;
  // Actors carry their config id as text, so the number is converted before the search.
  std::string id = std::to_string(DisplayInfo()->cfgClanHunting->mainMonster);
  auto actor = fighters->actors.find([&](auto& each) { return each->configId == id; });
  if (!actor) return;
  actor->initAttrs = actor->attrs;
  // Here the health is an absolute amount that replaces the old value, unlike the factor used in
  // the tower. Without an active boss or a matching actor the wave stays as it was built.
  actor->initAttrs->set(ActorAttributeKey::HP, double(boss->hp));
}

void ClanHuntingPrivateBattleDataProvider::BuildBattleInitMsg() { AddWaveInfo(DeployType::CLAN_HUNTING); }

}  // namespace Kiv::Battle3::DataProvider
