#pragma once
#include "demo/server/world.h"

namespace demo {

struct Outcome {
  bool won = false;
  int stars = 0, rounds = 0;
  double health = 0;  ///< that his team has left, from 0 to 1
};

// Battles as a client with automatic play fights them, but without a screen: with its set-up, its behaviour
// trees and the battle scripts.
Outcome fightForStage(const Account& player, int stage);
Outcome fightInDungeon(const Account& player, int dungeon);

}  // namespace demo
