/*
 * Enters the arena match messages into the engine's class tables, so that they can be handled by
 * member name.
 */
#include "net/records/ArenaTopics.h"

#include "engine/core/class_tables.h"

// The five entries after this one name DAOTopic as their base and therefore don't repeat topic and
// content.
ENGINE_CLASS(Kiv::Model::Dao::DAOTopic, (), (topic, content))
ENGINE_CLASS(Kiv::Model::Dao::DAOTopicTeam, (Kiv::Model::Dao::DAOTopic),
             (playerId, playerName, playerLevel, playerIcon, playerScore, playerRealScore, team, god))
ENGINE_CLASS(Kiv::Model::Dao::DAOTopicArenaWaitAttackCommand, (Kiv::Model::Dao::DAOTopic),
             (attackHeroID, waitEndTime, rountCount, liveActors, hps))
ENGINE_CLASS(Kiv::Model::Dao::DAOTopicArenaAttackPlaying, (Kiv::Model::Dao::DAOTopic),
             (type, attack, hit, skill, attackType, steps, param))
ENGINE_CLASS(Kiv::Model::Dao::DAOTopicArenaGodAttend, (Kiv::Model::Dao::DAOTopic), (heroId, god))
ENGINE_CLASS(Kiv::Model::Dao::DAOTopicArenaResult, (Kiv::Model::Dao::DAOTopic),
             (winPlayer, score, scoreAdd, medal))
