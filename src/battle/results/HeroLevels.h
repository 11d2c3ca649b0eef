#pragma once
#include "framework/Prelude.h"
#include "net/records/Heroes.h"

namespace Kiv::Battle3 {

/// Where an amount of experience stands: the level, and the amounts between which it lasts.
struct LevelSpan {
  static constexpr int NO_LIMIT = INT32_MAX;

  int level = 0;
  int minExp = 0, maxExp = NO_LIMIT;
  static constexpr std::tuple results{&LevelSpan::level, &LevelSpan::minExp, &LevelSpan::maxExp};

  /// The part of the level that is done. The last level has none.
  float progress(int exp) const { return ratio(std::max(exp - minExp, 0), double(maxExp) - minExp); }

  /// All that a hero ever got, from his level and what he has of it: screens and servers disagree on what the
  /// record's own total is.
  static int ExpOf(const DAOHero& hero);
};

/// A bar that runs from one amount to another, once for every level on its way.
struct BarRun {
  LevelSpan from, to;
  float start = 0, way = 0;  // in whole bars

  BarRun(LevelSpan before, int expBefore, LevelSpan after, int expAfter);
  bool isLevelUp() const { return from.level < to.level; }
  int levelAt(float time) const { return int(from.level + start + way * time); }
  float fillAt(float time) const;
  float end() const;
};

/// The skills that a hero may use now because his practice in his job rose from `levelBefore`, by their ids.
List<int> SkillsUnlockedSince(const DAOHero& hero, int levelBefore);

}  // namespace Kiv::Battle3
