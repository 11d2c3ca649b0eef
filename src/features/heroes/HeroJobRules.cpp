// What heroes may become and learn.
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "features/heroes/HeroModel.h"

namespace Kiv::Models {

namespace {

/// Whether the hero has the proficiency level that stands beside each weapon. A weapon that he never held
/// counts as level 0.
bool isProficient(const DAOHero& hero, const List<int>& weapons, const List<int>& levels) {
  // The lists run in parallel: weapons {2, 5} with levels {3, 1} ask for level 3 with weapon 2 and
  // level 1 with weapon 5. The shorter list sets the count, so an entry without a partner is
  // ignored.
  for (int i = 0; i < std::min(weapons.size(), levels.size()); ++i)
    if (hero.GetWeaponProficiency(weapons[i])->occLevel < levels[i]) return false;
  return true;
}

}  // namespace

// Goes through the three jobs of the category in order and returns the first with an ability whose
// abilityVal1 is the skill. Jobs without a table row are passed over.
HeroJob HeroModel::GetHeroJobBySkillID(HeroJobCategory category, int skillId) const {
  int first = int(GetDefaultJob(category));
  for (int job = first; job < first + 3; ++job) {
    auto abilities = GameConfigMgr::Instance()->FindOccupation(job);
    if (!abilities) continue;
    for (auto& type : abilities->types)
      if (type->items.any([&](const Ref<ConfigAbilityItem>& item) { return item->abilityVal1 == skillId; }))
        return HeroJob(job);
  }
  return HeroJob::NONE;
}

// The row is chosen by main weapon and job, and no row means that the job is closed. What
// iUnlockVal1 holds depends on unlockType: a level for AccountLevel and HeroLevel, but weapons for
// Occupation, with their levels in iUnlockVal2.
bool HeroModel::CheckJobUnlock(HeroJob job, const DAOHero& hero) const {
  auto row = GameConfigMgr::Instance()->FindOccuSwitch(int(hero.mainWeapon), int(job));
  if (!row) return false;
  List<int> first = row->iUnlockVal1(), second = row->iUnlockVal2();
  switch (row->unlockType) {  // a row that lacks a value opens nothing
    case OccupationUnlockType::Normal:
      return true;
    case OccupationUnlockType::AccountLevel:
      return !first.empty() && accountModel->GameAccount->level >= first[0];
    case OccupationUnlockType::HeroLevel:
      return !first.empty() && hero.level >= first[0];
    case OccupationUnlockType::Occupation:
      // isProficient would ignore weapons beyond the end of the level list, so a row with fewer
      // levels than weapons is refused here.
      return second.size() >= first.size() &&
             (!hero.weaponProficiencies || isProficient(hero, first, second));
    default:
      return false;
  }
}

bool HeroModel::CheckJobSkillUnlock(const DAOHero& hero, HeroJob, const ConfigAbilityItem& item) const {
  if (hero.weaponProficiencies) return isProficient(hero, item.iWeaponId(), item.iOccLevel());
  logError("heroData.weaponProficiencies为空!");
  return true;
}

// Meant for a copy, since it replaces all equipment. The job and the main weapon stay as they
// were.
void HeroModel::UpdateHeroJob(DAOHero& hero, HeroJobCategory category) const {
  constexpr int slots = 6;
  hero.jobCategory = category;
  auto outfit = GameConfigMgr::Instance()->FindHeroJobInit(category);
  if (hero.equipments.empty()) hero.equipments.resize(slots);
  hero.equipmentIds = List<std::string>::filled(hero.equipments.size());  // the player owns none of it
  for (int i = 0; i < hero.equipments.size(); ++i) {
    int id = outfit ? outfit->GetConfigEquipmentId(EquipSlotEnum(i)) : 0;
    hero.equipments[i] = nullptr;
    if (!GameConfigMgr::Instance()->FindEquipment(id)) continue;
    // A new record for each piece, so that no piece the player owns is altered. A slot whose id
    // has no table row stays null.
    hero.equipments[i] = make<DAOEquipment>();
    hero.equipments[i]->configId = id;
    hero.equipments[i]->enhanceLevel = 1;
  }
}

// Levels count from 1 and entries from 0, so the level itself is the index of the next entry: at
// level 2 the result is entry 1, and exp is measured against entry 2. With no next entry the
// progress is 1.
Ref<ConfigOccLevel> HeroModel::GetTalentLevel(int job, int exp, int level, float& progress) const {
  auto next = GetNextTalentLevel(job, level);
  progress = next ? ratio(exp, next->exp) : 1;
  return GetNextTalentLevel(job, level - 1);
}

Ref<ConfigOccLevel> HeroModel::GetNextTalentLevel(int job, int level) const {
  auto row = GameConfigMgr::Instance()->FindOccJob(job);
  return row ? Config::at(row->levels, level) : nullptr;
}

}  // namespace Kiv::Models
