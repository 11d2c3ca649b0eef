// Attacks on a player's guards, those of the townsfolk too, and his revenge.
#include <algorithm>

#include "demo/server/features/arena.h"
#include "demo/server/features/arena_teams.h"
#include "demo/server/features/townsfolk.h"
#include "demo/server/referee.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

// Plays attacks of townsfolk on a player's guards and lets him avenge the defeats. Raids that have
// fallen due are caught up on when the client asks for the arena energy or the defence log; a
// `Referee` plays them and `bookDefence` books them. The log in the hidden data ties this to
// revenge: its two requests look for an entry that can still be avenged, and "revengeOn" links the
// second to the first.
enum Status { Closed = 0, CanBeAvenged = 1, Avenged = 2 };
constexpr int restTime = 303;  // of the constants
// A defeat costs the defender these points and a won revenge gives them back: from 100 to 97 and
// to 100 again.
constexpr int64_t pointsAtStake = 3, hour = 3'600'000;

json::array& logOf(Account& account) {
  json::value& log = account.hidden["defenceLog"];
  return log.is_array() ? log.as_array() : log.emplace_array();
}

json::array looksOfAttackers(Account& attacker) {
  json::array looks;
  for (const json::value& place : attacker.list("pvpAttackPos")) {
    const json::object* hero = attacker.find("heros", place.at("heroId").as_string());
    // A place whose hero isn't found is skipped, so there can be fewer looks than places.
    if (!hero) continue;
    json::object look{{"sex", hero->at("gender")}, {"faceColor", hero->at("skin")}};
    for (const char* same : {"name", "job", "hair", "hairColor", "eye", "eyeColor", "face"})
      look[same] = hero->at(same);
    looks.push_back(std::move(look));
  }
  return looks;
}

/// One of the townsfolk whose score is near, now a weaker one and now a stronger.
Account& raiderOf(World& world, Account& defender) {
  constexpr int64_t leads[] = {-200, 130, 0, -90, 220};
  int64_t raids = whole(defender.hidden, "raids");
  defender.hidden["raids"] = raids + 1;
  // Goes through the leads in turn: a defender with 500 points first gets a raider near 300, and
  // if his score stays, one near 630 next. The sixth raid begins the row again.
  int64_t wanted = scoreOf(defender) + leads[size_t(raids) % std::size(leads)];
  return *std::ranges::min(townsfolk(world), {}, [&](Account* each) {
    return std::abs(scoreOf(*each) - wanted);
  });
}

/// Every few hours somebody has come, whether or not the player was there. True when there is news.
bool catchUpOnRaids(World& world, Account& account) {
  constexpr int64_t every = 5 * hour, most = 3;
  int64_t now = world.now(), known = whole(account.hidden, "raidedAt");
  // The first look just starts the clock. Later ones go back 15 hours at most: after 24 hours
  // away, raids came 10, 5 and 0 hours ago. After 7 hours there is one, 2 hours ago, and those 2
  // hours count towards the next.
  int64_t last = known == 0 ? now : std::max(known, now - most * every);
  bool anyCame = last + every <= now && !account.list("pvpGuardPos").empty();
  while (anyCame && last + every <= now) {
    last += every;
    Account& raider = raiderOf(world, account);
    Referee battle(json::serialize(setUpOf(raider, account, last)));
    battle.playOut();
    // `last` is the time of the raid, not of the request, so the log shows when it came. A battle
    // without an outcome counts as held.
    bookDefence(world, raider, account, !battle.attackerWon().value_or(false), last);
  }
  // Without guards `last` does not advance, so raids that have fallen due, three at most, come
  // once guards are set.
  account.hidden["raidedAt"] = last;
  return anyCame;
}

void tellRaids(Call& call) {
  if (catchUpOnRaids(call.world, call.account()))
    call.sync(ChunkType::CHUNK_TYPE_ARENA_DATA, ChunkOp::CHUNK_OPERATION_MODIFY,
              rankedRecord(call.world, call.account()));
}

/// The defeat that has this value in a member and can still be avenged; refuses when there is none.
json::object& defeatWith(Call& call, std::string_view member, std::string_view value) {
  // New entries go to the end of the log, so of several defeats by one attacker this finds the
  // oldest.
  for (json::value& entry : logOf(call.account()))
    if (entry.at(member).as_string() == value && entry.at("status") == int(CanBeAvenged))
      return entry.as_object();
  throw Refusal{badRequest};
}

