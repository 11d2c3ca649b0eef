/*
 * Builds the entry with which a monster or a hero joins a battle: attributes from a row of the
 * tables, fresh buffs and a list of skills with their slots. The row is looked up before anything
 * is made, so a lacking one costs nothing but an empty result.
 */
#include "battle/for_scripts/BattleDataUtils.h"

#include "battle/logic/SetUp.h"
#include "config/GameConfigMgr.h"

namespace Kiv::Battle3 {
namespace {

constexpr int basicAttackSlot = -1, skillSetSlot = 100;

// Any value other than the two PvP ones gives the hero's ordinary skills. The reference points
// into the hero, who has to outlive it.
const List<Ref<DAOSkill>>& skillsOf(const DAOHero& hero, HeroSkillSet set) {
  if (set == HeroSkillSet::PvpDefend) return hero.pvpGuardSkills;
  return set == HeroSkillSet::PvpAttack ? hero.pvpAttackSkills : hero.skills;
}

}  // namespace

Ref<SyncMsgActorEntry> BattleDataUtils::NewMonsterInitMsgEntry(int monsterId, int pos, int wave, int camp) {
  auto shape = GameConfigMgr::Instance()->FindMonsterShapeById(monsterId);
  if (!shape) return {};
  auto entry = NewActorEntry(ActorType::Monster, std::to_string(monsterId), wave, pos, camp);
  entry->attrs = AttributesOf(*shape);
  entry->buffs.emplace();
  int slot = basicAttackSlot;
  // Slots count up from the basic attack: three skill ids get the slots -1, 0 and 1.
  for (int id : shape->skillIds) entry->skills->add(make<SkillMsgEntry>(id, 0, slot++, 1));
  return entry;
}

Ref<SyncMsgActorEntry> BattleDataUtils::NewHeroInitMsgEntry(
    const Ref<DAOHero>& hero, HeroSkillSet skillSet, int pos, int wave, int camp) {
  // No hero at all ends the same way as a lacking row.
  auto level = hero ? GameConfigMgr::Instance()->FindHeroLevel(int(hero->jobCategory), hero->level) : nullptr;
  if (!level) return {};
  auto entry = NewActorEntry(ActorType::Hero, hero->id, wave, pos, camp);
  entry->attrs = AttributesOf(*level);
  entry->buffs.emplace();
  auto& skills = *entry->skills;
  for (const Ref<DAOSkill>& skill : hero->skills)
    skills.add(make<SkillMsgEntry>(skill->id, 0, skill->equipPos, skill->level));
  // Without a weapon the basic attack takes slot -1 and the chosen set is left out.
  if (!HasWeapon(*hero)) {
    skills.add(make<SkillMsgEntry>(BasicAttackOf(*hero), 0, basicAttackSlot, 1));
    return entry;
  }
  // The whole set shares slot 100, so the slot alone does not tell its skills apart.
  for (const Ref<DAOSkill>& skill : skillsOf(*hero, skillSet))
    skills.add(make<SkillMsgEntry>(skill->id, 0, skillSetSlot, skill->level));
  return entry;
}

}  // namespace Kiv::Battle3
