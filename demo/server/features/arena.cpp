// The standing in the arena: score, rank, medals, energy and seasons.
#include "demo/server/features/arena.h"

#include <algorithm>

#include "demo/server/features/energy.h"
#include "demo/server/features/mail.h"
#include "demo/server/features/townsfolk.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

// Keeps a player's standing in the record that `arenaRecord` gives, and works out the rest when
// asked: the rank by sorting all who take part, the tier by looking up the score. `changeScore`
// and `earnMedals` see to it that neither value falls below 0. The morning compares the current
// season with the stored one and, when they differ, closes the old one and mails the reward.
constexpr int seasonLength = 305, firstSeason = 310, mostEnergy = 311, energyTime = 312,
              moreForVips = 329;  // of the constants

/// The best first. Who has no guards yet does not take part.
std::vector<Account*> ranking(World& world) {
  auto all = everybody(world);
  std::erase_if(all, [](Account* each) { return each->list("pvpGuardPos").empty(); });
  // Stable, so players with equal scores keep the order in which `everybody` lists them.
  std::ranges::stable_sort(all, std::greater(), [](Account* each) { return scoreOf(*each); });
  return all;
}

/// Who fought in the season that is over gets the reward of his tier.
void closeSeason(Account& account, World& world) {
  json::object& record = arenaRecord(account);
  // The count of challenges tells who took part, so it is read before it is reset below. The score
  // is not among the reset members and carries over.
  if (whole(record, "arenaSeasonChallengeCount") == 0) return;
  for (const char* count :
       {"arenaSeasonChallengeCount", "arenaSeasonWinCount", "arenaSeasonMaxWinningStreak",
        "arenaSeasonMaxPanelScore", "medalWeekCount"})
    record[count] = 0;
  const json::object& tier = tierOf(scoreOf(account));
  sendMail(
      world, account,
      {.subject = "The arena's season is over",
       .text = "MAIL_TEXT_SEASON",
       .gifts = giftsOf(whole(tier, "seasonMedal")),
       .words = {{"#tier", std::to_string(whole(tier, "level"))}}});
}

const NewDay morning{[](Account& account, World& world) {
  arenaRecord(account)["dailyWinCount"] = 0;
  arenaRecord(account)["dailyLoseCount"] = 0;
  int64_t length = constantOf(seasonLength);
  // Seasons begin at `firstSeason` plus multiples of the length. With a length of 100 and a first
  // start at 250, the offset is 50: second 349 gives 299 / 100 = 2 and second 350 gives 3.
  int64_t season = (world.now() / 1000 - constantOf(firstSeason) % length) / length;
  if (std::exchange(account.hidden["arenaSeason"], season) != season) closeSeason(account, world);
}};

/// One victory below the second tier.
const Veteran contender{[](Call& call) {
  arenaRecord(call.account())["arenaPanelScore"] = 998;
  earnMedals(call, 200);
}};

/// Asked for at the login and whenever the arena is entered.
const Answer detail{
    ProtocolIds::ARENA_DETAIL, [](Call& call) -> json::value {
      // Goes before the record is read, as the outcome of such a match may change the score and so
      // the rank.
      endLeftMatch(call);
      return {{"arenaData", rankedRecord(call.world, call.account())}};
    }};

/// "ranks" is the same list in the form of the older battle model.
const Answer ranks{
    ProtocolIds::ARENA_RANK, [](Call& call) -> json::value {
      constexpr size_t listed = 100;
      json::array rows, olderRows;
      for (Account* player : ranking(call.world)) {
        size_t rank = rows.size() + 1;
        if (rank > listed) break;
        rows.push_back(
            {{"uuid", idFor(call.account(), *player)},
             {"name", player->data.at("name")},
             {"arenaPanelRanking", rank},
             {"arenaPanelScore", scoreOf(*player)}});
        olderRows.push_back(
            {{"accountId", player->data.at("accountId")},
             {"name", player->data.at("name")},
             {"rank", rank},
             {"arenaScore", scoreOf(*player)}});
      }
      return {{"rankList", rows}, {"ranks", olderRows}};
    }};

const Answer card{
    ProtocolIds::ARENA_RANK_CHECK, [](Call& call) -> json::value {
      call.account();
      // The value named "checkUuid" is looked up as an idCode, such as P7 for account 7.
      Account* player = findPlayer(call.world, "idCode", call.text("checkUuid"));
      if (!player) throw Refusal{badRequest};
      return profileOf(*player);
    }};

}  // namespace

int64_t medals(Account& account) { return whole(arenaRecord(account), "arenaMedal"); }

void earnMedals(Call& call, int64_t amount) {
  int64_t left = medals(call.account()) + amount;
  // Nothing is written before this test. With 200 medals, -200 leaves 0 and is allowed, while -201
  // is refused.
  if (left < 0) throw Refusal{notEnough};
  arenaRecord(call.account())["arenaMedal"] = left;
  call.sync(ChunkType::CHUNK_TYPE_ARENA_DATA, ChunkOp::CHUNK_OPERATION_MODIFY, arenaRecord(call.account()));
}

int64_t constantOf(int row) { return whole(*findRow("ConfigInitArgs", row), "value"); }

int64_t scoreOf(Account& account) { return whole(arenaRecord(account), "arenaPanelScore"); }

const json::object& tierOf(int64_t score) {
  const json::array& tiers = table("ArenaLevel").as_array();
  // Relies on rows in rising order of "tierScoreMax", which still belongs to its tier: with limits
  // of 100 and 200, a score of 100 gets the first row and 101 the second. Scores above all limits
  // get the last row.
  for (const json::value& tier : tiers)
    if (score <= whole(tier.as_object(), "tierScoreMax")) return tier.as_object();
  return tiers.back().as_object();
}

int64_t changeScore(Account& account, int64_t points) {
  json::object& record = arenaRecord(account);
  // A score of 2 that loses 3 points stops at 0, and the answer is then -2, not -3.
  int64_t before = scoreOf(account), now = std::max<int64_t>(before + points, 0);
  record["arenaPanelScore"] = now;
  for (const char* best : {"arenaMaxPanelScore", "arenaSeasonMaxPanelScore"}) {
    int64_t known = whole(record, best);
    record[best] = std::max(known, now);
  }
  return now - before;
}

json::object& rankedRecord(World& world, Account& account) {
  auto all = ranking(world);
  // Who is not in the ranking is found at its end: with 12 ranked players he gets 13.
  arenaRecord(account)["arenaPanelRanking"] = std::ranges::find(all, &account) - all.begin() + 1;
  return arenaRecord(account);
}

void regainArenaEnergy(Account& account, World& world) {
  int64_t full = constantOf(mostEnergy) + (account.isVip(world) ? constantOf(moreForVips) : 0);
  regain(account, world, {"arenaEnergy", "arenaEnergyTime", full, constantOf(energyTime) * 1000});
}

}  // namespace demo
