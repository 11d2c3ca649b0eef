// Logging in, and the clock.
#include <algorithm>

#include "demo/server/feature.h"
#include "demo/server/features/clans.h"
#include "demo/server/features/energy.h"
#include "demo/server/features/mail.h"
#include "demo/server/features/missions.h"
#include "demo/server/features/opening.h"
#include "demo/server/features/townsfolk.h"
#include "demo/server/keys.h"
#include "demo/server/tables.h"
#include "engine/data/codec.h"

namespace demo {
namespace {

// Lets a player in by one of three ways, and runs what depends on time passing. A login finds the
// account, counts the login, begins the day if need be and answers with the account's data.
// Heartbeats do similar work for those who stay online, but send the day's changes as chunks. Both
// rely on `wakeUp`, which compares the stored day with today's and runs the registered mornings
// when they differ.
enum AuthType { Guest = 1, Facebook = 2, Device = 8 };
constexpr int noSuchAccount = 101;

const NewAccount base{[](Account& account, World& world) {
  std::string id(account.data["accountId"].as_string());
  // Sets member by member instead of replacing all of `data`, so that what other features have
  // already put there stays. The accountId has to be there before: id 7 gives P7 and Player7.
  for (auto& [name, value] : json::object{
           {"idCode", "P" + id},
           {"name", "Player" + id},
           {"curEnergy", 60},
           {"maxEnergy", 60},
           {"icon", 1},
           {"border", 1},
           {"maxCapacity", 200},
           {"maxHeroNum", 50},
           {"exp", 0},
           {"totalExp", 0},
           {"level", 1},
           {"coin", 5000},
           {"gem", 300},
           {"wood", 500},
           {"stone", 500},
           {"iron", 500},
           {"score", 0},
           {"workersCount", 4},
           {"arenaEnergy", 5},
           {"registerTime", world.now()},
           {"flags", json::object{{"onlineTime", 0}}},
           {"dayFlags", json::object{{"onlineTime", 0}}}})
    account.data[name] = value;
}};

/// Several on one server can tell each other apart.
std::string veteransName(World& world) {
  auto isOne = [](auto& each) { return each.second.data.at("name").as_string().starts_with("Veteran"); };
  auto before = std::ranges::count_if(world.accounts(), isOne);
  return before ? "Veteran " + std::to_string(before + 1) : "Veteran";
}

const Veteran fullPockets{[](Call& call) {
  call.account().data["name"] = veteransName(call.world);
  call.earn("coin", 200'000);
  call.earn("gem", 20'000);
  for (const char* material : {"wood", "stone", "iron"}) call.earn(material, 5'000);
}};

Account& accountOf(Call& call) {
  switch (call.number("authType")) {
    case Guest: {
      auto known = call.world.accounts().find(call.text("uuid"));
      if (known == call.world.accounts().end()) throw Refusal{noSuchAccount};
      return known->second;
    }
    case Facebook: {
      // The hash is kept, not the token itself. The first login stores it, and later ones have to
      // bring the same token.
      const json::value token(engine::sha256(call.text("authToken")));
      Account& account = call.world.accountBy("facebookId", call.text("authId"));
      account.data["facebookId"] = call.text("authId");
      json::value& known = account.hidden["socialToken"];
      if (known.is_null()) known = token;
      if (known != token) throw Refusal{noSuchAccount};  // friends know the id, too
      return account;
    }
    case Device: {
      Account& account = call.world.accountBy("deviceId", call.text("deviceId"));
      account.hidden["deviceId"] = call.text("deviceId");
      return account;
    }
    default:
      throw Refusal{badRequest};
  }
}

/// False when he has been there today.
bool wakeUp(Account& account, World& world) {
  int64_t today = world.now() / day, lastDay = whole(account.hidden, "day");
  if (lastDay == today) return false;
  // Stored before the mornings run; `lastDay` keeps the old value for `sendLeftChests`. Because of
  // the return above, "loginDays" goes up once for a day, however many logins it has.
  account.hidden["day"] = today;
  sendLeftChests(account, world, lastDay);
  json::value& days = account.flags()["loginDays"];
  days = days.is_int64() ? days.as_int64() + 1 : 1;
  account.data["dayFlags"] = {{"onlineTime", 0}};
  for (auto& begin : registry().mornings) begin(account, world);
  return true;
}

/// The day begins while he plays, or while his device sleeps with the game open.
void greetWhoIsOnline(Call& call) {
  Account& account = call.account();
  // A copy, since the mornings that `wakeUp` runs may change the list, and the comparison below
  // needs its old state.
  json::array before = account.list("missions");
  if (!wakeUp(account, call.world)) return;
  call.sync(ChunkType::CHUNK_TYPE_ACCOUNT_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, account.flags());
  call.sync(ChunkType::CHUNK_TYPE_DAY_FLAGS, ChunkOp::CHUNK_OPERATION_MODIFY, account.dayFlags());
  call.sync(
      ChunkType::CHUNK_TYPE_SHOP_GIFT, ChunkOp::CHUNK_OPERATION_ALL, account.list("purchaseHistoryList"));
  const json::array& now = account.list("missions");
  auto tellWhatOnlyOneHas = [&](const json::array& one, const json::array& other, ChunkOp op) {
    for (const json::value& mission : one)
      if (std::ranges::find(other, mission) == other.end())
        call.sync(ChunkType::CHUNK_TYPE_MISSION, op, mission);
  };
  // Missions are compared whole, so one that differs in a single member is deleted and added
  // again. Deletions go first: otherwise one could remove what was just added under the same id.
  tellWhatOnlyOneHas(before, now, ChunkOp::CHUNK_OPERATION_DELETE);
  tellWhatOnlyOneHas(now, before, ChunkOp::CHUNK_OPERATION_ADD);
  call.syncBasic();
}

void countLogin(Account& account, World& world) {
  json::value& logins = account.flags()["loginCount"];
  int64_t before = logins.is_int64() ? logins.as_int64() : 0;
  logins = before + 1;
  // Without a "day" the account has never woken, so this has to run before `wakeUp`, which sets
  // it.
  if (before == 0 && !account.hidden.contains("day") && world.makesNewcomers && !world.makesVeterans)
    beginAsNewcomer(account);
}

const Answer login{
    ProtocolIds::ACCOUNT_LOGIN, [](Call& call) {
      Account& account = accountOf(call);
      // Townsfolk are accounts, too, and could be found by their id; the caller gets the same code
      // as for an unknown guest.
      if (isTownsfolk(account)) throw Refusal{noSuchAccount};
      call.logIn(account);
      countLogin(account, call.world);
      wakeUp(account, call.world);
      regainEnergy(account, call.world);
      account.data["lastLoginTime"] = call.world.now();
      // Made last, so that the reply holds what the steps above have changed. Members of `hidden`
      // are not part of it.
      return json::value(account.data);
    }};

const Answer loginUpdate{
    ProtocolIds::LOGIN_GAME_UPDATE, [](Call& call) {
      call.account();
      return json::value();
    }};

const Answer syncBasic{
    ProtocolIds::SYNC_ACCOUNT_BASIC, [](Call& call) {
      call.syncBasic();
      return json::value();
    }};

const Answer heartbeat{
    ProtocolIds::HEARTBEAT_SYNC, [](Call& call) {
      Account& account = call.account();
      greetWhoIsOnline(call);
      if (regainEnergy(account, call.world)) call.syncBasic();
      int64_t now = call.world.now();
      json::value& counted = account.hidden["countedUntil"];
      // Counts from the last heartbeat or the login, whichever is later, so time offline is left
      // out: a heartbeat at 10:00, a login at 12:00 and a heartbeat at 12:01 add one minute.
      int64_t passed =
          now - std::max(account.number("lastLoginTime"), counted.is_int64() ? counted.as_int64() : 0);
      counted = now;
      letTownsfolkDecide(call.world, account);
      measureGoals(call);
      deliverMail(call);
      auto add = [](json::object& flags, int64_t passed) {
        json::value& time = flags["onlineTime"];
        return time = passed + (time.is_int64() ? time.as_int64() : 0);
      };
      // The day's share is capped at the time since midnight: with 60 seconds passed at 00:00:30,
      // the total grows by 60 seconds and the day by 30.
      return json::value{
          {"st", now},
          {"onlineTime", add(account.flags(), passed)},
          {"dayOnlineTime", add(account.dayFlags(), std::min(passed, now % day))}};
    }};

}  // namespace
}  // namespace demo
