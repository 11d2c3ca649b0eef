/*
 * Makes the rows about clans known to the engine by their member names and looks them up in the
 * loaded tables. Most lookups compare one or two members for equality and give either a single row
 * or a list of all that fit. The exception is FindClanUnLockByHallLv, which picks the best row per
 * building for a hall level.
 */
#include "config/Clans.h"
#include "config/GameConfigMgr.h"
#include "config/Lookup.h"
#include "engine/core/class_tables.h"

ENGINE_CLASS(Kiv::Config::ConfigClanMain, (), (id, name, icon, jumpId, open))
ENGINE_CLASS(Kiv::Config::ConfigClanBuildsUpgrade, (),
             (id, level, maxCount, maxWood, maxStone, maxIron, maxWealth, wood, stone, iron, wealth, honor,
              castleLvlReq))
ENGINE_CLASS(Kiv::Config::ConfigClanMemberTitle, (), (level, titleId, maxCount))
ENGINE_CLASS(Kiv::Config::ConfigClanTitleActivity, (), (id, score, nameKey))
ENGINE_CLASS(Kiv::Config::ConfigClanAuthority, (), (id, positions))
ENGINE_CLASS(Kiv::Config::ConfigClanHunting, (),
             (id, huntingId, level, requireHuntingGroundLevel, requireResourece, maxFeed, maxRewardAddition,
              mainMonster, waveConfig, killReward, publicReward, rankingRewards))
ENGINE_CLASS(Kiv::Config::ConfigClanPrivateHunting, (),
             (id, sort, preconditionId, huntingGroundLevel, showMonster, waveId, dropId, resultId))

// Scripts read what is derived from a row as they read its members.
ENGINE_PROPERTIES(Kiv::Config::ConfigClanPrivateHunting, ((huntingId), (huntingLevel)))

namespace Kiv::Config {

// Scripts read huntingId and huntingLevel, but the values are stored in sort and preconditionId.
// FindConfigClanPrivateHunting compares the same two members, so both places must change together.
int ConfigClanPrivateHunting::huntingId() const { return sort; }
int ConfigClanPrivateHunting::huntingLevel() const { return preconditionId; }

Ref<ConfigClanMain> GameConfigMgr::FindClanMain(int id) const {
  return first<&GameConfigNew::ClanMain, &ConfigClanMain::id>(id);
}

Ref<ConfigClanBuildsUpgrade> GameConfigMgr::FindConfigClanBuildsSingle(int buildId, int level) const {
  // Both members must match, since a building has a row for each of its levels.
  return first<&GameConfigNew::ClanBuildsUpgrade, &ConfigClanBuildsUpgrade::id,
               &ConfigClanBuildsUpgrade::level>(buildId, level);
}

// The result is indexed by building id and has six places, 0 to 5. The hall's own place and those
// of buildings without a fitting row stay null, so callers must check each entry.
List<Ref<ConfigClanBuildsUpgrade>> GameConfigMgr::FindClanUnLockByHallLv(int hallLevel) const {
  constexpr int Hall = 1, Buildings = 6;
  auto best = List<Ref<ConfigClanBuildsUpgrade>>::filled(Buildings);
  for (const Ref<ConfigClanBuildsUpgrade>& row : tables().ClanBuildsUpgrade) {
    // The index check keeps ids beyond the six places from being written outside the list.
    if (row->id == Hall || !best.hasIndex(row->id) || row->castleLvlReq > hallLevel) continue;
    auto& held = best[row->id];
    // Keeps the highest level the hall allows, whatever the order of the rows; of equal levels the
    // later row wins. If levels 1, 2 and 3 need hall levels 1, 3 and 5, hall level 4 gives level
    // 2.
    if (!held || row->level >= held->level) held = row;
  }
  return best;
}

List<Ref<ConfigClanMemberTitle>> GameConfigMgr::FindClanMemberTitle(int hallLevel) const {
  // Only rows of exactly this level, not those of lower ones.
  return all<&GameConfigNew::ClanMemberTitle, &ConfigClanMemberTitle::level>(hallLevel);
}

Ref<ConfigClanTitleActivity> GameConfigMgr::FindConfigClanTitleActivity(int id) const {
  return first<&GameConfigNew::ClanTitleActivity, &ConfigClanTitleActivity::id>(id);
}

Ref<ConfigClanAuthority> GameConfigMgr::FindConfigClanAuthority(int id) const {
  return tables().ClanAuthority.find(id);
}

Ref<ConfigClanHunting> GameConfigMgr::FindConfigClanHunting(int huntingId, int level) const {
  // Two numbers give one hunt at one level; the overload with a single number takes a ground level
  // and gives a list.
  return first<&GameConfigNew::ClanHunting, &ConfigClanHunting::huntingId, &ConfigClanHunting::level>(
      huntingId, level);
}

List<Ref<ConfigClanHunting>> GameConfigMgr::FindConfigClanHunting(int groundLevel) const {
  // The ground level must be equal: hunts that need a lower one are not included.
  return all<&GameConfigNew::ClanHunting, &ConfigClanHunting::requireHuntingGroundLevel>(groundLevel);
}

Ref<ConfigClanHunting> GameConfigMgr::FindConfigClanHuntingById(int id) const {
  // Here id is the row's own number, not the huntingId that the levels of a hunt share.
  return first<&GameConfigNew::ClanHunting, &ConfigClanHunting::id>(id);
}

Ref<ConfigClanPrivateHunting> GameConfigMgr::FindConfigClanPrivateHunting(int sort, int level) const {
  // The level is compared with preconditionId, as in huntingLevel.
  return first<&GameConfigNew::ClanPrivateHunting, &ConfigClanPrivateHunting::sort,
               &ConfigClanPrivateHunting::preconditionId>(sort, level);
}

List<Ref<ConfigClanPrivateHunting>> GameConfigMgr::FindConfigClanPrivateHunting(int groundLevel) const {
  return all<&GameConfigNew::ClanPrivateHunting, &ConfigClanPrivateHunting::huntingGroundLevel>(groundLevel);
}

}  // namespace Kiv::Config
