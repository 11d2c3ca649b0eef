/*
 * Shows a battle actor and his skills as plain fields that are registered with the engine by name.
 * Setup copies what stays the same, such as team, job and gender. BeforeExecute must come before
 * each run: it keeps the last target, reads health and skills anew, gathers the places that can be
 * reached and clears the former choice. The functions at the end serve choices: a weighted draw,
 * comparing places, matching group names and reading attributes.
 */
#include "battle/autoplay/ActorAgent.h"

#include "battle/playback/BattleModel.h"
#include "engine/core/class_tables.h"
#include "framework/Framework.h"

ENGINE_ENUM(Kiv::Ai::Camp, (Invalid, Hero, Monster, Ally, Enemy))
ENGINE_ENUM(
    Kiv::Ai::Character,
    (None, Monster, SummonGod, Elite, Boss, WorldBoss, DramaNPC, Samurai, Assasin, Witch, Knight, Ranger,
     Priest, Warrior, Berserker, Gladiator, Assassin, Pirate, Ninja, Pyromancer, Elementalist, Necromancer,
     Lancer, Paladin, Gragoon, Hunter, Rogue, Trapper, PriestPriest, Punisher, Archon))
ENGINE_ENUM(Kiv::Ai::State, (Normal, Confusion, Freeze, Scoff, Dizziness, Deadly, Clear, Invisible, Stone,
                             Cursed, Silenced, Poisoned))
ENGINE_ENUM(Kiv::Ai::TargetQueueSortFunctions,
            (HpAscending, HpDescending, HpPersentAscending, HpPersentDescending))
ENGINE_ENUM(Kiv::Ai::SkillQueueSortFunctions, (IDAscen))
ENGINE_ENUM(Kiv::Ai::SortDirection, (Ascending, Descending))
ENGINE_ENUM(Kiv::Ai::ActorGender, (None, Male, Female))
ENGINE_ENUM(Kiv::Ai::ActorType, (Hero, Monster, Boss, Npc))
ENGINE_ENUM(Kiv::Ai::ActorTeam, (Player, Opponent, Ally, Enemy))
ENGINE_ENUM(Kiv::Ai::WeaponType, (Samurai, Assasin, Witch, Knight, Ranger, Priest))
ENGINE_ENUM(Kiv::Ai::SkillType, (None, Active, Passive, Chant, Normal, Summon))
ENGINE_ENUM(
    Kiv::Ai::ActorAttribute,
    (HP, ATK, Defence, Accuracy, Speed, Evasion, Crit, CritMult, DamageReduce, CureWeakness,
     NormalizedActionBar, Resurrection, Invisible, Taunt, Silent, Frozen, Petrifaction, Vertigo,
     Metamorphosis, Confusion, Shield, Summoner, Charm))
ENGINE_ENUM(Kiv::Ai::ActorAttributeValueType, (PanelValue, CurrentValue, Persent))
ENGINE_ENUM(Kiv::Ai::QueueCacheLevel, (Available, L1, L2, L3, L4, L5, All))

ENGINE_CLASS(
    Kiv::Ai::SkillAgent, (),
    ((ID, Access::ReadOnly), group, (canHitCorpse, Access::ReadOnly), (canHitEnemy, Access::ReadOnly),
     (canHitAlly, Access::ReadOnly), (canHitAlive, Access::ReadOnly), canHitSlot, (isReady, Access::ReadOnly),
     (index, Access::ReadOnly)))
ENGINE_CLASS(
    Kiv::Ai::ActorAgent, (engine::Component),
    (historySkill, (HP, Access::ReadOnly), (HpPersent, Access::ReadOnly), (ID, Access::ReadOnly),
     selectedSkill, selectedTarget, skillQueue, targetQueue, (baseJob, Access::ReadOnly),
     (previousTarget, Access::ReadOnly), (job, Access::ReadOnly), (actorType, Access::ReadOnly),
     (configID, Access::ReadOnly), (weaponType, Access::ReadOnly), (gender, Access::ReadOnly),
     (team, Access::ReadOnly)))

