#pragma once
#include "demo/players/battle.h"
#include "demo/server/feature.h"

#include <set>

namespace demo {

/// Somebody who plays the campaign: his account at a server of his own, which keeps all its rules, and what
/// he can do there. Time passes as he says.
class Player {
 public:
  enum Job : int64_t { Samurai = 1, Witch = 3, Knight = 4, Priest = 8 };
  explicit Player(Job first);  ///< of the hero with whom he begins

  void comeBack();  ///< the next evening
  void pass(int64_t seconds) { world_.pass(seconds); }

  // The campaign
  int64_t nextStage() const;  ///< that is not won yet; 0 behind the last one
  int64_t energyFor(int64_t stage) const;
  /// None when there is not enough energy, or when he may not enter.
  std::optional<Outcome> fight(int64_t stage);
  std::optional<Outcome> enterDungeon();
  void buyEnergy();

  // What missions ask for. Each does as much as the player can pay for.
  void claimMissions();
  void leadHeroes();
  bool build();  ///< false while he saves for a larger castle
  void collect();
  void learn();
  void forge();
  void wish();
  void openStarChests();

  int64_t number(std::string_view member) const { return account_->number(member); }
  double heroLevel() const;        ///< of his team, on average
  int stars(int64_t place) const;  ///< of an island, or of a stage such as 204
  /// The kinds of goals that his missions have named so far: their targets in thousands.
  const std::set<int64_t>& goals() const { return goals_; }

 private:
  /// None when the server refuses, and then nothing has changed.
  std::optional<json::value> ask(int protocol, json::object pairs = {});
  void takeLessons();
  bool hasHad(int64_t lesson);
  bool isDue(const json::object& lesson);
  bool savesForCastle();
  bool isDone(const json::object& mission);
  void dress(json::object& hero);
  json::array team();

  Job first_;
  World world_;
  Account* account_ = nullptr;
  std::set<int64_t> goals_{1};
};

}  // namespace demo
