/*
 * Turns arena numbers into a tier or into text for the screens, keeping no state between calls.
 */
#include "features/arena/ArenaRules.h"

#include "config/GameConfigMgr.h"
#include "framework/Languages.h"

namespace Kiv::Game {

int ArenaRules::Tier(int points) {
  auto tier = GameConfigMgr::Instance()->FindArenaTier(points);
  return tier ? tier->level : 1;
}

std::string ArenaRules::RankText(int rank) {
  constexpr const char* endings[] = {"st", "nd", "rd"};
  return std::to_string(rank) + (rank >= 1 && rank <= 3 ? endings[rank - 1] : "");
}

int ArenaRules::SeasonLeft(int64_t now, int64_t start, int length) {
  // With start 100, length 30 and now 170 the remainder is 10, so 20 seconds are left. Exactly on
  // a boundary the full length comes back, not 0.
  return length > 0 ? length - int((now - start) % length) : 0;
}

std::string ArenaRules::RestText(int64_t seconds) {
  return format(ToLang("{0}:{1}:{2}"), seconds / 3600, seconds % 3600 / 60, seconds % 60);
}

std::string ArenaRules::AgoText(int64_t milliseconds) {
  constexpr int64_t minuteMills = 60'000, hourMills = 60 * minuteMills, dayMills = 24 * hourMills;
  // The units are tried from the greatest down and the division drops the rest: 5,400,000 ms is
  // under a day but over an hour, so it reads as 1 hour.
  if (milliseconds >= dayMills) return format(ToLang("TEXT_ARENA_TIME_DAY"), milliseconds / dayMills);
  if (milliseconds >= hourMills) return format(ToLang("TEXT_ARENA_TIME_HOURS"), milliseconds / hourMills);
  if (milliseconds >= minuteMills)
    return format(ToLang("TEXT_ARENA_TIME_MINUTE"), milliseconds / minuteMills);
  return ToLang("TEXT_ARENA_TIME_MOMENT");
}

std::string ArenaRules::PointsText(int point, int bonus) {
  // Zero is shown in red as well, and the bonus is then left out.
  if (point < 1) return format(": <color=#ff0000>{0}</color>", point);
  if (bonus < 1) return format(": {0}", point);
  return format(": {0}<color=#00ff00>+{1}</color>", point, bonus);
}

}  // namespace Kiv::Game
