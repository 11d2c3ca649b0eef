/*
 * Finds a building's level in a clan's record, and decides which actions and which kind of poll
 * the public hunt offers for one table row.
 */
#include "features/clans/ClanRules.h"

namespace Kiv::Game {

int ClanBuildLevel(const DAOClanHall& hall, ClanMainBuildId building) {
  int level = 0;
  for (const Ref<DAOClanBuild>& build : hall.clanBuilds)
    if (build->id == int(building)) level = build->level;
  return level;
}

HuntOffer HuntOffer::For(const ConfigClanHunting& row, const HuntState& state) {
  if (state.groundLevel < row.requireHuntingGroundLevel) return {};
  const auto& boss = state.boss;
  bool isHungry = !state.entry || state.entry->feedAmount < row.maxFeed;
  if (!boss) return {.groundIsReady = true, .feed = isHungry, .open = state.isPresident};

  bool isThisRow = HuntPlace::Of(row) == HuntPlace{boss->id, boss->level};
  // The end moment itself no longer counts as hunted: with a challengeEndTime of 100, the hunt is
  // on at 99 and over at 100, when feeding can be offered again.
  bool isHunted = state.now < boss->challengeEndTime;
  return {
      .groundIsReady = true,
      .health = isHunted && isThisRow && state.entry,
      .challenge = isThisRow && boss->hp > 0,
      .feed = !isHunted && isHungry,
      .open = state.isPresident && !isHunted && state.now >= boss->restEndTime,
      .poll = !isHunted   ? Poll::Feed
              : isThisRow ? Poll::Health
                          : Poll::Nothing};
}

}  // namespace Kiv::Game
