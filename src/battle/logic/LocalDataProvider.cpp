/*
 * Turns a battle's config rows and the player's records into the set-up messages, starts the
 * scripts with them and notices when they fall silent. `Prepare` has the subclass fill
 * `battleInitMsgs`, writes that list as JSON and hands it to the controller. Teams are built from
 * places to fighters to actor entries, which then receive attributes and skills. A fighter whose
 * rows are missing yields no entry and is left out, so the rest of the set-up still goes through.
 */
#include "battle/logic/LocalDataProvider.h"

#include "battle/logic/BattleDataModel.h"
#include "battle/logic/SetUp.h"
#include "config/GameConfigMgr.h"
#include "core/Actors.h"
#include "engine/data/records.h"
#include "framework/Framework.h"
#include "framework/GameSetting.h"

namespace Kiv::Battle3::DataProvider {
namespace {

constexpr int patience = 100;  // steps of the battle loop

constexpr std::pair<const char*, AttributeName> heroAttributes[] = {
    {ActorAttributeKey::HP, AttributeName::Hp},
    {ActorAttributeKey::Defence, AttributeName::Armor},
    {ActorAttributeKey::DamageReduce, AttributeName::DamageReduce},
    {ActorAttributeKey::ATK, AttributeName::Atk},
    {ActorAttributeKey::Accuracy, AttributeName::Accuracy},
    {ActorAttributeKey::Speed, AttributeName::Speed},
    {ActorAttributeKey::Evasion, AttributeName::Evasion},
    {ActorAttributeKey::Crit, AttributeName::Crit},
    {ActorAttributeKey::CritMult, AttributeName::CritMult},
};

// `equipmentIds` decides whether anything is worn: when it is empty, `equipments` is not looked
// at, even if it holds records. Null pieces and pieces without a config row are skipped.
List<Ref<ConfigEquipment>> wornBy(const DAOHero& hero) {
  List<Ref<ConfigEquipment>> rows;
  if (hero.equipmentIds.empty()) return rows;
  for (const Ref<DAOEquipment>& piece : hero.equipments)
    if (auto row = piece ? piece->Config() : nullptr) rows.add(row);
  return rows;
}

// A skill from gear has `cd` 0, slot 0 and level 1, whereas a chosen skill carries the slot it is
// equipped in.
Ref<SkillMsgEntry> skillOfGear(int id) { return make<SkillMsgEntry>(id, 0, 0, 1); }

}  // namespace

void LocalDataProvider::Prepare(Action<> onComplete) {
  // Starts from an empty list, so that preparing again does not append to an earlier set-up.
  displayInfo->battleInitMsgs = {};
  BuildBattleInitMsg();
  if (GameSettingInstance::DebugBattle()) displayInfo->battleInitMsgs.add(make<R2LMsgDebugBattle>());
  scripts_->battleId = battleId;
  scripts_->roomId = roomId;
  // Must be written before `StartUp`, which sends `initMsgs` at once.
  scripts_->initMsgs = write(displayInfo->battleInitMsgs);
  if (GameSettingInstance::DevEnvironment) logInfo("[Battle Init Room]\n" + scripts_->initMsgs);
  // The scripts' reply has been delivered by the time this runs, so an empty `luaCalcMsgs` means
  // that nothing usable came back.
  auto onAnswer = [this, onComplete] {
    if (luaCalcMsgs.empty()) throw Failure("the battle scripts have no answer to the set-up");
    onComplete();
  };
  scripts_->StartUp({this, onAnswer});
}

/// Scripts answer at once, so a silence that lasts is a fault of theirs.
bool LocalDataProvider::NextState() {
  bool hasRun = BattleDataProvider::NextState();
  silentSteps_ = hasRun ? 0 : silentSteps_ + 1;
  // Equality makes this fire once per silence: on the 100th step in a row without a run, not again
  // on the 101st. Any run sets the count back to 0.
  if (silentSteps_ == patience) OnStalled();
  return hasRun;
}

// Who fights

Ref<R2LMsgWaveInfo> LocalDataProvider::AddWaveInfo(DeployType deployType) {
  // The subclass must have set `cfgWaveInfo` before it calls this.
  auto wave = displayInfo.as<BattlePveDisplayInfo>()->cfgWaveInfo;
  auto msg = make<R2LMsgWaveInfo>();
  msg->gameOver = wave->gameOverCond;
  AddConfigMonsters(*wave, msg->actors);
  AddAccountHeros(deployType, msg->actors);
  displayInfo->battleInitMsgs.add(msg);
  return msg;
}

// Waves and slots count from 1, the lists from 0: the second monster of the first wave gets wave
// 1, slot 2. Monsters beyond `MAX_ACTOR_SLOT` are dropped. One without a shape row leaves its slot
// empty, and those after it keep theirs.
void LocalDataProvider::AddConfigMonsters(const ConfigShowWaveInfo& cfgWaveInfo, Actors& actors) {
  for (int wave = 1; wave <= cfgWaveInfo.monWave.size(); ++wave) {
    const List<int>& monsters = cfgWaveInfo.monWave[wave - 1]->monsters;
    for (int slot = 1; slot <= std::min(monsters.size(), BattleConstants::MAX_ACTOR_SLOT); ++slot)
      if (auto monster = NewMonsterInitMsgEntry(monsters[slot - 1], wave, slot, rivalCampId))
        actors.add(monster);
  }
}

void LocalDataProvider::AddAccountHeros(DeployType deployType, Actors& actors) {
  AddTeam(GetBattleFormation(deployType), gameAccount->heros, gameAccount->npcs, deployType, hostCampId,
          ActorInputType::Player, actors);
}

void LocalDataProvider::AddTeam(
    const List<Ref<DAOBattlePos>>& places, const List<Ref<DAOHero>>& heroes, const List<Ref<DAONPC>>& npcs,
    DeployType deployType, int camp, ActorInputType inputType, Actors& actors) {
  for (const Ref<DAOBattlePos>& place : places) {
    auto fighter = FindFighter(place->roleType, place->heroId, heroes, npcs);
    // The record that was found picks the builder. A null fighter goes to the hero builder, which
    // returns none for it. Either way the whole team joins in wave 1.
    auto npc = fighter.to<DAONPC>();
    auto actor =
        npc ? NewNpcInitMsgEntry(npc, deployType, 1, place->slotIndex, camp, inputType)
            : NewHeroInitMsgEntry(fighter, deployType, 1, place->slotIndex, camp, inputType);
    if (actor) actors.add(actor);
  }
}

// All calls on one list share a single buff message: the first wave with active buffs creates it,
// later ones append to it. With no active buffs, no message is added.
void LocalDataProvider::AddEnvironmentBuff(int waveId, List<Ref<SyncMsgBase>>& initMessages) {
  List<int> all, active;
  Framework::Instance()->mvc->Find<BattleDataModel>()->GetWaveEnvironmentBuff(waveId, all, active);
  if (active.empty()) return;
  auto msg = initMessages.find([](auto& each) { return each->type == SyncMsgType::R2L_XmBuff; });
  if (!msg) msg = initMessages.add(make<R2LMsgXmBuff>());
  msg.as<R2LMsgXmBuff>()->xmId.addAll(active);
}

// One fighter

Ref<SyncMsgActorEntry> LocalDataProvider::NewMonsterInitMsgEntry(
    int monsterId, int wave, int slot, int camp) {
  auto shape = GameConfigMgr::Instance()->FindMonsterShapeById(monsterId);
  if (!shape) return {};
  auto entry = NewActorEntry(ActorType::Monster, std::to_string(monsterId), wave, slot, camp);
  entry->ai = shape->ai;
  entry->gender = shape->gender;
  entry->inputType = ActorInputType::BehaviourTree;
  entry->attrs = AttributesOf(*shape);
  // The slot follows the position in the shape's list, even past an id without a row: if the
  // second of three is unknown, the others keep slots 1 and 3.
  for (int i = 0; i < shape->skillIds.size(); ++i)
    if (auto skill = GameConfigMgr::Instance()->FindNewSkillData(shape->skillIds[i]))
      entry->skills->add(make<SkillMsgEntry>(skill->id, skill->initi_cd, i + 1, 1));
  return entry;
}

Ref<SyncMsgActorEntry> LocalDataProvider::NewHeroInitMsgEntry(
    const Ref<DAOHero>& hero, DeployType deployType, int wave, int slot, int camp, ActorInputType inputType) {
  if (!hero) return {};
  auto job = GameConfigMgr::Instance()->FindHeroJobInit(hero->job);
  // Both rows must exist before an entry is made. Of the level row only its presence counts here.
  if (!job || !GameConfigMgr::Instance()->FindHeroLevel(int(hero->jobCategory), hero->level)) return {};
  auto entry = NewActorEntry(ActorType::Hero, hero->id, wave, slot, camp);
  entry->ai = job->ai;
  entry->gender = hero->gender;
  entry->inputType = inputType;
  entry->buffs.emplace();
  auto& attrs = entry->attrs.emplace();
  auto computed = make<HeroInfo>(hero);
  // Sends the computed final values under the keys of the messages: `Armor`, for example, goes out
  // as `Defence`, key "13".
  for (auto [key, name] : heroAttributes) attrs.set(key, computed->GetFinalAttrValue(name));
  AddHeroDeploySkillSet(*hero, deployType, *entry->skills);
  AddHeroEquipmentSkill(*hero, *entry->skills);
  AddHeroEquipmentGroupSkill(*hero, *entry->skills);
  return entry;
}

// An NPC is first built as a hero, so he must pass the same job and level checks, and a subclass
// that overrides the hero builder changes NPCs too. Type and gender are then replaced. Without an
// NPC row the entry is discarded.
Ref<SyncMsgActorEntry> LocalDataProvider::NewNpcInitMsgEntry(
    const Ref<DAONPC>& npc, DeployType deployType, int wave, int slot, int camp, ActorInputType inputType) {
  auto entry = NewHeroInitMsgEntry(npc, deployType, wave, slot, camp, inputType);
  auto row = entry ? npc->npcInfo() : nullptr;
  if (!row) return {};
  entry->actorType = ActorType::NPC;
  entry->gender = row->gender;
  return entry;
}

// His skills

List<Ref<DAOSkill>> LocalDataProvider::GetSkillSet(DeployType deployType, const DAOHero& heroData) {
  // The two PvP teams have skill lists of their own, while the three PvE kinds share `skills`. Any
  // other kind gives an empty list, which leaves an armed hero with the skills of his gear alone.
  switch (deployType) {
    case DeployType::PVP_POS_TYPE_ATTACK:
      return heroData.pvpAttackSkills;
    case DeployType::PVP_POS_TYPE_GUARD:
      return heroData.pvpGuardSkills;
    case DeployType::PVE_POS:
    case DeployType::PVE_CLIMB_TOWER:
    case DeployType::CLAN_HUNTING:
      return heroData.skills;
    default:
      return {};
  }
}

void LocalDataProvider::AddHeroDeploySkillSet(const DAOHero& hero, DeployType deployType, Skills& skillSet) {
  // Without a weapon the chosen skills are ignored and the basic attack takes slot 1. Skills of
  // other gear are still added by the calls that follow.
  if (!HasWeapon(hero)) {
    skillSet.add(make<SkillMsgEntry>(BasicAttackOf(hero), 0, 1, 1));
    return;
  }
  for (const Ref<DAOSkill>& skill : GetSkillSet(deployType, hero)) {
    auto row = GameConfigMgr::Instance()->FindNewSkillData(skill->id);
    if (!row) continue;
    // A chosen skill that is not among `unlockSkills` is still sent, at level 1.
    auto learned = hero.unlockSkills.find([&](auto& each) { return each->id == skill->id; });
    skillSet.add(
        make<SkillMsgEntry>(skill->id, row->initi_cd, skill->equipPos, learned ? learned->level : 1));
  }
}

void LocalDataProvider::AddHeroEquipmentSkill(const DAOHero& hero, Skills& skillSet) {
  for (const Ref<ConfigEquipment>& piece : wornBy(hero))
    if (piece->skill != 0) skillSet.add(skillOfGear(piece->skill));
}

// Counts the worn pieces of each set, then grants every bonus whose `num` is reached. Bonuses add
// up: if a set has bonuses at 2 and 4 pieces, four pieces bring both and three only the first.
// Group 0 means no set, a single piece is never looked up, and effects other than skills are
// passed over.
void LocalDataProvider::AddHeroEquipmentGroupSkill(const DAOHero& hero, Skills& skillSet) {
  Map<int, int> sets;
  for (const Ref<ConfigEquipment>& piece : wornBy(hero))
    if (piece->equipGroup != 0) ++sets.ensure(piece->equipGroup);
  for (const auto& [set, worn] : sets) {
    auto row = worn >= 2 ? GameConfigMgr::Instance()->FindEquipGroup(set) : nullptr;
    if (!row) continue;
    for (const auto& bonus : row->properties) {
      if (bonus->num > worn) continue;
      for (const auto& effect : bonus->effects)
        if (effect->type == EquipGroupEffectType::Skill) skillSet.add(skillOfGear(effect->effectId));
    }
  }
}

}  // namespace Kiv::Battle3::DataProvider
