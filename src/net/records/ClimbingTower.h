#pragma once
#include "net/records/Teams.h"

// The climbing tower, which records call pagoda. Health there is a share: 1 is full.

namespace Kiv::Model::Dao {

/// A choice of buffs that the player has not made yet.
struct DAOReceivedBuff : Object {
  int id = 0;
  List<int> ids;
};

struct DAOReceivedReward : Object {
  int level = 0, bundleId = 0;
};

struct DAOPagodaHero : Object {
  std::string id;
  double hp = 0;
  int slotIndex = 0;
  ActorType roleType = ActorType::None;
};

/// The player's state in the tower.
struct DAOClimbingTowerData : Object {
  std::string uuid, accountId;
  int maxLevel = 0;
  int currentLevel = 0;  // the last floor cleared
  int startLevel = 0;    // where this period began
  int pagodaMedal = 0;
  std::string name;
  List<int> buffs;
  Ref<DAOReceivedBuff> notReceivedBuff;
  List<Ref<DAOReceivedReward>> noReward;  // not claimed yet
  List<Ref<DAOPagodaHero>> heroList;
  int64_t nextRefreshTime = 0;
};

/// What answers the request for a fight.
struct DAOBattltPagodaRely : Object {
  List<Ref<DAOPagodaHero>> heros;
  List<int> buffs;
};

struct DAOHeroPagodaResult : Object {
  double hp = 0;
  ActorType actorType = ActorType::None;
  std::string heroId;
  int expUp = 0, occExpUp = 0;
};

struct DAOPagodaRankDetail : Object {
  std::string uuid, name;
  int pagodaPanelRanking = 0, pagodaPanelScore = 0;
};

}  // namespace Kiv::Model::Dao
