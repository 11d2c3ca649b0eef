// Plays the campaign with three kinds of players, each several times, and prints how they fare as a table.
// The tables of the demo world are set by what it prints.
#include "demo/players/player.h"
#include "engine/core/random.h"

#include <cstdio>
#include <cstdlib>
#include <map>

namespace {

using namespace demo;

constexpr int islands = 7, mostEvenings = 12, secondsOfABattle = 150, secondsOfAnEvening = 75 * 60;

/// How a player treats his account.
struct Habit {
  const char* name;
  int patience;  // battles that he loses before he leaves it for today
  void (*prepare)(Player&, bool hasLost);
  bool playsAll;  // dungeons, and stages again until they have all their stars
};

constexpr Habit habits[] = {
    {"Careless: fights on, and that is all", 3,
     [](Player& player, bool) {
       player.leadHeroes();
       player.claimMissions();
     },
     false},
    {"Follows the missions", 4,
     [](Player& player, bool hasLost) {
       player.leadHeroes();
       player.claimMissions();
       player.collect();
       const auto& goals = player.goals();
       if (goals.contains(4)) player.build();
       if (goals.contains(5)) player.wish();
       if (goals.contains(2)) player.learn();
       if (goals.contains(3)) player.forge();
     },
     false},
    {"Does all there is", 6,
     [](Player& player, bool) {
       player.leadHeroes();
       player.claimMissions();
       player.openStarChests();
       player.collect();
       player.build();
       player.wish();
       player.learn();
       player.forge();
     },
     true}};

struct Line {  // of an island
  int players = 0, battles = 0, lost = 0, rounds = 0, most = 0, stars = 0, evening = 0;
  int64_t energy = 0;
  double heroLevel = 0, level = 0;
};

struct Report {
  Line lines[islands + 1];
  int evenings = 0, ranOut = 0, end = 0;
};

int64_t islandOf(int64_t stage) { return stage / 100 % 100; }

void note(Report& report, Player& player, int64_t stage, const Outcome& outcome) {
  Line& line = report.lines[islandOf(stage)];
  ++line.battles;
  line.lost += !outcome.won;
  line.rounds += outcome.rounds;
  line.most = std::max(line.most, outcome.rounds);
  line.energy += player.energyFor(stage);
}

/// Until he has won the last stage, or has stood before one for three evenings.
void play(const Habit& habit, Report& report) {
  Player player;
  int64_t stage = player.nextStage();
  int stuck = 0;
  for (int evening = 1; evening <= mostEvenings && stage && stuck < 3; ++evening, ++stuck) {
    if (evening > 1) player.comeBack();
    ++report.evenings;
    int lost = 0;
    for (int time = 0; time < secondsOfAnEvening && stage && lost < habit.patience;
         time += secondsOfABattle) {
      habit.prepare(player, lost > 0);
      if (habit.playsAll && player.enterDungeon()) {
        player.pass(secondsOfABattle);
        continue;
      }
      Line& line = report.lines[islandOf(stage)];
      auto outcome = player.fight(stage);
      if (!outcome) {
        ++report.ranOut;
        break;
      }
      player.pass(secondsOfABattle);
      note(report, player, stage, *outcome);
      if (!outcome->won) {
        ++lost;
        continue;
      }
      stuck = lost = 0;
      int64_t next = player.nextStage();
      if (islandOf(next) != islandOf(stage)) {
        ++line.players;
        line.evening += evening;
        line.stars += player.stars(islandOf(stage));
        line.heroLevel += player.heroLevel();
        line.level += double(player.number("level"));
      }
      stage = next;
    }
  }
  report.end += int(stage ? islandOf(stage) : islands + 1);
}

void print(const Habit& habit, const Report& report, int players) {
  std::printf("\n%s: %.1f evenings, energy ran out %.1f times\n\n", habit.name,
              double(report.evenings) / players, double(report.ranOut) / players);
  std::printf(
      "| Island | Won by | On evening | Battles | Lost | Rounds | Longest | Stars | Heroes | Level | Energy "
      "|\n");
  std::printf("|---|---|---|---|---|---|---|---|---|---|---|\n");
  for (int island = 1; island <= islands; ++island) {
    const Line& line = report.lines[island];
    if (!line.battles) continue;
    double all = players, won = std::max(line.players, 1);
    std::printf(
        "| %d | %.0f%% | %.1f | %.1f | %.1f | %.1f | %d | %.1f | %.1f | %.1f | %.0f |\n", island,
        100 * line.players / all, line.evening / won, line.battles / all, line.lost / all,
        double(line.rounds) / line.battles, line.most, line.stars / won, line.heroLevel / won,
        line.level / won, double(line.energy) / all);
  }
}

}  // namespace

int main(int count, char** words) {
  int players = count > 1 ? std::atoi(words[1]) : 10;
  for (const Habit& habit : habits) {
    Report report;
    for (int i = 0; i < players; ++i) {
      engine::seedRandom(uint64_t(i) + 1);
      play(habit, report);
    }
    print(habit, report, players);
  }
}