const Veteran raided{[](Call& call) { call.account().hidden["raidedAt"] = call.world.now() - 24 * hour; }};

/// A client asks for this whenever it shows the arena.
const Answer energy{
    ProtocolIds::ARENA_ENERGY_SELF_RECOVERY, [](Call& call) -> json::value {
      Account& account = call.account();
      tellRaids(call);
      regainArenaEnergy(account, call.world);
      return {{"curArenaEnergy", account.number("arenaEnergy")},
              {"arenaEnergyTime", account.number("arenaEnergyTime")}};
    }};

const Answer defenceLog{
    ProtocolIds::ARENA_DEFENSCE_LOG, [](Call& call) -> json::value {
      if (call.text("id") != call.account().id()) throw Refusal{badRequest};
      tellRaids(call);
      const json::array& log = logOf(call.account());
      return log.empty() ? json::value() : log;
    }};

const Answer beginRevenge{
    ProtocolIds::ARENA_REVENGE_REQUEST, [](Call& call) -> json::value {
      std::string code = call.text("id");
      // Called for its refusal alone; `endRevenge` looks the entry up again.
      defeatWith(call, "attacker", code);
      Account* attacker = findPlayer(call.world, "idCode", code);
      if (!attacker) throw Refusal{badRequest};
      json::object rival = profileOf(*attacker);
      call.account().hidden["revengeOn"] = code;
      return {
          {"id", call.world.newId()},
          {"player",
           json::object{
               {"defender", code},
               {"defenderName", rival.at("name")},
               {"defenderLvl", rival.at("level")},
               {"defenderScore", rival.at("point")},
               {"icon", rival.at("icon")},
               {"border", rival.at("border")},
               {"defendTeam", rival.at("pvpGuardPos")},
               {"heroes", rival.at("heroList")},
               {"npcs", rival.at("npcList")},
               {"equips", rival.at("equipmentList")}}}};
    }};

/// A revenge that is lost can be tried again.
const Answer endRevenge{
    ProtocolIds::ARENA_REVENGE_COMMIT, [](Call& call) {
      constexpr int won = 1;
      Account& account = call.account();
      // Taken out at once, so one beginning serves for one commit. After a lost revenge the entry
      // keeps its status, and the player has to begin again. A refusal further down puts
      // "revengeOn" back.
      json::value begun = std::exchange(account.hidden["revengeOn"], nullptr);
      // The id is that of the log entry, not the one that `beginRevenge` answered with.
      json::object& defeat = defeatWith(call, "id", call.text("id"));
      if (defeat.at("attacker") != begun) throw Refusal{badRequest};
      if (call.number("result") != won) return json::value();
      defeat["status"] = int(Avenged);
      changeScore(account, pointsAtStake);
      call.sync(ChunkType::CHUNK_TYPE_ARENA_DATA, ChunkOp::CHUNK_OPERATION_MODIFY,
                rankedRecord(call.world, account));
      return json::value();
    }};

}  // namespace

void bookDefence(World& world, Account& attacker, Account& defender, bool held, int64_t time) {
  constexpr size_t kept = 20;
  json::object& record = arenaRecord(defender);
  if (held) {
    int64_t before = whole(record, "arenaDefendWinCount");
    record["arenaDefendWinCount"] = before + 1;
  } else {
    // The time of the defeat, not the end of the rest; `guardsRest` adds the length.
    record["arenaCdTimestamp"] = time;
    changeScore(defender, -pointsAtStake);
  }
  json::object entry{
      {"id", world.newId()},
      {"defender", defender.id()},
      {"attacker", attacker.data.at("idCode")},
      {"attackerName", attacker.data.at("name")},
      {"attackerLvl", attacker.number("level")},
      {"attackerScore", scoreOf(attacker)},
      {"result", int(held)},
      {"status", int(held ? Closed : CanBeAvenged)},
      {"heroes", looksOfAttackers(attacker)},
      {"timeAt", time}};
  json::array& log = logOf(defender);
  log.push_back(std::move(entry));
  // One entry comes in at a time, so dropping one is enough. The 21st pushes out the oldest, which
  // can then no longer be avenged.
  if (log.size() > kept) log.erase(log.begin());
}

bool guardsRest(Account& account, int64_t time) {
  // With a rest of 600 seconds, a defeat at time T keeps the guards at rest until just before T +
  // 600,000 ms.
  return time < whole(arenaRecord(account), "arenaCdTimestamp") + constantOf(restTime) * 1000;
}

}  // namespace demo
