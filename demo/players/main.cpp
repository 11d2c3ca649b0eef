// play_campaign [PLAYERS] [stages]: plays the campaign with three kinds of players, so many of each, and
// prints how they fare on each island or stage. docs/campaign.md tells what for.
#include "demo/players/player.h"
#include "engine/core/random.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <utility>

namespace {

using namespace demo;

constexpr int mostEvenings = 12, secondsOfABattle = 150, secondsOfAnEvening = 75 * 60;

/// How a player treats his account.
struct Habit {
  const char* name;
  int patience;  // defeats before he leaves a stage for tomorrow
  int training;  // battles that he wins elsewhere after a defeat
  int dungeons;  // that he enters in an evening
  void (*prepare)(Player&);
};

constexpr Habit habits[] = {
    {"Fights on, and that is all", 3, 0, 0,
     [](Player& player) {
       player.leadHeroes();
       player.claimMissions();
     }},
    {"Does what the missions say", 4, 2, 1,
     [](Player& player) {
       const auto& goals = player.goals();
       player.leadHeroes();
       player.claimMissions();
       player.collect();
       if (goals.contains(5)) player.wish();
       if (goals.contains(2)) player.learn();
       bool hasMoney = !goals.contains(4) || player.build();
       if (goals.contains(3) && hasMoney) player.forge();
       player.buyEnergy();
     }},
    {"Does all there is", 6, 2, 2, [](Player& player) {
       player.leadHeroes();
       player.claimMissions();
       player.openStarChests();
       player.collect();
       player.wish();
       player.learn();
       if (player.build()) player.forge();
       player.buyEnergy();
     }}};

struct Line {  // of an island or a stage
  int players = 0, battles = 0, lost = 0, rounds = 0, most = 0, stars = 0, evening = 0;
  int64_t energy = 0;
  double heroLevel = 0, level = 0, health = 0;
};

struct Report {
  bool byStage = false;
  std::map<int64_t, Line> lines;
  int evenings = 0, ranOut = 0;

  int64_t placeOf(int64_t stage) const { return byStage ? stage % 10'000 : stage / 100 % 100; }
};

void note(Report& report, Player& player, int64_t stage, const Outcome& outcome) {
  Line& line = report.lines[report.placeOf(stage)];
  ++line.battles;
  line.lost += !outcome.won;
  line.rounds += outcome.rounds;
  if (outcome.won) line.health += outcome.health;
  line.most = std::max(line.most, outcome.rounds);
  line.energy += player.energyFor(stage);
}

void noteEnd(Report& report, Player& player, int64_t place, int evening) {
  Line& line = report.lines[place];
  ++line.players;
  line.evening += evening;
  line.stars += player.stars(place);
  line.heroLevel += player.heroLevel();
  line.level += double(player.number("level"));
}

/// One player's way through the campaign.
class Journey {
 public:
  Journey(const Habit& habit, Player::Job first, Report& report)
      : habit_(habit), report_(report), player_(first) {}

  /// Until he has won the last stage, or has stood before one for three evenings.
  void play() {
    for (; evening_ <= mostEvenings && stage_ && stuck_ < 3; ++evening_, ++stuck_) {
      if (evening_ > 1) player_.comeBack();
      ++report_.evenings;
      playEvening();
    }
  }

 private:
  /// Until he has no more time, patience or energy.
  void playEvening() {
    for (int i = 0; i < habit_.dungeons && player_.enterDungeon(); ++i) player_.pass(secondsOfABattle);
    lost_ = training_ = 0;
    for (int time = 0; time < secondsOfAnEvening && stage_ && lost_ < habit_.patience;
         time += secondsOfABattle) {
      habit_.prepare(player_);
      player_.pass(secondsOfABattle);
      if (training_ > 0 && player_.enterDungeon())
        --training_;
      else if (!fight())
        return;
    }
  }

  /// At his next stage, or for training at the last one that he has won. False when he may not enter.
  bool fight() {
    int64_t chosen = training_ > 0 ? won_ : stage_;
    auto outcome = player_.fight(chosen);
    if (!outcome) {
      ++report_.ranOut;
      return false;
    }
    note(report_, player_, chosen, *outcome);
    --training_;
    if (!outcome->won) {
      ++lost_;
      training_ = habit_.training;
    } else if (chosen == stage_) {
      goOn();
    }
    return true;
  }

  void goOn() {
    stuck_ = lost_ = 0;
    won_ = std::exchange(stage_, player_.nextStage());
    int64_t place = report_.placeOf(won_);
    if (report_.placeOf(stage_) != place) noteEnd(report_, player_, place, evening_);
  }

  const Habit& habit_;
  Report& report_;
  Player player_;
  int64_t stage_ = player_.nextStage(), won_ = stage_;
  int evening_ = 1, stuck_ = 0;  // evenings at the same stage
  int lost_ = 0, training_ = 0;  // battles since the last victory, and those to come elsewhere
};

void print(const Habit& habit, const Report& report, double players) {
  std::printf("\n%s: %.1f evenings, energy ran out %.1f times\n\n", habit.name, report.evenings / players,
              report.ranOut / players);
  std::puts(
      "| Place | Won by | Evening | Battles | Lost | Rounds | Longest | Health | Stars | Heroes | Player | "
      "Energy |");
  std::puts(
      "|------:|-------:|--------:|--------:|-----:|-------:|--------:|-------:|------:|-------:|-------:|---"
      "----:|");
  for (const auto& [place, line] : report.lines) {
    double winners = std::max(line.players, 1), victories = std::max(line.battles - line.lost, 1);
    std::printf(
        "| %5d | %5.0f%% | %7.1f | %7.1f | %4.1f | %6.1f | %7d | %5.0f%% | %5.1f | %6.1f | %6.1f | %6.0f |\n",
        int(place), 100 * line.players / players, line.evening / winners, line.battles / players,
        line.lost / players, double(line.rounds) / line.battles, line.most, 100 * line.health / victories,
        line.stars / winners, line.heroLevel / winners, line.level / winners, double(line.energy) / players);
  }
}

}  // namespace

int main(int count, char** words) {
  int players = count > 1 ? std::max(std::atoi(words[1]), 1) : 10;
  for (const Habit& habit : habits) {
    Report report{.byStage = count > 2};
    for (int i = 0; i < players; ++i) {
      constexpr Player::Job beginners[] = {Player::Samurai, Player::Witch, Player::Knight};
      engine::seedRandom(uint64_t(i) + 1);
      Journey(habit, beginners[i % 3], report).play();
    }
    print(habit, report, players);
  }
}
