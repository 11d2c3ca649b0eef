#include "battle/logic/LocalDataProvider.h"

#include "battle/logic/Neighbours.h"
#include "config/GameConfigMgr.h"
#include "core/Actors.h"
#include "engine/data/records.h"
#include "framework/Framework.h"
#include "framework/GameSetting.h"

namespace Kiv::Battle3::DataProvider {
namespace {

constexpr int firstBasicAttack = 10000;  // plus the category of the hero who has no weapon

struct AttributeRow {
  const char* key;
  AttributeName ofHero;
  int ConfigMonsterShape::*ofMonster;
};
constexpr AttributeRow attributes[] = {
    {ActorAttributeKey::HP, AttributeName::Hp, &ConfigMonsterShape::maxHp},
    {ActorAttributeKey::Defence, AttributeName::Armor, &ConfigMonsterShape::armor},
    {ActorAttributeKey::DamageReduce, AttributeName::DamageReduce, &ConfigMonsterShape::reduceDmg},
    {ActorAttributeKey::ATK, AttributeName::Atk, &ConfigMonsterShape::attack},
    {ActorAttributeKey::Accuracy, AttributeName::Accuracy, &ConfigMonsterShape::accuracy},
    {ActorAttributeKey::Speed, AttributeName::Speed, &ConfigMonsterShape::speed},
    {ActorAttributeKey::Evasion, AttributeName::Evasion, &ConfigMonsterShape::evasion},
    {ActorAttributeKey::Crit, AttributeName::Crit, &ConfigMonsterShape::crit},
    {ActorAttributeKey::CritMult, AttributeName::CritMult, &ConfigMonsterShape::critMult},
};

const List<Ref<DAOSkill>>& skillSet(const DAOHero& hero, DeployType team) {
  static const List<Ref<DAOSkill>> nothing;
  switch (team) {
    case DeployType::PVP_POS_TYPE_ATTACK:
      return hero.pvpAttackSkills;
    case DeployType::PVP_POS_TYPE_GUARD:
      return hero.pvpGuardSkills;
    case DeployType::PVE_POS:
    case DeployType::PVE_CLIMB_TOWER:
    case DeployType::CLAN_HUNTING:
      return hero.skills;
    default:
      return nothing;
  }
}

void addDeploySkills(const DAOHero& hero, DeployType team, List<Ref<SkillMsgEntry>>& skills) {
  if (hero.equipments.empty() || !hero.equipments[0]) {
    skills.add(make<SkillMsgEntry>(firstBasicAttack + int(hero.jobCategory), 0, 1, 1));
    return;
  }
  for (const Ref<DAOSkill>& skill : skillSet(hero, team)) {
    auto row = GameConfigMgr::Instance()->FindNewSkillData(skill->id);
    if (!row) continue;
    auto learned = hero.unlockSkills.find([&](auto& each) { return each->id == skill->id; });
    skills.add(make<SkillMsgEntry>(skill->id, row->initi_cd, skill->equipPos, learned ? learned->level : 1));
  }
}

/// Skills that pieces and sets of equipment bring along.
void addEquipmentSkills(const DAOHero& hero, List<Ref<SkillMsgEntry>>& skills) {
  if (hero.equipmentIds.empty()) return;
  Map<int, int> sets;
  for (const Ref<DAOEquipment>& piece : hero.equipments) {
    auto row = piece ? piece->Config() : nullptr;
    if (!row) continue;
    if (row->skill != 0) skills.add(make<SkillMsgEntry>(row->skill, 0, 0, 1));
    if (row->equipGroup != 0) ++sets.ensure(row->equipGroup);
  }
  for (const auto& [set, worn] : sets) {
    auto row = worn >= 2 ? GameConfigMgr::Instance()->FindEquipGroup(set) : nullptr;
    if (!row) continue;
    for (const auto& bonus : row->properties) {
      if (bonus->num > worn) continue;
      for (const auto& effect : bonus->effects)
        if (effect->type == EquipGroupEffectType::Skill)
          skills.add(make<SkillMsgEntry>(effect->effectId, 0, 0, 1));
    }
  }
}

}  // namespace

void LocalDataProvider::Prepare(Action<> onComplete) {
  displayInfo->battleInitMsgs = {};
  BuildBattleInitMsg();
  if (GameSettingInstance::DebugBattle()) displayInfo->battleInitMsgs.add(make<R2LMsgDebugBattle>());
  scripts_->initMsgs = write(displayInfo->battleInitMsgs);
  logInfo("[Battle Init Room]\n" + scripts_->initMsgs);
  scripts_->StartUp(std::move(onComplete));
}

// Who fights

Ref<R2LMsgWaveInfo> LocalDataProvider::AddWaveInfo(const Ref<ConfigShowWaveInfo>& wave, DeployType team) {
  auto msg = make<R2LMsgWaveInfo>();
  msg->gameOver = wave->gameOverCond;
  AddConfigMonsters(*wave, msg->actors);
  AddAccountHeros(team, msg->actors);
  displayInfo->battleInitMsgs.add(msg);
  return msg;
}

void LocalDataProvider::AddConfigMonsters(const ConfigShowWaveInfo& info, Actors& actors) {
  for (int wave = 1; wave <= info.monWave.size(); ++wave) {
    const List<int>& monsters = info.monWave[wave - 1]->monsters;
    for (int slot = 1; slot <= std::min(monsters.size(), BattleConstants::MAX_ACTOR_SLOT); ++slot)
      if (auto monster = NewMonsterInitMsgEntry(monsters[slot - 1], wave, slot, rivalCampId))
        actors.add(monster);
  }
}

void LocalDataProvider::AddAccountHeros(DeployType team, Actors& actors) {
  AddTeam(GetBattleFormation(team), gameAccount->heros, gameAccount->npcs, team, hostCampId,
          ActorInputType::Player, actors);
}

void LocalDataProvider::AddTeam(
    const List<Ref<DAOBattlePos>>& places, const List<Ref<DAOHero>>& heroes, const List<Ref<DAONPC>>& npcs,
    DeployType team, int camp, ActorInputType input, Actors& actors) {
  for (const Ref<DAOBattlePos>& place : places) {
    auto isHim = [&](auto& hero) { return hero->id == place->heroId; };
    Ref<SyncMsgActorEntry> actor;
    if (place->roleType == ActorType::Hero)
      actor = NewHeroInitMsgEntry(heroes.find(isHim), team, 1, place->slotIndex, camp, input);
    if (place->roleType == ActorType::NPC)
      actor = NewNpcInitMsgEntry(npcs.find(isHim), team, 1, place->slotIndex, camp, input);
    if (actor) actors.add(actor);
  }
}

Ref<SyncMsgActorEntry> LocalDataProvider::NewMonsterInitMsgEntry(
    int monsterId, int wave, int slot, int camp) {
  auto shape = GameConfigMgr::Instance()->FindMonsterShapeById(monsterId);
  if (!shape) return {};
  auto entry = make<SyncMsgActorEntry>();
  entry->wave = wave;
  entry->camp = camp;
  entry->slot = slot;
  entry->ai = shape->ai;
  entry->gender = shape->gender;
  entry->inputType = ActorInputType::BehaviourTree;
  entry->actorType = ActorType::Monster;
  entry->configId = std::to_string(monsterId);
  auto& attrs = entry->attrs.emplace();
  for (const AttributeRow& row : attributes) attrs.set(row.key, (*shape).*row.ofMonster);
  auto& skills = entry->skills.emplace();
  for (int i = 0; i < shape->skillIds.size(); ++i)
    if (auto skill = GameConfigMgr::Instance()->FindNewSkillData(shape->skillIds[i]))
      skills.add(make<SkillMsgEntry>(skill->id, skill->initi_cd, i + 1, 1));
  return entry;
}

Ref<SyncMsgActorEntry> LocalDataProvider::NewHeroInitMsgEntry(
    const Ref<DAOHero>& hero, DeployType team, int wave, int slot, int camp, ActorInputType input) {
  if (!hero) return {};
  auto job = GameConfigMgr::Instance()->FindHeroJobInit(hero->job);
  if (!job || !GameConfigMgr::Instance()->FindHeroLevel(int(hero->jobCategory), hero->level)) return {};
  auto entry = make<SyncMsgActorEntry>();
  entry->wave = wave;
  entry->camp = camp;
  entry->slot = slot;
  entry->ai = job->ai;
  entry->gender = hero->gender;
  entry->inputType = input;
  entry->actorType = ActorType::Hero;
  entry->configId = hero->id;
  entry->buffs.emplace();
  auto& attrs = entry->attrs.emplace();
  auto computed = make<HeroInfo>(hero);
  for (const AttributeRow& row : attributes) attrs.set(row.key, computed->GetFinalAttrValue(row.ofHero));
  auto& skills = entry->skills.emplace();
  addDeploySkills(*hero, team, skills);
  addEquipmentSkills(*hero, skills);
  return entry;
}

Ref<SyncMsgActorEntry> LocalDataProvider::NewNpcInitMsgEntry(
    const Ref<DAONPC>& npc, DeployType team, int wave, int slot, int camp, ActorInputType input) {
  auto entry = NewHeroInitMsgEntry(npc, team, wave, slot, camp, input);
  if (!entry) return {};
  entry->actorType = ActorType::NPC;
  entry->gender = npc->npcInfo()->gender;
  return entry;
}

void LocalDataProvider::AddEnvironmentBuff(int waveId) {
  List<int> all, active;
  BattleDataModel::GetWaveEnvironmentBuff(waveId, all, active);
  if (active.empty()) return;
  auto msg = displayInfo->FindInitMsg<R2LMsgXmBuff>();
  if (!msg) displayInfo->battleInitMsgs.add(msg = make<R2LMsgXmBuff>());
  msg->xmId.addAll(active);
}

}  // namespace Kiv::Battle3::DataProvider

namespace Kiv::Models {

void BattleDataModel::GetWaveEnvironmentBuff(int waveId, List<int>& allBuff, List<int>& activeBuff) {
  auto missions = Framework::Instance()->mvc->Find<IMissionModel>();
  for (const Ref<ConfigMonsterHidden>& row : GameConfigMgr::Instance()->MonsterHiddens()) {
    if (row->stageId != waveId) continue;
    if (!allBuff.contains(row->id)) allBuff.add(row->id);
    bool active = row->missionId != 0 && missions && missions->IsMainDone(row->missionId);
    if (active && !activeBuff.contains(row->id)) activeBuff.add(row->id);
  }
}

}  // namespace Kiv::Models
