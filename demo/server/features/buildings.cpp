// The home base: building, upgrading, speeding up, collecting, and the workers of the mine. All times are
// those of this server's clock.
#include <algorithm>
#include <cmath>

#include "demo/server/features/progress.h"
#include "demo/server/features/rewards.h"
#include "demo/server/tables.h"

namespace demo {
namespace {

// How a building moves on: unlockWhatIsDue turns Lock into LockActive, and the build request turns
// LockActive into Normal, free of charge. CanBuild and Normal go to Building by paying, and finish
// leads back to Normal. Removal leaves CanBuild. Accounts keep these numbers, so they must not
// change.
enum Status { Normal = 0, Lock = 1, Building = 2, LockActive = 3, CanBuild = 4 };
enum SpeedUp { WithItem = 1, WithGems = 2 };
constexpr int castle = int(BUILD_CATEGORY::CASTLE), mine = int(BUILD_CATEGORY::IRON);
constexpr int secondsPerGem = 297;  // a row of ConfigInitArgs

// Currencies without a member in the account are refused here, so callers can pass the result
// straight to earn.
const char* nameOf(int64_t currency) {
  const char* member = currencyMember(Currency(currency));
  if (!member) throw Refusal{badRequest};
  return member;
}

const json::object& kindOf(int64_t configId) {
  auto* kind = findRow("Builds", configId);
  if (!kind) throw Refusal{badRequest};
  return *kind;
}

/// Of the step that leads to a level; refuses beyond the last one.
const json::object& levelRow(int64_t configId, int64_t level) {
  // Level 1 lies at index 0. With ten rows, level 10 is the last one and 11 is refused, which is
  // also what ends upgrading. The test for less than 1 comes first because the cast would turn a
  // negative level into a huge one.
  const json::array& levels = kindOf(configId).at("levels").as_array();
  if (level < 1 || size_t(level) > levels.size()) throw Refusal{badRequest};
  return levels[size_t(level) - 1].as_object();
}

// The pointer leads into the account's own list, so changes through it are kept. It is null if
// nothing matches, and adding or erasing buildings makes it stale.
json::object* findBuild(Account& account, std::string_view member, int64_t value) {
  return findBy(account.list("builds"), member, value);
}

json::object& buildOf(Call& call) {
  auto* build = findBuild(call.account(), "id", call.number("id"));
  if (!build) throw Refusal{badRequest};
  return *build;
}

void tell(Call& call, const json::object& build, ChunkOp op = ChunkOp::CHUNK_OPERATION_MODIFY) {
  call.sync(ChunkType::CHUNK_TYPE_BUILD, op, build);
}

// What is needed

bool isWithinReach(Account& account, const json::object& row) {
  // Without a castle nothing is within reach. The costs play no part here, so a building can be
  // unlocked before the player can afford anything.
  auto* centre = findBuild(account, "configId", castle);
  return centre && whole(*centre, "level") >= whole(row, "castleLvlReq") &&
         account.number("level") >= whole(row, "charLvlReq") && passedStage(account, whole(row, "stageReq"));
}

// Takes the price of a step or refuses it as a whole. One building under construction anywhere in
// the base blocks every other order.
void payFor(Call& call, const json::object& row) {
  Account& account = call.account();
  if (!isWithinReach(account, row) || findBuild(account, "status", Building)) throw Refusal{badRequest};
  constexpr std::pair<const char*, const char*> costs[] = {
      {"coin", "gold"}, {"stone", "stone"}, {"iron", "iron"}, {"wood", "wood"}};
  // All four stocks are compared before the first is touched. With a single loop, a player with
  // enough gold but too little wood would lose the gold and get nothing.
  for (auto [currency, cost] : costs)
    if (account.number(currency) < whole(row, cost)) throw Refusal{notEnough};
  for (auto [currency, cost] : costs)
    if (int64_t amount = whole(row, cost)) call.pay(currency, amount);
}

// Production

/// Whole pieces of work since the last collection. What has begun goes on, but a full store has stopped it.
int64_t takeWork(Call& call, json::object& build, double anHour, double most) {
  // At 7 pieces an hour, 90 minutes make 10.5 pieces. Ten are handed out and timeAt moves on by
  // 5,142,858 ms, so the remaining 257,142 ms count towards the eleventh. If 10.5 reaches the
  // capacity, timeAt becomes now and the surplus time is lost.
  constexpr double hour = 3'600'000;
  // A start that lies in the future counts as now, so the time worked is never negative.
  int64_t now = call.world.now(), begun = std::min(whole(build, "timeAt"), now);
  double pieces = anHour * double(now - begun) / hour;
  build["timeAt"] = pieces < most ? begun + int64_t(std::ceil(std::floor(pieces) * hour / anHour)) : now;
  return int64_t(std::min(pieces, most));
}

/// Workers bring iron, stone and wood by the hour; the capacity of the mine counts hours.
int64_t takeFromMine(Call& call, json::object& build) {
  // The level of the mine picks the row for stone and wood too. All three are paid out, but only
  // the iron is returned, and that becomes the count in the answer.
  int64_t level = whole(build, "level"), iron = 0;
  // At a rate of one piece an hour the pieces are hours, so a begun hour stays in timeAt for the
  // next collection.
  int64_t hours = takeWork(call, build, 1, number(levelRow(mine, level), "resourceCapacity"));
  for (const json::value& field : call.account().list("workers"))
    for (const json::value& member : kindOf(mine).at("buildGroup").as_array()) {
      int64_t kind = member.as_int64(), resource = whole(kindOf(kind), "resource");
      if (field.at("resuorceType") != resource) continue;
      double each = number(levelRow(kind, level), "produceResource");
      // Rounding comes last: one worker at 2.5 an hour brings 7 in three hours, not 6.
      auto amount = int64_t(each * double(field.at("workersNum").as_int64() * hours));
      if (amount > 0) call.earn(nameOf(resource), amount);
      if (kind == mine) iron = amount;
    }
  return iron;
}

/// Gives the player what lies ready.
int64_t collect(Call& call, json::object& build) {
  // Whatever doesn't produce, is not in Normal or has no level yet gives 0, and its timeAt stays
  // as it is. So this has to run before a building's status changes.
  const json::object& kind = kindOf(whole(build, "configId"));
  if (BUILD_TYPE(whole(kind, "type")) != BUILD_TYPE::RESOURCE || whole(build, "status") != Normal ||
      whole(build, "level") < 1)
    return 0;
  if (whole(kind, "id") == mine) return takeFromMine(call, build);
  const json::object& row = levelRow(whole(kind, "id"), whole(build, "level"));
  int64_t amount = takeWork(call, build, number(row, "produceResource"), number(row, "resourceCapacity"));
  if (amount > 0) call.earn(nameOf(whole(kind, "resource")), amount);
  return amount;
}

// Construction

/// Locked buildings that the player has come far enough for can be opened from now on. The client hears again
/// of those that wait: an earlier answer may have been lost.
void unlockWhatIsDue(Call& call) {
  for (json::value& each : call.account().list("builds")) {
    json::object& build = each.as_object();
    if (whole(build, "status") == LockActive) tell(call, build);
    int64_t kind = whole(build, "configId");
    if (whole(build, "status") != Lock || whole(kindOf(kind), "isOpen") == 1) continue;
    // Level 0 has no row and would be refused, which would break off the whole round; the row of
    // level 1 stands in for it.
    if (!isWithinReach(call.account(), levelRow(kind, std::max<int64_t>(whole(build, "level"), 1)))) continue;
    build["status"] = int(LockActive);
    tell(call, build);
  }
}

// While a building is under construction, timeAt is the moment it will be ready; in Normal it is
// the moment from which production counts. The row gives seconds: 90 become 90,000 ms.
void begin(Call& call, json::object& build, const json::object& row) {
  build["status"] = int(Building);
  build["timeAt"] = call.world.now() + whole(row, "time") * 1000;
  tell(call, build);
}

// Production starts when the completion is handled, not when it was due. Experience comes before
// the unlocking, because both the new level of the building and that of the player may open
// others.
void finish(Call& call, json::object& build) {
  int64_t level = whole(build, "level") + 1;
  build["level"] = level;
  build["status"] = int(Normal);
  build["timeAt"] = call.world.now();
  tell(call, build);
  if (int64_t exp = whole(levelRow(whole(build, "configId"), level), "rewardExp")) earnExp(call, exp);
  unlockWhatIsDue(call);
}

/// For a client that asks for what is done already, because it has given up waiting for the answer.
void tellAgain(Call& call, const json::object& build) {
  tell(call, build);
  call.syncBasic();  // what it has cost or brought
}

// The "id" of this request is a kind, not the id of a building as in the other requests.
const Answer build{
    ProtocolIds::BUILD_BUILDING, [](Call& call) {
      int64_t kind = call.number("id");
      auto* build = findBuild(call.account(), "configId", kind);
      if (build && whole(*build, "status") == LockActive) {
        (*build)["status"] = int(Normal);
        (*build)["timeAt"] = call.world.now();
        tell(call, *build);
        return json::value();
      }
      // A repeated request ends here, before payFor, so it costs nothing more.
      if (build && (whole(*build, "status") == Building || whole(*build, "status") == Normal)) {
        tellAgain(call, *build);
        return json::value();
      }
      if (!build || whole(*build, "status") != CanBuild) throw Refusal{badRequest};
      const json::object& row = levelRow(kind, 1);
      payFor(call, row);
      begin(call, *build, row);
      return json::value();
    }};

// The order matters. The price is paid before the store is emptied, so what lies there can't help
// to pay. The store is emptied before construction begins, because collect gives nothing while
// Building and begin overwrites timeAt.
const Answer upgrade{
    ProtocolIds::UPGRADE_BUILDING, [](Call& call) {
      json::object& build = buildOf(call);
      if (whole(build, "status") == Building) {
        tellAgain(call, build);
        return json::value{{"id", build["id"]}, {"count", 0}};
      }
      if (whole(build, "status") != Normal) throw Refusal{badRequest};
      const json::object& row = levelRow(whole(build, "configId"), whole(build, "level") + 1);
      payFor(call, row);
      int64_t stored = collect(call, build);
      begin(call, build, row);
      return json::value{{"id", build["id"]}, {"count", stored}};
    }};

// The client reports that the time is up, and the server's clock decides. A report that comes too
// early is refused and changes nothing.
const Answer update{
    ProtocolIds::UPDATE_BUILDING, [](Call& call) {
      json::object& build = buildOf(call);
      if (whole(build, "status") == Normal) {
        tellAgain(call, build);
        unlockWhatIsDue(call);
        return json::value();
      }
      if (whole(build, "status") != Building || whole(build, "timeAt") > call.world.now())
        throw Refusal{badRequest};
      finish(call, build);
      return json::value();
    }};

const Answer speedUp{
    ProtocolIds::SPEED_COMPLETE, [](Call& call) {
      json::object& build = buildOf(call);
      int64_t left = whole(build, "timeAt") - call.world.now();
      if (whole(build, "status") != Building) throw Refusal{badRequest};
      if (call.number("type") == WithGems) {
        // Begun seconds are dropped and begun gems are charged. If a gem bought 300 seconds, 601
        // seconds would cost 3 gems, and less than one second would cost none.
        int64_t seconds = std::max<int64_t>(left, 0) / 1000;
        double bought = number(*findRow("ConfigInitArgs", secondsPerGem), "value");
        call.pay("gem", int64_t(std::ceil(double(seconds) / bought)));
        left = 0;
      } else {
        auto* item = findRow("Items", call.number("itemId"));
        if (!item || GlobalCategory(whole(*item, "type")) != GlobalCategory::GOODS_SPEEDUP)
          throw Refusal{badRequest};
        call.payItem(int(whole(*item, "id")), 1);
        // The item's value is in seconds. With 600 seconds left, an item of 900 finishes the
        // building and the other 300 are lost; an item of 300 only brings timeAt closer.
        left -= whole(*item, "attrValue") * 1000;
      }
      build["timeAt"] = call.world.now() + std::max<int64_t>(left, 0);
      if (left <= 0)
        finish(call, build);
      else
        tell(call, build);
      return json::value{{"id", build["id"]}};
    }};

/// Only what stands on a free place can go. Its ruins wait for the next one.
const Answer remove{
    ProtocolIds::REMOVE_BUILDING, [](Call& call) {
      Account& account = call.account();
      int64_t position = call.number("position");
      json::array& builds = account.list("builds");
      auto found = std::ranges::find_if(builds, [&](const json::value& each) {
        return each.at("pos") == position &&
               whole(kindOf(each.at("configId").as_int64()), "positionType") ==
                   int(BUILD_POSITION_TYPE::ANYWHERE);
      });
      if (found == builds.end() || found->at("status") != int(Normal)) throw Refusal{badRequest};
      // A copy, because the entry is about to be erased and is still needed for the collection,
      // both messages and the answer.
      json::object gone = found->as_object();
      int64_t stored = collect(call, gone);
      builds.erase(found);
      tell(call, gone, ChunkOp::CHUNK_OPERATION_DELETE);
      // The ruins keep the id, kind and place, so a later build request finds them by their kind.
      // The client hears of the deletion first, since the addition carries the same id.
      json::object ruins = gone;
      ruins["level"] = 0;
      ruins["status"] = int(CanBuild);
      builds.push_back(ruins);
      tell(call, ruins, ChunkOp::CHUNK_OPERATION_ADD);
      return json::value{{"id", gone["id"]}, {"count", stored}};
    }};

const Answer take{
    ProtocolIds::COLLECT_RESOURCE, [](Call& call) {
      json::object& build = buildOf(call);
      int64_t count = collect(call, build);
      tell(call, build);
      return json::value{{"id", build["id"]}, {"count", count}};
    }};

const Answer assign{
    ProtocolIds::SAVE_WORKER_NUM, [](Call& call) {
      json::object& build = buildOf(call);
      Account& account = call.account();
      // The limit holds for each resource, the workersCount for their sum. With a limit of 5 and 7
      // workers, 5, 2 and 0 are accepted, while 3, 3 and 2 are refused. Nothing is changed until
      // all three numbers have passed.
      int64_t most = whole(levelRow(mine, whole(build, "level")), "maxWorkerNum"), sum = 0;
      json::array workers;
      using enum Currency;
      for (auto [resource, name] :
           {std::pair(IRON, "ironWorkers"), {STONE, "stoneWorkers"}, {WOOD, "woodWorkers"}}) {
        int64_t count = call.number(name);
        if (count < 0 || count > most) throw Refusal{badRequest};
        sum += count;
        workers.push_back({{"resuorceType", int(resource)}, {"workersNum", count}, {"lastRemain", 0}});
      }
      if (sum > account.number("workersCount")) throw Refusal{badRequest};
      // takeFromMine reads the workers from the account, so this must come before they are
      // replaced. An hour that has only begun will count for the new ones.
      collect(call, build);  // the old ones have worked until now
      tell(call, build);
      account.data["workers"] = workers;
      call.sync(ChunkType::CHUNK_TYPE_BUILD_WORKERS, ChunkOp::CHUNK_OPERATION_ALL, workers);
      return json::value{{"id", build["id"]}};
    }};

const Answer checkUnlocks{
    ProtocolIds::HOME_BUILD_CHECK_UNLOCK, [](Call& call) {
      unlockWhatIsDue(call);
      return json::value();
    }};

// Kinds not named here stand ready from the start.
Status firstStatusOf(BUILD_CATEGORY kind) {
  using enum BUILD_CATEGORY;
  switch (kind) {
    case ROTISSERIE:
      return CanBuild;
    case JEWEL:
      return LockActive;
    case BLACKMARKET:
    case ARENA:
    case ASTROLOGY:
      return Lock;
    default:
      return Normal;
  }
}

/// A base in which there is something to do at once.
const NewAccount base{[](Account& account, World& world) {
  constexpr int64_t hour = 3'600'000;
  for (const json::value& each : table("Builds").as_array()) {
    const json::object& kind = each.as_object();
    int64_t id = whole(kind, "id");
    Status status = firstStatusOf(BUILD_CATEGORY(id));
    // Each kind is there once, with its configId as its id. Level 0 suits what is still to be
    // built, as finish adds one. The three hours in the past give the producing buildings
    // something to collect.
    account.list("builds").push_back(
        {{"id", id},
         {"configId", id},
         {"pos", whole(kind, "position")},
         {"level", status == CanBuild ? 0 : 1},
         {"status", int(status)},
         {"timeAt", world.now() - 3 * hour}});
  }
  for (Currency resource : {Currency::WOOD, Currency::STONE, Currency::IRON})
    account.list("workers").push_back(
        {{"resuorceType", int(resource)}, {"workersNum", 1}, {"lastRemain", 0}});
  for (auto [item, amount] : {std::pair{11401, 5}, {11402, 1}})
    account.list("items").push_back(
        {{"id", world.newId()}, {"configId", item}, {"amount", amount}, {"getTime", world.now()}});
}};

// This also skips locks and construction under way. The castle gets level 4 because the
// requirements of other buildings are measured by it.
const Veteran allBuilt{[](Call& call) {
  for (json::value& build : call.account().list("builds")) {
    build.at("status") = int(Normal);
    build.at("level") = build.at("configId") == castle ? 4 : 1;
  }
}};

}  // namespace
}  // namespace demo
