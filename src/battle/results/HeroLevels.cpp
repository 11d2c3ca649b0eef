#include "battle/results/HeroLevels.h"

#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "core/AccountModel.h"
#include "core/GameContext.h"

namespace Kiv::Battle3 {

LevelSpan LevelSpan::OfHero(HeroJobCategory category, int exp, int cap) {
  LevelSpan span;
  auto job = tables().HeroLevels.orElse(int(category), nullptr);
  if (!job) return span;
  int sum = 0;
  for (const Ref<ConfigHeroLevel>& row : job->levels) {
    sum += row->exp;
    if (exp < sum && row->heroLvl == span.level + 1) {
      span.maxExp = sum;
      break;
    }
    if (exp >= sum && row->heroLvl <= cap) {
      span.level = row->heroLvl;
      span.minExp = sum;
    }
  }
  return span;
}

int LevelSpan::ExpOf(const DAOHero& hero) {
  int sum = hero.exp;
  if (auto job = tables().HeroLevels.orElse(int(hero.jobCategory), nullptr))
    for (const Ref<ConfigHeroLevel>& row : job->levels)
      if (row->heroLvl <= hero.level) sum += row->exp;
  return sum;
}

LevelSpan LevelSpan::OfOccupation(HeroJob job, int exp) {
  LevelSpan span{.level = 1};
  auto row = GameConfigMgr::Instance()->FindOccJob(int(job));
  if (!row) return span;
  for (const Ref<ConfigOccLevel>& level : row->levels) {
    if (exp >= level->exp) {
      span.level = level->occLvl;
      span.minExp = level->exp;
    } else if (level->occLvl == span.level + 1) {
      span.maxExp = level->exp;
      break;
    }
  }
  return span;
}

int LevelSpan::HeroCap() {
  auto account = GameContext::Instance()->Account();
  auto castle = account->GameAccount->builds.find([](const Ref<DAOBuild>& build) {
    return build->configId == int(BUILD_CATEGORY::CASTLE);
  });
  auto row = GameConfigMgr::Instance()->FindBuild(int(BUILD_CATEGORY::CASTLE));
  int cap = NO_LIMIT;
  if (castle && row)
    for (const Ref<ConfigBuildLevel>& level : row->levels)
      if (level->level <= castle->level) cap = level->heroLvLimit;
  return cap;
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
