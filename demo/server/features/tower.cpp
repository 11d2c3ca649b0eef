// The climbing tower. Health and buffs last from floor to floor until the day ends; who has reached the top
// begins at the foot again then.
#include "demo/server/features/tower.h"

#include <algorithm>

#include "demo/server/features/battles.h"
#include "demo/server/features/energy.h"
#include "demo/server/features/gm.h"
#include "demo/server/features/heroes.h"
#include "demo/server/features/missions.h"
#include "demo/server/features/progress.h"
#include "demo/server/features/rewards.h"
#include "demo/server/features/townsfolk.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

// Keeps each player's climb in the account's hidden "tower" and answers for it. Handlers go
// through Climb, whose constructor brings the record up to date before it is read. A fight checks
// the next floor and notes a battle; its outcome takes that note, applies the wounds and after a
// victory moves the climb on. That can leave a chest to be claimed and an offer of buffs, which
// has to be answered before the next fight.
constexpr int64_t won = 1, mostFighters = 4, cells = 6;
constexpr int64_t healPrice = 354, floorsInOneClimb = 360;  // rows of constants
constexpr int64_t offeredBuffs[] = {4, 5, 6, 7};
enum Role { Hero = 1, Companion = 4 };

int64_t constant(int64_t id) { return whole(*findRow("ConfigInitArgs", id), "value"); }
/// Nobody fights on the roof, which is the last row.
int64_t topFloor() { return int64_t(table("Pagoda").as_object().size()) - 1; }

/// A player's climb, up to date.
class Climb {
 public:
  explicit Climb(Call& call) : account_(call.account()) {
    if (!account_.hidden.contains("tower"))
      account_.hidden["tower"] = {
          {"currentLevel", 0}, {"maxLevel", 0}, {"pagodaMedal", 0}, {"noReward", json::array()}};
    // A new record gets its heroList and buffs in beginAnew, so this stands before admit, which
    // looks through the heroList.
    if (call.world.now() >= number("nextRefreshTime")) beginAnew(call.world.now());
    admit("heros", Hero);
    admit("npcs", Companion);
  }

  /// As the client gets it.
  json::object& record() const { return account_.hidden["tower"].as_object(); }
  int64_t number(std::string_view member) const { return whole(record(), member); }
  json::array& list(std::string_view member) const { return record().at(member).as_array(); }

  // Refuses ids that are not part of this climb, as they may come from the client. The reference
  // goes into the list, so changes made through it are kept.
  json::object& climber(const json::value& id) const {
    for (json::value& each : list("heroList"))
      if (each.at("id") == id) return each.as_object();
    throw Refusal{badRequest};
  }

  // Answers copies as they are at this moment; later wounds don't show in them. Slot 0 is the
  // bench.
  json::array team() const {
    json::array placed;
    for (const json::value& each : list("heroList"))
      if (each.at("slotIndex") != 0) placed.push_back(each);
    return placed;
  }

  const json::object& nextFloor() const {
    int64_t cleared = number("currentLevel");
    // currentLevel is the last floor cleared. A climb that began at 10 with a constant of 20 ends
    // once 30 is cleared, since 30 - 10 reaches the limit.
    if (cleared >= topFloor() || cleared - number("startLevel") >= constant(floorsInOneClimb))
      throw Refusal{badRequest};
    return *findRow("Pagoda", cleared + 1);
  }

  void clear(const json::object& floor) {
    int64_t level = whole(floor, "level");
    record()["currentLevel"] = level;
    // The best floor never goes down, although the current one falls back to 0 after the top was
    // reached.
    record()["maxLevel"] = std::max(level, number("maxLevel"));
    // The chest is only noted here; the reward request hands it out.
    if (int64_t bundle = whole(floor, "bigResultId"))
      list("noReward").push_back({{"level", level}, {"bundleId", bundle}});
    if (whole(floor, "buffGroupId") != 0) offerBuffs(level);
  }

