#pragma once
#include "demo/server/feature.h"

namespace demo {

/// Counts what only the server sees, such as pieces enhanced or wishes made: all missions and achievements
/// with that target advance.
void countGoal(Call& call, MissionTarget goal, int64_t amount = 1);

/// Has the missions begin whose time has come: after a lesson, a victory, a building, or the reward of the
/// last one.
void beginMissions(Call& call);

/// Looks again at what the player may have reached without a request of his own, such as a place in a clan.
void measureGoals(Call& call);

/// Mails the chests that the player has reached on his last day and not opened; those for VIPs if he was one
/// then.
void sendLeftChests(Account& account, World& world, int64_t lastDay);

}  // namespace demo
