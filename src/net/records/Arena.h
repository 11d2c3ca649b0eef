#pragma once
#include "net/records/Profile.h"

// What the server tells of the arena. The members are named as they are sent.

/// The player's standing.
struct DAOArenaDetailData : engine::Object {
  static constexpr int ARENA_RESULT_WIN = 1, ARENA_RESULT_LOSE = 2;

  int arenaMedal = 0;
  int arenaChallengeCount = 0, arenaWinCount = 0;
  int arenaSeasonChallengeCount = 0, arenaSeasonWinCount = 0;
  int winningStreak = 0, arenaSeasonMaxWinningStreak = 0, arenaMaxWinningStreak = 0;
  int arenaSeasonMaxPanelScore = 0, arenaMaxPanelScore = 0;
  int losingStreak = 0;
  int arenaPanelScore = 0, arenaPanelRanking = 0;
  int arenaEolScore = 0, medalWeekCount = 0;
  int64_t arenaCdTimestamp = 0;  ///< when the rest of his guards began, in milliseconds
  int arenaDefendWinCount = 0;
  int dailyWinCount = 0, dailyLoseCount = 0;
};

/// A row of the ranking.
struct GlobalRankingItemData : engine::Object {
  std::string uuid, name;
  int arenaPanelRanking = 0, arenaPanelScore = 0;
};

/// What a hero who attacked looks like.
struct AttackHeroData : engine::Object {
  std::string name;
  int sex = 0, job = 0, hair = 0, hairColor = 0, eye = 0, eyeColor = 0, face = 0, faceColor = 0;
};

/// An attack on the player's guards.
struct DefenseLogData : engine::Object {
  std::string id, defender, attacker, attackerName;
  int attackerLvl = 0, attackerScore = 0;
  int result = 0;  ///< 1: the guards held
  int status = 0;  ///< 1: it can be avenged
  engine::List<engine::Ref<AttackHeroData>> heroes;
  int64_t timeAt = 0;
};

namespace Kiv::Models {

/// The kind of a rival, which also chooses the field.
enum class ArenaPlayerType : int { None = 0, RealPlayer = 1, Robot = 2, RobotMonster = 3 };

/// The rival whom a match has found.
struct MatchingResult : Object {
  ArenaPlayerType type{};
  int defenderScore = 0;
  std::string defenderUuid, defenderName;
  int defenderIcon = 0, defenderBorder = 0, defenderLevel = 0, battleResult = 0;
};

struct ArenaTeamData : Object {
  int slotIndex = 0;
  std::string heroId;  ///< of a hero, else of an NPC hero
};

struct ArenaEquipExtData : Object {
  std::string id;
  int configId = 0, enhanceLevel = 0;
};

/// A real player as a defender.
struct ArenaPlayerData : Object {
  std::string defender, defenderName;
  int defenderLvl = 0, defenderScore = 0, team = 0, icon = 0, border = 0;
  List<Ref<ArenaTeamData>> defendTeam;
  List<Ref<DAOHero>> heroes;
  List<Ref<DAONPC>> npcs;
  List<Ref<ArenaEquipExtData>> equips;

  /// `equips` as pieces that can be worn.
  List<Ref<DAOEquipment>> Pieces() const;
};

struct ArenaRoboteWeaponConfData : Object {
  int equipId = 0;
  List<int> skills;
};

/// A robot hero's weapon or armour.
struct ArenaRobotWeaponData : Object {
  int id = 0, job = 0, type = 0, star = 0;
  List<Ref<ArenaRoboteWeaponConfData>> equips;
};

struct ArenaRobotHeroData : Object {
  int job = 0, monsterId = 0;
  Ref<ArenaRobotWeaponData> weapon, armor;
  List<double> attrs;
  int pos = 0;  ///< from 1
};

/// A defender whom the server made up.
struct ArenaRobotData : Object {
  std::string id, playerName;
  int playerLevel = 0, playerScore = 0, team = 0, icon = 1001, border = 0;
  List<Ref<ArenaRobotHeroData>> heroes;
};

/// The rival of a revenge: a player or a robot.
struct ArenaRequestResultData : Object {
  std::string id;
  Ref<ArenaPlayerData> player;
  Ref<ArenaRobotData> robot;
};

}  // namespace Kiv::Models