 private:
  void beginAnew(int64_t now) {
    // Must come before startLevel is copied, or a climb from the foot would be measured from the
    // old top.
    if (number("currentLevel") >= topFloor()) record()["currentLevel"] = 0;
    record()["startLevel"] = number("currentLevel");
    // The next midnight UTC: at 2.4 days since the epoch it is the start of day 3.
    record()["nextRefreshTime"] = (now / day + 1) * day;
    record()["buffs"] = json::array();
    record()["heroList"] = json::array();
    // An offer not answered by the end of the day lapses together with the buffs; left in place it
    // would hold up the first fight.
    record().erase("notReceivedBuff");
    // The team for stages is taken over once, when the climb begins. Changing it later does not
    // alter a climb under way.
    for (const json::value& place : account_.list("pvePos"))
      list("heroList")
          .push_back(
              {{"id", place.at("heroId")},
               {"hp", 1.0},
               {"slotIndex", place.at("slotIndex")},
               {"roleType", place.at("roleType")}});
  }

  /// Who has joined the player since waits on the bench.
  void admit(const char* people, Role role) {
    // Runs with each Climb, so it looks for the id first; otherwise everybody would be listed
    // again with every request.
    for (const json::value& one : account_.list(people))
      if (std::ranges::none_of(list("heroList"), [&](auto& each) { return each.at("id") == one.at("id"); }))
        list("heroList")
            .push_back({{"id", one.at("id")}, {"hp", 1.0}, {"slotIndex", 0}, {"roleType", int(role)}});
  }

  void offerBuffs(int64_t level) {
    json::array ids;
    // The first three that the player does not have yet: with buff 5 in hand the offer is 4, 6 and
    // 7, with 4 and 5 it is 6 and 7.
    for (int64_t buff : offeredBuffs)
      if (ids.size() < 3 && !std::ranges::count(list("buffs"), json::value(buff))) ids.push_back(buff);
    // Who has all the buffs gets no offer at all. An empty one could never be answered and would
    // block every further fight.
    if (!ids.empty()) record()["notReceivedBuff"] = {{"id", level}, {"ids", ids}};
  }

  Account& account_;
};

// The heroes come as JSON inside a text. Each is checked to be an object with an "id", so callers
// may use at("id") at once; other members are for them to check.
json::array heroesOf(Call& call) {
  boost::system::error_code fault;
  json::value sent = json::parse(call.text("heroStr"), fault);
  auto isHero = [](const json::value& each) { return each.is_object() && each.as_object().contains("id"); };
  // The order matters: a text that failed to parse, or that holds no array, must be caught before
  // as_array is called.
  if (fault || !sent.is_array() || !std::ranges::all_of(sent.as_array(), isHero)) throw Refusal{badRequest};
  return sent.as_array();
}

const Answer data{
    ProtocolIds::REQUEST_CLIMBING_TOWER_DATA, [](Call& call) {
      return json::value{{"pagodaData", Climb(call).record()}};
    }};

// Battles

/// Today's climb begins there.
const GmCommand setFloor{
    GmCommand::SetTowerFloor, [](Call& call) {
      int64_t cleared = call.number("p1");
      if (cleared < 0 || cleared > topFloor()) throw Refusal{badRequest};
      Climb climb(call);
      climb.record()["currentLevel"] = cleared;
      // Moved along with the current floor, so the whole number of floors for one climb is still
      // ahead.
      climb.record()["startLevel"] = cleared;
      climb.record()["maxLevel"] = std::max(cleared, climb.number("maxLevel"));
      return json::value();
    }};

const Answer teamChange{
    ProtocolIds::REQUEST_CLIMBING_TOWER_TEAM_CHANGE, [](Call& call) {
      Climb climb(call);
      // Sorted by cell, so each cell holds one fighter: if two are sent for the same cell, the
      // later one stays.
      std::map<int64_t, json::value> team;
      for (const json::value& each : heroesOf(call)) {
        // Clients may send empty places as well; those are passed over and not refused.
        if (each.at("id").is_null() || each.at("id") == "") continue;
        int64_t cell = whole(each.as_object(), "slotIndex");
        if (cell < 1 || cell > cells || number(climb.climber(each.at("id")), "hp") <= 0)
          throw Refusal{badRequest};
        team[cell] = each.at("id");
      }
      if (team.empty() || team.size() > mostFighters) throw Refusal{badRequest};
      // Only now is the old team sent to the bench, after all checks, so that a refused change
      // leaves it standing.
      for (json::value& each : climb.list("heroList")) each.at("slotIndex") = 0;
      for (const auto& [cell, id] : team) climb.climber(id)["slotIndex"] = cell;
      return json::value{{"heroList", climb.list("heroList")}};
    }};