namespace Kiv::Ai {
namespace {

// The numbers of lines and jobs go on behind the kinds of monsters.

Character lineOf(const DAOHero& hero) { return Character(int(hero.jobCategory) + int(Character::DramaNPC)); }

// Most jobs become a Character by a fixed shift. Those in the table do not fit that shift, so they
// are looked up first; a new job that does not fit needs a row here too.
Character jobOf(const DAOHero& hero) {
  constexpr std::pair<HeroJob, Character> outOfOrder[] = {
      {HeroJob::ASSASSIN, Character::Assasin},    {HeroJob::HUNTER, Character::Hunter},
      {HeroJob::ROGUE, Character::Rogue},         {HeroJob::TRAPPER, Character::Trapper},
      {HeroJob::PRIEST, Character::PriestPriest}, {HeroJob::PUNISHER, Character::Punisher},
      {HeroJob::ARCHON, Character::Archon}};
  for (auto [job, character] : outOfOrder)
    if (hero.job == job) return character;
  return Character(int(hero.job) + int(Character::Priest));
}

}  // namespace

// Skills

void SkillAgent::Sync(const AvatarSkill& skill) {
  // The first four are bits that can be combined: 18 is 2 + 16, living enemies. EmptySlot is a
  // whole value that contains the bit of Ally, which is why it is compared with == and not masked.
  enum Target { Enemy = 2, Ally = 4, Alive = 16, Corpse = 32, EmptySlot = 260 };
  auto row = skill.config();
  ID = skill.id;
  group = row->skill_group;
  canHitCorpse = row->cast_target & Corpse;
  canHitEnemy = row->cast_target & Enemy;
  canHitAlly = row->cast_target & Ally;
  canHitAlive = row->cast_target & Alive;
  canHitSlot = row->cast_target == EmptySlot;
  isReady = skill.Avaiable();
  index = skill.slot;
}

// Null both for a skill he does not have and for one that cannot be cast now.
Ref<AvatarSkill> ActorAgent::castable(int skillId) const {
  auto skill = avatarInfo->GetSkill(skillId);
  return skill && skill->CanBeCast() ? skill : nullptr;
}

List<Ref<AvatarSkill>> ActorAgent::castableSkills() const {
  return avatarInfo->skills.where([](auto& skill) { return skill->CanBeCast(); });
}

Ref<AvatarInfo> ActorAgent::actorAt(const ActorPosition& place) const {
  return battleModel->FindAvatarInfo(place);
}

Ref<ActorAgent> ActorAgent::agentAt(const ActorPosition& place) const {
  auto actor = actorAt(place);
  return actor ? actor->castBT() : nullptr;
}

// Who he is

void ActorAgent::Setup(const Ref<AvatarInfo>& info) {
  // Comes first because the team check below needs battleModel.
  NewSetup(Framework::Instance()->mvc->Find<BattleModel>(), info);
  ID = std::to_string(info->id);
  team = battleModel->IsActorInHostTeam(*info) ? ActorTeam::Player : ActorTeam::Opponent;
  // The data of an NPC take precedence over those of a hero. With neither, the type in the config
  // serves as both line and job.
  Ref<DAOHero> hero = info->daoNpc ? Ref<DAOHero>(info->daoNpc) : info->daoHero;
  baseJob = hero ? lineOf(*hero) : Character(int(info->config->type));
  job = hero ? jobOf(*hero) : baseJob;
  historySkill.clear();
}

void ActorAgent::NewSetup(const Ref<BattleModel>& battle, const Ref<AvatarInfo>& info) {
  battleModel = battle;
  avatarInfo = info;
  // The conversion goes by number, so both enums must keep their values in step. The same holds
  // for weapon and gender below.
  actorType = Ai::ActorType(int(info->actorType));
  auto describe = [this](int id, auto weapon, CharacterGender sex) {
    configID = id;
    weaponType = WeaponType(int(weapon));
    gender = ActorGender(int(sex));
  };
  // Each source that exists overwrites the one before: first the config, then the hero, last the
  // NPC's row. A hero thus ends with configID 0, unless an NPC row follows.
  if (auto shape = info->config) describe(shape->id, shape->equipType, shape->gender);
  if (auto hero = info->daoHero) describe(0, hero->jobCategory, hero->gender);
  if (auto row = info->daoNpc ? info->daoNpc->npcInfo() : nullptr)
    describe(row->NPCId, row->weaponType, row->gender);
}

// Before a run

void ActorAgent::BeforeExecute() {
  NewBeforeExecute();
  // Has to be read before selectedTarget is cleared below, or the last choice would be lost.
  previousTarget = selectedTarget;
  readHealth();
  SyncSkill();
  selectedSkill = nullptr;
  selectedTarget = nullptr;
  selectedSlot = nullptr;
}

void ActorAgent::readHealth() {
  HP = truncate(avatarInfo->hp());
  HpPersent = ratio(avatarInfo->hp(), avatarInfo->maxHp());
}

void ActorAgent::NewBeforeExecute() {
  using enum QueueCacheLevel;
  skillCache.clear();
  targetCache.clear();
  // `All` holds the slot of every avatar in the battle, `Available` only the places that at least
  // one castable skill can reach.
  targetCache.set(All, battleModel->allAvatars().map([](auto& actor) { return actor->slot; }));
  auto& reachable = targetCache.ensure(Available);
  for (const Ref<AvatarSkill>& skill : castableSkills())
    for (const Ref<ActorPosition>& place : *skill->targetRange)
      if (!contains(reachable, *place)) reachable.add(place);
  targetList = reachable;
  auto idOf = [](const Ref<AvatarSkill>& skill) { return skill->id; };
  skillCache.set(All, avatarInfo->skills.map(idOf));
  skillList = skillCache.set(Available, castableSkills().map(idOf));
  outputSkill = 0;
  outputTarget = nullptr;
}

void ActorAgent::SyncSkill() {
  for (const Ref<AvatarSkill>& skill : avatarInfo->skills) {
    if (!skill->isCastType()) continue;
    // Agents are matched by ID and used again, so a skill keeps the same object from run to run
    // and only its fields change.
    auto agent = allSkillAgents.find([&](auto& each) { return each->ID == skill->id; });
    if (!agent) agent = allSkillAgents.add(make<SkillAgent>());
    agent->Sync(*skill);
  }
  ResetSkillQueue();
  ResetTargetQueue();
}

/// Agents know each other; at the end they let go.
void ActorAgent::onDestroy() {
  targetQueue.clear();
  selectedTarget = previousTarget = nullptr;
}

// Shared

int ActorAgent::RandomIndex(const List<int>& weights, int count) {
  // 64 bits wide, since several int weights together can exceed an int.
  int64_t sum = 0;
  auto counted = weights.slice(0, count);
  for (int weight : counted) sum += std::max(weight, 0);
  if (sum < 1) return -1;
  int64_t left = randomInt(0, saturated(double(sum)));
  for (int i = 0; i < counted.size(); ++i) {
    left -= std::max(counted[i], 0);
    if (left < 0) return i;
  }
  return -1;
}

// Compares by Equals, so another object for the same place counts as well.
bool contains(const List<Ref<ActorPosition>>& places, const ActorPosition& place) {
  return places.any([&](auto& each) { return each->Equals(place); });
}

// `groups` holds names divided by '|'. In "mage|tank" the name "tank" starts at 5 and ends at 9,
// the end of the text, so it matches; "mag" ends at 3, on an 'e', and does not. A name that is not
// found leaves `end` at npos, which fails both checks. Blank groups match nothing.
bool matchesGroup(const std::string& groups, const List<std::string>& names) {
  return !trimmed(groups).empty() && names.any([&](const std::string& name) {
    size_t at = groups.find(name);
    size_t end = at == groups.npos ? at : at + name.size();
    return end == groups.size() || (end < groups.size() && groups[end] == '|');
  });
}

float ActorAgent::GetAttributeValue(
    const AvatarInfo& info, ActorAttribute attrName, ActorAttributeValueType valueType) {
  // Attributes are stored under the number of the enum value written as text, so renumbering
  // ActorAttribute would read other attributes.
  std::string key = std::to_string(int(attrName));
  float full = info.GetFixedAttr(key), current = info.GetCurrentAttr(key);
  if (valueType == ActorAttributeValueType::PanelValue) return full;
  if (valueType == ActorAttributeValueType::CurrentValue) return current;
  // A share and not a number up to 100: 30 of 120 gives 0.25. A full value of 0 counts as 1, which
  // avoids the division by zero.
  if (valueType == ActorAttributeValueType::Persent) return full == 0 ? 1 : current / full;
  return 0;
}

}  // namespace Kiv::Ai
