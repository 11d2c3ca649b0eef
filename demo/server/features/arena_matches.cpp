// Matches: a rival is found, a room computes the battle, and its outcome is booked once. An account keeps its
// match as the set-up and the commands so far, so that it also outlasts the server.
#include <algorithm>

#include "demo/server/features/arena.h"
#include "demo/server/features/arena_teams.h"
#include "demo/server/features/gm.h"
#include "demo/server/features/mail.h"
#include "demo/server/features/townsfolk.h"
#include "demo/server/keys.h"
#include "demo/server/referee.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

enum RoomProtocol { Start = 1002, Command = 1003, Resume = 1004 };
constexpr int energyCost = 313;  // of the constants

json::object* matchOf(Account& account) {
  auto* match = account.hidden.if_contains("match");
  return match ? &match->as_object() : nullptr;
}

const std::string& thisRun() {
  static const std::string id = randomId();
  return id;
}

/// Not one whose room the player never reached, nor one that a restart of the server has cut off.
bool counts(const json::object& match) {
  const json::value* run = match.if_contains("run");
  return match.at("wasEntered") == true && run && run->as_string() == thisRun();
}

// The room

/// The referees of the matches under way, by their keys. They are only a shortcut: see `refereeOf`.
std::map<std::string, Referee>& referees() {
  thread_local std::map<std::string, Referee> all;
  return all;
}

Referee& refereeOf(const json::object& match) {
  auto [place, isNew] = referees().try_emplace(
      std::string(match.at("key").as_string()), std::string(match.at("setUp").as_string()));
  if (isNew)
    for (const json::value& command : match.at("commands").as_array())
      place->second.hear(std::string(command.as_string()));
  return place->second;
}

/// The caller's match; none, and he is told so, when the room that he names is not his.
json::object* enter(RoomCall& call) {
  json::object* match = matchOf(call.account);
  if (match && match->at("id") == call.message.at("roomId")) {
    match->at("wasEntered") = true;
    return match;
  }
  call.line->push(json::serialize(json::object{{"code", badRequest}, {"data", "there is no such room"}}));
  return nullptr;
}

const RoomAnswer start{
    Start, [](RoomCall& call) {
      if (auto* match = enter(call)) call.line->push(refereeOf(*match).opening());
    }};

const RoomAnswer command{
    Command, [](RoomCall& call) {
      constexpr int firstSetUpType = 200;
      json::object* match = enter(call);
      if (!match) return;
      std::string text(call.message.at("data").as_string());
      if (json::parse(text).at(0).at("type").as_int64() >= firstSetUpType)
        throw std::invalid_argument("only the server says who fights");
      Referee& referee = refereeOf(*match);
      std::string before = referee.serial(), answer = referee.hear(text);
      if (referee.serial() != before) match->at("commands").as_array().emplace_back(text);
      call.line->push(std::move(answer));
    }};

/// Who has not moved yet may have missed the opening too.
const RoomAnswer resume{
    Resume, [](RoomCall& call) {
      json::object* match = enter(call);
      if (!match) return;
      Referee& referee = refereeOf(*match);
      if (match->at("commands").as_array().empty()) call.line->push(referee.opening());
      call.line->push(referee.hear(R"([{"type":205}])"));
    }};

// The outcome

void count(json::object& record, std::initializer_list<const char*> members, int64_t amount = 1) {
  for (const char* member : members) {
    int64_t before = whole(record, member);
    record[member] = before + amount;
  }
}

json::object bookVictory(Account& account, Account& rival) {
  constexpr int64_t farAway = 50, bonusOfAVictory = 2, greatestBonus = 10;
  json::object& record = arenaRecord(account);
  const json::object& tier = tierOf(scoreOf(account));
  int64_t lead = scoreOf(rival) - scoreOf(account), medals = whole(tier, "victoryMedal");
  int64_t points = whole(
      tier,
      lead > farAway ? "tierWinScore1"
      : lead > -farAway
          ? "tierWinScore2"
          : "tierWinScore3");
  int64_t bonus = std::min(whole(record, "winningStreak") * bonusOfAVictory, greatestBonus);

  count(record, {"arenaWinCount", "arenaSeasonWinCount", "dailyWinCount", "winningStreak"});
  count(record, {"arenaMedal", "medalWeekCount"}, medals);
  record["losingStreak"] = 0;
  for (const char* best : {"arenaMaxWinningStreak", "arenaSeasonMaxWinningStreak"})
    if (whole(record, best) < whole(record, "winningStreak")) count(record, {best});
  changeScore(account, points + bonus);
  return {{"victoryMedalInc", medals}, {"panelScoreInc", points}, {"panelWinningScore", bonus}};
}

json::object bookDefeat(Account& account) {
  count(arenaRecord(account), {"dailyLoseCount", "losingStreak"});
  arenaRecord(account)["winningStreak"] = 0;
  return {{"panelScoreInc", changeScore(account, -whole(tierOf(scoreOf(account)), "tierFailScore"))}};
}