/// Clients ask twice: by the floor's wave for who fights, then by the floor for the battle itself.
const Answer fight{
    ProtocolIds::REQUEST_CLIMBING_TOWER_BATTLE_FIGHT, [](Call& call) {
      Climb climb(call);
      const json::object& floor = climb.nextFloor();
      bool isNext =
          call.has("configId")
              ? call.number("configId") == whole(floor, "id")
              : call.number("id") == whole(floor, "waveId");
      if (!isNext || climb.team().empty() || climb.record().contains("notReceivedBuff"))
        throw Refusal{badRequest};
      // Only the second request costs energy; the first merely asks who will fight.
      if (call.has("configId")) payEnergy(call, usualPrice);
      int64_t battle = std::stoll(call.world.newId());
      // The floor is remembered here and read back by the outcome, which does not ask the client
      // which floor it was. A further request replaces the note.
      call.account().hidden["battle"] = {{"id", battle}, {"kind", "tower"}, {"configId", whole(floor, "id")}};
      return json::value{{"id", battle}, {"heros", climb.team()}, {"buffs", climb.list("buffs")}};
    }};

/// Who is down leaves the team.
void takeWounds(Call& call, const Climb& climb) {
  for (const json::value& each : heroesOf(call)) {
    json::object& climber = climb.climber(each.at("id"));
    // Those on the bench did not fight, so what the client says of their health is ignored.
    if (whole(climber, "slotIndex") == 0) continue;
    // Health is a share of the whole, from 0 to 1, whatever number was sent.
    climber["hp"] = std::clamp(number(each.as_object(), "hp"), 0.0, 1.0);
    // The fallen can't be placed again by teamChange until they are healed.
    if (number(climber, "hp") <= 0) climber["slotIndex"] = 0;
  }
}

const Answer outcome{
    ProtocolIds::BATTLE_PAGODA_RESULT_SUBMIT, [](Call& call) {
      Climb climb(call);
      auto* battle = call.account().hidden.if_contains("battle");
      if (!battle || battle->at("kind") != "tower") throw Refusal{badRequest};
      int64_t id = battle->at("configId").as_int64();
      // Removed before anything is granted, so one battle brings one outcome. The floor's id was
      // copied first, because the pointer is dead after this.
      call.account().hidden.erase("battle");
      const json::object& floor = rowOf("Pagoda", id);
      // Copied before the wounds are taken: who falls leaves the team, but still learns from a
      // victory and is listed in the results.
      json::array fighters = climb.team(), results;
      takeWounds(call, climb);
      // A defeat keeps the wounds, while the floor remains to be fought again.
      if (call.number("result") != won) return json::value{{"result", call.number("result")}};

      climb.clear(floor);
      measureGoals(call);
      Lesson lesson = Lesson::of(floor);
      earnExp(call, lesson.account);
      for (const json::value& fighter : fighters) {
        // Companions are not among the heroes. They learn nothing and are listed with just their
        // id, kind and health.
        json::object* hero = call.account().find("heros", fighter.at("id").as_string());
        json::object result = hero ? lesson.teach(call, *hero) : json::object();
        result["heroId"] = fighter.at("id");
        result["actorType"] = fighter.at("roleType");
        // Read from the climb itself, since the copy in hand still has the health from before the
        // battle.
        result["hp"] = climb.climber(fighter.at("id")).at("hp");
        results.push_back(std::move(result));
      }
      return json::value{
          {"result", won},
          {"userExp", lesson.account},
          {"awardList", loot(call, whole(floor, "dropId"))},
          {"heroPagodaResults", results}};
    }};

// Between them

const Answer buff{
    ProtocolIds::REQUEST_CLIMBING_TOWER_BUFF, [](Call& call) {
      Climb climb(call);
      json::value chosen = call.number("buffId");
      auto* offer = climb.record().if_contains("notReceivedBuff");
      // Only a buff from the stored offer is taken. Erasing the offer below then opens the way to
      // the next fight.
      if (!offer || !std::ranges::count(offer->at("ids").as_array(), chosen)) throw Refusal{badRequest};
      climb.list("buffs").push_back(chosen);
      climb.record().erase("notReceivedBuff");
      return json::value{{"pagodaData", climb.record()}};
    }};

