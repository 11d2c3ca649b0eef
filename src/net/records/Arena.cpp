/*
 * Enters the arena records into the engine's class tables and turns the short equipment entries of
 * a defending player into equipment records. The entries follow the structs member by member, so a
 * change to a struct has to be repeated here. The conversion lets code written for DAOEquipment
 * work on a rival's gear.
 */
#include "net/records/Arena.h"

#include "engine/core/class_tables.h"

// clang-format off
ENGINE_CLASS(DAOArenaDetailData, (),
             (arenaMedal, arenaChallengeCount, arenaWinCount, arenaSeasonChallengeCount, arenaSeasonWinCount,
              winningStreak, arenaSeasonMaxWinningStreak, arenaMaxWinningStreak, arenaSeasonMaxPanelScore,
              arenaMaxPanelScore, losingStreak, arenaPanelScore, arenaPanelRanking, arenaEolScore, medalWeekCount,
              arenaCdTimestamp, arenaDefendWinCount, dailyWinCount, dailyLoseCount))
ENGINE_CLASS(GlobalRankingItemData, (), (uuid, name, arenaPanelRanking, arenaPanelScore))
ENGINE_CLASS(AttackHeroData, (), (name, sex, job, hair, hairColor, eye, eyeColor, face, faceColor))
ENGINE_CLASS(DefenseLogData, (),
             (id, defender, attacker, attackerName, attackerLvl, attackerScore, result, status, heroes, timeAt))

ENGINE_ENUM(Kiv::Models::ArenaPlayerType, (None, RealPlayer, Robot, RobotMonster))
ENGINE_CLASS(Kiv::Models::MatchingResult, (),
             (type, defenderScore, defenderUuid, defenderName, defenderIcon, defenderBorder, defenderLevel,
              battleResult))
ENGINE_CLASS(Kiv::Models::ArenaTeamData,     (), (slotIndex, heroId))
ENGINE_CLASS(Kiv::Models::ArenaEquipExtData, (), (id, configId, enhanceLevel))
ENGINE_CLASS(Kiv::Models::ArenaPlayerData,   (),
             (defender, defenderName, defenderLvl, defenderScore, team, icon, border, defendTeam, heroes, npcs, equips))
ENGINE_CLASS(Kiv::Models::ArenaRoboteWeaponConfData, (), (equipId, skills))
ENGINE_CLASS(Kiv::Models::ArenaRobotWeaponData,      (), (id, job, type, star, equips))
ENGINE_CLASS(Kiv::Models::ArenaRobotHeroData,        (), (job, monsterId, weapon, armor, attrs, pos))
ENGINE_CLASS(Kiv::Models::ArenaRobotData,            (),
             (id, playerName, playerLevel, playerScore, team, icon, border, heroes))
ENGINE_CLASS(Kiv::Models::ArenaRequestResultData,    (), (id, player, robot))
// clang-format on

namespace Kiv::Models {

// Gives one new piece per entry, so changes to a piece don't reach `equips`. An empty list gives
// an empty result.
List<Ref<DAOEquipment>> ArenaPlayerData::Pieces() const {
  return equips.map([](const Ref<ArenaEquipExtData>& summary) {
    // Only these three values are known of a rival's gear. An entry with configId 7 and
    // enhanceLevel 3 becomes a piece with just these and its id; everything else, such as affixes
    // and sockets, keeps what a new DAOEquipment starts with.
    auto piece = make<DAOEquipment>();
    piece->id = summary->id;
    piece->configId = summary->configId;
    piece->enhanceLevel = summary->enhanceLevel;
    return piece;
  });
}

}  // namespace Kiv::Models