/// Ends the caller's match. One that is not decided is lost.
json::object book(Call& call) {
  Account& account = call.account();
  json::object match = *matchOf(account);
  account.hidden.erase("match");
  bool won = refereeOf(match).attackerWon().value_or(false);
  referees().erase(std::string(match.at("key").as_string()));

  Account& rival = *findPlayer(call.world, "uuid", match.at("rival").as_string());
  count(arenaRecord(account), {"arenaChallengeCount", "arenaSeasonChallengeCount"});
  json::object outcome = won ? bookVictory(account, rival) : bookDefeat(account);
  bookDefence(call.world, account, rival, !won, call.world.now());
  outcome["arenaData"] = rankedRecord(call.world, account);
  return outcome;
}

const Answer commit{
    ProtocolIds::ARENA_BATTLE_COMMIT, [](Call& call) -> json::value {
      if (!matchOf(call.account())) throw Refusal{badRequest};
      return book(call);
    }};

// Finding a rival

/// The nearest by score, but not the same one twice in a row.
Account& rivalOf(World& world, Account& account) {
  json::value last = account.hidden["lastRival"];
  auto rivals = everybody(world);
  std::erase_if(rivals, [&](Account* each) {
    return each == &account || each->data.at("uuid") == last || each->list("pvpGuardPos").empty() ||
           guardsRest(*each, world.now());
  });
  if (rivals.empty()) throw Refusal{badRequest};
  return *std::ranges::min(rivals, {}, [&](Account* each) {
    return std::abs(scoreOf(*each) - scoreOf(account));
  });
}

/// The last match has paid for this one when it doesn't count.
void payForMatch(Call& call) {
  if (auto* last = matchOf(call.account()); last && !counts(*last)) return;
  regainArenaEnergy(call.account(), call.world);
  call.pay("arenaEnergy", constantOf(energyCost));
}

/// Townsfolk are what clients know as robots: they fight on a field of their own.
json::object summaryOf(const json::object& rival, bool isMadeUp) {
  enum { RealPlayer = 1, Robot = 2 };
  return {
      {"type", int(isMadeUp ? Robot : RealPlayer)}, {"defenderUuid", rival.at("uuid")},
      {"defenderName", rival.at("name")},           {"defenderScore", rival.at("point")},
      {"defenderLevel", rival.at("level")},         {"defenderIcon", rival.at("icon")},
      {"defenderBorder", rival.at("border")}};
}

json::value beginMatch(Call& call, Account& rival) {
  Account& account = call.account();
  if (&rival == &account || account.list("pvpAttackPos").empty()) throw Refusal{badRequest};
  payForMatch(call);
  endLeftMatch(call);

  int64_t id = std::stoll(call.world.newId());
  json::array setUp = setUpOf(account, rival, id);
  account.hidden["lastRival"] = rival.id();
  account.hidden["match"] = {
      {"id", id},
      {"key", randomId()},
      {"run", thisRun()},
      {"rival", rival.id()},
      {"setUp", json::serialize(setUp)},
      {"commands", json::array()},
      {"wasEntered", false}};

  json::object profile = profileOf(rival);
  json::array guards = profile.at("heroList").as_array();
  for (const json::value& npc : profile.at("npcList").as_array()) guards.push_back(npc);
  return {
      {"id", id},
      {"roomId", id},
      {"initParam", setUp},
      {"matchingResult", summaryOf(profile, isTownsfolk(rival))},
      {"defenderHeroList", guards},
      {"defenderEquipmentList", profile.at("equipmentList")}};
}

const Answer findMatch{
    ProtocolIds::ARENA_BATTLE_MACHING,
    [](Call& call) { return beginMatch(call, rivalOf(call.world, call.account())); }};

const GmCommand chosenMatch{
    GmCommand::MatchPlayer, [](Call& call) {
      Account* rival = findPlayer(call.world, "uuid", call.text("p4"));
      if (!rival) throw Refusal{badRequest};
      return beginMatch(call, *rival);
    }};

}  // namespace

void endLeftMatch(Call& call) {
  const json::object* match = matchOf(call.account());
  if (!match || !counts(*match)) return;
  refereeOf(*match).playOut();
  json::object outcome = book(call);
  bool won = outcome.contains("victoryMedalInc");
  int64_t points = whole(outcome, "panelScoreInc") + whole(outcome, "panelWinningScore");
  sendMail(
      call,
      {.subject = "Your last match",
       .text = won ? "MAIL_TEXT_MATCH_WON" : "MAIL_TEXT_MATCH_LOST",
       .words = {{"#points", std::to_string(std::abs(points))},
                 {"#medals", std::to_string(whole(outcome, "victoryMedalInc"))}}});
  call.sync(ChunkType::CHUNK_TYPE_ARENA_DATA, ChunkOp::CHUNK_OPERATION_MODIFY, outcome.at("arenaData"));
}

}  // namespace demo