const Answer heal{
    ProtocolIds::REQUEST_CLIMBING_TOWER_HEAL, [](Call& call) {
      Climb climb(call);
      auto isWell = [](const json::value& each) { return number(each.as_object(), "hp") >= 1; };
      // Nobody pays for nothing: if all are well, those on the bench included, no gems are taken.
      if (std::ranges::all_of(climb.list("heroList"), isWell)) throw Refusal{badRequest};
      call.pay("gem", constant(healPrice));
      // Restores health but not places: the fallen stay on the bench until the team is changed.
      for (json::value& each : climb.list("heroList")) each.at("hp") = 1.0;
      return json::value();
    }};

const Answer reward{
    ProtocolIds::REQUEST_CLIMBING_TOWER_REWARD, [](Call& call) {
      // Empties the list in the same step as it takes the chests, so none can be claimed twice.
      // The reference outlives the temporary Climb because it points into the account.
      json::array waiting = std::exchange(Climb(call).list("noReward"), {}), all;
      if (waiting.empty()) throw Refusal{badRequest};
      for (const json::value& chest : waiting)
        for (json::value& given : give(call, RewardCategory::BUNDLE, chest.at("bundleId").as_int64(), 1))
          all.push_back(std::move(given));
      return json::value{{"awardItemList", all}};
    }};

// The others

/// An account's id lets a guest log in, so others go by their public code.
const Answer ranking{
    ProtocolIds::REQUEST_CLIMBING_TOWER_RANKING, [](Call& call) {
      constexpr size_t listed = 100;
      std::vector<Account*> players = everybody(call.world);
      std::erase_if(players, [](Account* each) { return bestFloor(*each) == 0; });
      // Stable, so players with the same floor keep the order in which everybody() lists them.
      std::ranges::stable_sort(players, std::greater(), [](Account* each) { return bestFloor(*each); });
      json::array rows;
      size_t own = 0;
      // Runs past the last row shown, because the caller's own place is wanted even beyond 100. It
      // stays 0 for a caller who has cleared no floor.
      for (size_t place = 1; place <= players.size(); ++place) {
        Account& player = *players[place - 1];
        // Has to be set before the row is made: the row shows the uuid only where the place is the
        // caller's own.
        if (&player == &call.account()) own = place;
        if (place <= listed)
          rows.push_back(
              {{"uuid", player.data.at(own == place ? "uuid" : "idCode")},
               {"name", player.data.at("name")},
               {"pagodaPanelRanking", place},
               {"pagodaPanelScore", bestFloor(player)}});
      }
      return json::value{{"rank", own}, {"rankList", rows}};
    }};

const Answer profile{
    ProtocolIds::REQUEST_CLIMBING_TOWER_CHECK_RANK, [](Call& call) {
      // Searches by the public code, which is what the ranking gives out for other players.
      Account* player = findPlayer(call.world, "idCode", call.text("checkUuid"));
      if (!player) throw Refusal{badRequest};
      return json::value(profileOf(*player));
    }};

const Veteran wealthy{[](Call& call) { earnTowerMedals(call, 200); }};

}  // namespace

/// The townsfolk have climbed as far as their level takes them.
int64_t bestFloor(const Account& account) {
  // Level 31 counts as floor 10, and no level counts for more than the top.
  if (isTownsfolk(account)) return std::min(account.number("level") / 3, topFloor());
  // Looks at the record without building a Climb, so ranking others neither creates nor renews
  // theirs. Who never climbed has 0.
  auto* tower = account.hidden.if_contains("tower");
  return tower ? whole(tower->as_object(), "maxLevel") : 0;
}

// A negative amount spends medals, as the shop does. If too few are left it throws before anything
// is written.
void earnTowerMedals(Call& call, int64_t amount) {
  Climb climb(call);
  int64_t left = climb.number("pagodaMedal") + amount;
  if (left < 0) throw Refusal{notEnough};
  climb.record()["pagodaMedal"] = left;
  call.sync(ChunkType::CHUNK_TYPE_PAGODA_MEDAL, ChunkOp::CHUNK_OPERATION_MODIFY, left);
}

}  // namespace demo
