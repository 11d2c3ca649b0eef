/*
 * Declares the messages of an arena match as plain records on a common base, each adding its own
 * values to the topic and content that they share. They hold data only and have no methods.
 */
#pragma once
#include "net/records/Heroes.h"

// Messages about an arena match. The client knows their form and does not use them yet.

namespace Kiv::Model::Dao {

struct DAOTopic : Object {
  std::string topic, content;
};

// `god` is null until it is filled, unlike the list, which starts empty.
struct DAOTopicTeam : DAOTopic {
  std::string playerId, playerName;
  int playerLevel = 0, playerIcon = 0, playerScore = 0, playerRealScore = 0;
  List<Ref<DAOHero>> team;
  Ref<DAOGod> god;
};

struct DAOTopicArenaWaitAttackCommand : DAOTopic {
  std::string attackHeroID;
  int64_t waitEndTime = 0;
  int rountCount = 0;
  List<std::string> liveActors;
  List<int> hps;
};

enum class TopicPlayingType : int { NONE = 0, DETAIL = 1, GENERATE = 2 };
enum class BattleCommand : int { NONE = 0, ATTACK = 1, SKILL = 2 };

// Both enums start at NONE, so a message that names neither is told apart from a real value.
struct DAOTopicArenaAttackPlaying : DAOTopic {
  TopicPlayingType type = TopicPlayingType::NONE;
  std::string attack, hit;
  int skill = 0;
  BattleCommand attackType = BattleCommand::NONE;
  std::string steps;
  Value param;
};

struct DAOTopicArenaGodAttend : DAOTopic {
  std::string heroId;
  Ref<DAOGod> god;
};

struct DAOTopicArenaResult : DAOTopic {
  std::string winPlayer;
  int score = 0, scoreAdd = 0, medal = 0;
};

}  // namespace Kiv::Model::Dao
