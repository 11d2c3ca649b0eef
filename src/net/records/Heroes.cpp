/*
 * Connects heroes, NPCs and gods with the game config and makes copies of heroes whose gear can
 * change apart from the original. Copying runs through CopyTo, which the NPC version extends,
 * while gods find their attributes through the config row of their current level. Lookups that
 * find no config give null or 0, so callers must expect both.
 */
#include "net/records/Heroes.h"

#include "config/GameConfigMgr.h"
#include "engine/core/class_tables.h"
#include "framework/Languages.h"
#include "framework/ServerClock.h"

ENGINE_CLASS(Kiv::Model::Dao::DAOSkill, (), (id, level, canUse, equipPos, enhanceLevelList))
ENGINE_CLASS(Kiv::Model::Dao::DAOWeaponProficiency, (), (id, occExps, occLevel))
ENGINE_CLASS(
    Kiv::Model::Dao::DAOHero, (),
    (id, accountId, name, mainWeapon, jobCategory, job, level, exp, totalExp, gender, str, dex, intelligence,
     face, skin, hair, hairColor, eye, eyeColor, equipments, fashions, equipmentIds, clothesIds, unlockSkills,
     skills, weaponProficiencies, pvpAttackSkills, pvpGuardSkills, Mark))
ENGINE_CLASS(Kiv::Model::Dao::DAONPC, (Kiv::Model::Dao::DAOHero), (npcId))
ENGINE_CLASS(DAOGod, (), (id, time, index, configId, level, exp, subCD, unlockType, skills, state))

namespace Kiv::Model::Dao {

namespace {

// An empty slot stays in the list as null, so each piece keeps its position in the copy.
List<Ref<DAOEquipment>> copiesOf(const List<Ref<DAOEquipment>>& worn) {
  return worn.map([](const Ref<DAOEquipment>& piece) {
    if (!piece) return Ref<DAOEquipment>();
    auto copy = make<DAOEquipment>();
    copy->Copy(*piece);
    return copy;
  });
}

}  // namespace

Ref<ConfSkillLevel> DAOSkill::config() {
  // Looks again when the id has changed or nothing was found before. The row asked for is that of
  // level 1, whatever level the skill has.
  if (!config_ || config_->id != id) config_ = GameConfigMgr::Instance()->FindSkillLevel(id, 1);
  return config_;
}

Ref<DAOWeaponProficiency> DAOHero::GetWeaponProficiency(int category) const {
  if (weaponProficiencies)
    for (auto& proficiency : *weaponProficiencies)
      if (proficiency->id == category) return proficiency;
  // Callers get a zeroed record instead of null. It is not added to the hero's list, so changes
  // made to it are not kept there.
  return make<DAOWeaponProficiency>(category, 0, 0);
}

int DAOHero::GetEquipCountByEquipGroup(int equipConfigId) const {
  auto group = GameConfigMgr::Instance()->FindEquipGroupByChildId(equipConfigId);
  // Stops here because a null group would otherwise match worn pieces that have no group either.
  if (!group) return 0;
  return equipments.count([&](const Ref<DAOEquipment>& piece) {
    return piece && piece->EquipGroup() == group;
  });
}

std::string DAOHero::GetTag() const {
  // The key ends in the number of the category, not of the job: category 3 gives
  // TEXT_WEAPON_TYPENAME_3.
  return ToLang("TEXT_WEAPON_TYPENAME_" + std::to_string(int(jobCategory)));
}

Ref<DAOHero> DAOHero::Copy() const {
  auto copy = make<DAOHero>();
  CopyTo(*copy);
  return copy;
}

void DAOHero::CopyTo(DAOHero& hero) const {
  // This must come first: it overwrites every member, and the steps below then replace the mark
  // and the lists that need copies of their own.
  hero = *this;
  hero.Mark = "copy";
  hero.equipments = copiesOf(equipments);
  hero.fashions = copiesOf(fashions);
  // The copy gets a list even where the original has none; it is then simply empty.
  auto& copies = hero.weaponProficiencies.emplace();
  if (!weaponProficiencies) return;
  for (const auto& proficiency : *weaponProficiencies) copies.add(make<DAOWeaponProficiency>(*proficiency));
}

Ref<ConfigNPCInfo> DAONPC::npcInfo() const { return GameConfigMgr::Instance()->FindConfigNPCInfo(npcId); }

Ref<DAONPC> DAONPC::Copy() const {
  auto copy = make<DAONPC>();
  CopyTo(*copy);
  return copy;
}

void DAONPC::CopyTo(DAONPC& npc) const {
  // The hero part knows nothing of npcId, so that has to be carried over separately.
  DAOHero::CopyTo(npc);
  npc.npcId = npcId;
}

}  // namespace Kiv::Model::Dao

using namespace Kiv;

// A time of 0 means no cooldown. With time at 5000, the god is still cooling down at 4999 and
// ready at 5000.
bool DAOGod::isCd() const { return time > 0 && ServerTimeMills() < time; }

// Takes over only what changes in play; id, index, configId and unlockType stay as they were. The
// object itself remains, so whoever holds it sees the new values.
void DAOGod::Update(const DAOGod& newValue) {
  level = newValue.level;
  exp = newValue.exp;
  subCD = newValue.subCD;
  state = newValue.state;
  skills = newValue.skills;
  time = newValue.time;
}

Ref<ConfigGod> DAOGod::Config() const { return GameConfigMgr::Instance()->FindSummonGod(configId); }

Ref<ConfigGodMain> DAOGod::ConfigMain() const {
  return GameConfigMgr::Instance()->FindSummonGodMain(configId);
}

Ref<ConfigGodLevel> DAOGod::CurrentConfigLevel() const {
  auto god = Config();
  // The level is used directly as the index, so level 0 reads the first row. A level outside the
  // list gives null.
  return god && god->levels.hasIndex(level) ? god->levels[level] : nullptr;
}

int DAOGod::GetAttrValue(AttributeName type) const {
  auto row = CurrentConfigLevel();
  if (!row) return 0;
  switch (type) {
    case AttributeName::Hp:
      return row->maxHp;
    case AttributeName::Atk:
      return row->attack;
    case AttributeName::Armor:
      return row->armor;
    case AttributeName::Speed:
      return row->speed;
    // A god's level row is read for four attributes only; others count as 0, just as when there is
    // no row.
    default:
      return 0;
  }
}
