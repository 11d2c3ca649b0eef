#pragma once
#include "framework/IListRow.h"

// Clans, their members and what they hunt.

namespace Kiv::Model::Dao {

enum class ClanRecruitConditionType : int {
  NOT_CONDITION = 0,
  LEVEL_CONDITION = 1,
  BUILD_CONDITION = 2,
  Max = 3
};
enum class ClanRecruitSetUp : int { AUTO = 0, MANUAL = 1, Max = 2 };
enum class ClanPosition : int { MEMBER_POSITION = 0, SECOND_BOSS_POSITION = 1, BOSS_POSITION = 2, Max = 3 };
enum class ClanMemberTitleDefine : int {
  NONE = 0,
  KNIGHT = 1,
  JAZZ = 2,
  BARON = 3,
  VISCOUNT = 4,
  EARL = 5,
  MARQUIS = 6,
  DUKE = 7,
  GRANDDUKE = 8,
  Max = 9,
};
enum class FamilyApplyStatus : int { INIT_STATUS = 0, AGREE_STATUS = 1, REFUSE_STATUS = 2 };

/// What an applicant must have reached: a player's level or the level of a building.
struct DAORecruitCondition : Object {
  ClanRecruitConditionType type = ClanRecruitConditionType::NOT_CONDITION;
  int condition = 0;

  /// There is nothing to release.
  virtual void Dispose() {}
};

struct DAOClanMember : Object, IListRow {
  std::string accountId, name;
  int icon = 0, border = 0;
  int64_t weekScore = 0, score = 0;
  ClanMemberTitleDefine title = ClanMemberTitleDefine::NONE;
  ClanPosition position = ClanPosition::MEMBER_POSITION;
  int commander = 0;
  std::string uuid, idCode;

  Value RowKey() const override { return accountId; }
  /// There is nothing to release.
  virtual void Dispose() {}
};

struct DAOClanBuild : Object {
  int id = 0, level = 0;
};

struct DAOBossData : Object {};

/// A monster that a clan hunts. It is open to fight until `challengeEndTime`.
struct DAOClanBossData : DAOBossData {
  int64_t challengeEndTime = 0, restEndTime = 0;
  int level = 0, id = 0;
  int64_t hp = 0;
  int feedAmount = 0;
  std::string lastShotUuid, lastShotName;
  Map<std::string, int> feedData;
};

/// A clan with all that its members see.
struct DAOClanHall : Object {
  std::string id, name, notice;
  int icon = 0, border = 0, level = 0;
  int64_t wealth = 0, honor = 0, totalScore = 0;
  int wood = 0, iron = 0, stone = 0;
  std::string bossId, bossUuid, recruitNotice;
  ClanRecruitSetUp recruitSetUp = ClanRecruitSetUp::AUTO;
  Ref<DAORecruitCondition> recruitCondition;
  List<Ref<DAOClanMember>> clanMembers;
  List<Ref<DAOClanBuild>> clanBuilds;
  int64_t createTime = 0;
  List<Ref<DAOClanBossData>> clanBossDataList;
  Ref<DAOClanBossData> latestClanBossData;

  /// There is nothing to release.
  virtual void Dispose() {}
};

/// A clan in the list of clans.
struct DAOClanHallVo : Object {
  std::string id, name;
  int icon = 0, border = 0, level = 0;
  std::string bossName, recruitNotice;
  Ref<DAORecruitCondition> recruitCondition;
  int nowCount = 0, maxCount = 0;
};

/// An application, as the applicant and the clan see it.
struct DAOClanApproval : Object, IListRow {
  std::string id, clanId, accountId, uuid;
  std::string name;  ///< of the applicant; not every server tells it
  int icon = 0, level = 0;
  FamilyApplyStatus status = FamilyApplyStatus::INIT_STATUS;
  int64_t createTime = 0, updateTime = 0;
  int border = 0;
  std::string bossName;
  int clanIcon = 0, clanBorder = 0;
  std::string approvalMaster;
  int nowCount = 0, maxCount = 0;

  Value RowKey() const override { return id; }
};

struct DAOClanHuntingRank : Object {
  int rank = 0;
  std::string uuid, name;
  int64_t feedAmount = 0, hurtAmount = 0, totalContribution = 0;
  int lastShot = 0;
};

struct DAOWorldBossInfo : Object {
  int64_t startTime = 0, endTime = 0;
  int id = 0, level = 0, totalHP = 0, currentHP = 0, currentRound = 0;
  int64_t fightTime = 0;
};

struct DAOWorldBossRankInfo : Object {
  std::string accountId;
  int damageVal = 0, rank = 0;
  std::string name;
};

}  // namespace Kiv::Model::Dao
