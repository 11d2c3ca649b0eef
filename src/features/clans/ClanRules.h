#pragma once
#include "config/Clans.h"
#include "net/records/Clans.h"

// What follows from a clan's record and the tables alone.

namespace Kiv::Game::Enum {

enum class ClanMainBuildId : int {
  NONE = 0,
  MEMBERMANPANEL = 1,  ///< the hall
  CLANINHERITANCETEMPLE = 1,
  MISSION = 3,
  HOLLOWHUNT = 4,       ///< the hunting ground
  SECRETWAREHOUSE = 5,  ///< the storehouse
  Max = 6,
};

enum class ClanHuntingType : int { None = 0, Public = 1, Private = 2 };

}  // namespace Kiv::Game::Enum

namespace Kiv::Game {

/// 0 for a building that the clan lacks. Of several entries the last one counts.
int ClanBuildLevel(const DAOClanHall& hall, ClanMainBuildId building);

/// The president and his deputies.
inline bool ManagesClan(ClanPosition position) {
  return position == ClanPosition::BOSS_POSITION || position == ClanPosition::SECOND_BOSS_POSITION;
}

/// The public hunt as one member finds it.
struct HuntState {
  Ref<DAOClanBossData> boss;   ///< the one that was opened last, or none
  Ref<DAOClanBossData> entry;  ///< what the clan keeps of the row's kind of boss, or none
  int groundLevel = 0;
  bool isPresident = false;
  int64_t now = 0;
};

/// What the screen of the public hunt offers for one row.
struct HuntOffer {
  enum class Poll { Nothing, Health, Feed };

  bool groundIsReady = false;
  bool health = false, challenge = false, feed = false, open = false;
  Poll poll = Poll::Nothing;  ///< what others may be changing right now

  static HuntOffer For(const ConfigClanHunting& row, const HuntState& state);
};

/// Which hunt a row belongs to, and its level there.
struct HuntPlace {
  int hunt = 0, level = 0;

  static HuntPlace Of(const ConfigClanHunting& row) { return {row.huntingId, row.level}; }
  static HuntPlace Of(const ConfigClanPrivateHunting& row) { return {row.huntingId(), row.huntingLevel()}; }
  friend auto operator<=>(const HuntPlace&, const HuntPlace&) = default;
};

/// The ways from one row to others, in rows that are sorted by their places. Where there is no way, the
/// answer is none.
template <class Row>
struct HuntBrowser {
  const List<Ref<Row>>& rows;
  HuntPlace here;

  /// The lowest level of a neighbouring hunt.
  Ref<Row> previous() const {
    Ref<Row> found;
    for (const Ref<Row>& row : rows)
      if (huntOf(row) < here.hunt && (!found || huntOf(row) > huntOf(found))) found = row;
    return found;
  }
  Ref<Row> next() const {
    return rows.find([&](const Ref<Row>& row) { return huntOf(row) > here.hunt; });
  }

  Ref<Row> atLevel(int level) const {
    return rows.find([&](const Ref<Row>& row) { return HuntPlace::Of(*row) == HuntPlace{here.hunt, level}; });
  }
  List<int> otherLevels() const {
    List<int> levels;
    for (const Ref<Row>& row : rows)
      if (HuntPlace place = HuntPlace::Of(*row); place.hunt == here.hunt && place != here)
        levels.add(place.level);
    return levels;
  }

  static int huntOf(const Ref<Row>& row) { return HuntPlace::Of(*row).hunt; }
};

}  // namespace Kiv::Game
