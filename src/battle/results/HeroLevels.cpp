#include "battle/results/HeroLevels.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"

namespace Kiv::Battle3 {

int LevelSpan::ExpOf(const DAOHero& hero) {
  int sum = hero.exp;
  if (auto job = tables().HeroLevels.orElse(int(hero.jobCategory), nullptr))
    for (const Ref<ConfigHeroLevel>& row : job->levels)
      if (row->heroLvl <= hero.level) sum += row->exp;
  return sum;
}

// Bars

BarRun::BarRun(LevelSpan before, int expBefore, LevelSpan after, int expAfter) : from(before), to(after) {
  start = before.progress(expBefore);
  way = after.progress(expAfter) - start + float(after.level - before.level);
}

float BarRun::fillAt(float time) const {
  float bars = start + way * time;
  return bars - std::floor(bars);
}

float BarRun::end() const { return start + way - float(to.level - from.level); }

// Skills

List<int> SkillsUnlockedSince(const DAOHero& hero, int levelBefore) {
  List<int> skills;
  auto row = GameConfigMgr::Instance()->FindOccupation(int(hero.job));
  constexpr int kindOfSkills = 1;
  if (!row || !row->types.hasIndex(kindOfSkills)) return skills;
  for (const Ref<ConfigAbilityItem>& item : row->types[kindOfSkills]->items) {
    auto weapons = item->iWeaponId(), levels = item->iOccLevel();
    bool isOpen = true, wasOpen = true;
    for (int i = 0; i < std::min(weapons.size(), levels.size()); ++i) {
      int now = hero.GetWeaponProficiency(weapons[i])->occLevel;
      isOpen = isOpen && now >= levels[i];
      wasOpen = wasOpen && (weapons[i] == int(hero.jobCategory) ? levelBefore : now) >= levels[i];
    }
    if (isOpen && !wasOpen) skills.add(item->abilityVal1);
  }
  return skills;
}

}  // namespace Kiv::Battle3
